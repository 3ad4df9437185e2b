using Platform;
using Shared.Types.Dtos;

namespace Game.Social;

/// <summary>
/// What a clan's flag is made of. In a <see cref="BadgeDto"/>, <c>Background</c> is the form, <c>Pattern</c> the colour and <c>Icon</c> the sign.
/// These numbers are stored on the server: add to the ends only.
/// </summary>
public sealed class FormsForFlagsPreset
{
    const int FormCount = 6;

    /// <param name="Prefab">The form as a shield in 3D.</param>
    public sealed record FormsData(int Id, Func<FlagShieldComponent> Prefab);

    public List<FormsData> Form { get; init; } = [];
    public List<Colour> Colors { get; init; } = [];
    public int IconCount { get; init; }

    public static FormsForFlagsPreset Standard() => new()
    {
        Form = [.. Enumerable.Range(0, FormCount).Select(id => new FormsData(id, () => FlagShieldComponent.Template(id)))],
        Colors = [.. "#F2434F #38A4F5 #57CF46 #B15BF0 #FF8A1F #2FC4B2 #FF7BBE #3558D8 #A3532F #565A8E".Split(' ').Select(Colour.Parse)],
        IconCount = 12,
    };

    public FlagShieldComponent? GetFormById(int id)
    {
        if (Form.Find(form => form.Id == id) is { } found)
            return found.Prefab();

        Log.Write(LogType.Error, $"Form with id = {id} does not exist");
        return null;
    }

    // A newer client may have stored a number that this one doesn't know: then there is no sprite, and the first colour.
    public bool HasForm(int id) => Form.Exists(form => form.Id == id);
    public Sprite? GetRim(int form) => HasForm(form) ? Sprite.Of($"flag/Form_{form}") : null;
    public Sprite? GetField(int form) => HasForm(form) ? Sprite.Of($"flag/Color_{form}") : null;
    public Sprite? GetIcon(int id) => id >= 0 && id < IconCount ? Sprite.Of($"flag/Icon_{id}") : null;
    public Colour GetColor(int index) => Colors[index >= 0 && index < Colors.Count ? index : 0];

    /// <summary>For a new clan; the last form and colour, and the later signs, are left for those who open the editor.</summary>
    public BadgeDto GetRandomBadgeDto() => new()
    {
        Background = Random.Shared.Next(Form.Count - 1),
        Pattern = Random.Shared.Next(Colors.Count - 1),
        Icon = Random.Shared.Next(Form.Count - 1),
    };
}
