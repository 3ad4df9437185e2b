using Server.Http;

namespace Server.OrvellId;

/// <summary>The maker's games, with their icons.</summary>
static class Applications
{
    const string IconsPath = AccountService.Path + "icons/";

    /// <summary>The first is this game. The name is that of the package and of the icon.</summary>
    static readonly (string Title, string Name)[] All = [("Tolvane", "tolvane"), ("Lantern Keepers", "lanterns"), ("Ember Run", "embers")];

    /// <summary>The others are made up, so no store has them.</summary>
    /// <param name="isRegistered">The player is a registered user, which only this game can have made them.</param>
    public static IEnumerable<object> Describe(string address, bool isRegistered) => All.Select((game, index) => new
    {
        id = index + 1,
        title = game.Title,
        platformId = index == 0 ? $"invalid.{game.Name}.game" : null,
        isRegistered = isRegistered && index == 0,
        iconUrl = $"{address}{IconsPath}{game.Name}.png",
    });

    public static Answer? FindIcon(string path) =>
        All.Where(game => path == $"{IconsPath}{game.Name}.png").Select(game => Path.Combine(AppContext.BaseDirectory, "icons", $"{game.Name}.png"))
            .FirstOrDefault(File.Exists) is { } file ? new Answer(200, File.ReadAllBytes(file), "image/png") : null;
}
