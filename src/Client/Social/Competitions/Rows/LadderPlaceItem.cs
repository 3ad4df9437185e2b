using Game.Social;
using Platform;
using Settings.Game.Entity;
using Shared.Types.Dtos.Profile;

namespace Game.UI.Views;

/// <param name="RewardNumber">Which range of places pays this one, from 1; 0 for none.</param>
public sealed record GridItemData(int Place, int RewardNumber, bool ItsMe, ProfileDto? Player, long Points, List<LootDescriptor> Loot);

/// <summary>One rung of the ladder.</summary>
public sealed class LadderPlaceItem : APropertyBindableBehaviour
{
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly AvatarController avatars = null!;

    GridItemData data = null!;
    LootCells lootItems = null!;

    public string Name => data.Player?.Name ?? "Name";

    /// <summary>A row in the first three ranges has their colour, even if it is the player's own.</summary>
    Sprite Ground => Sprite.Of(
        CompetitionPieces.MetalOf(data.RewardNumber) is { } metal ? $"competition/row-{metal}"
        : data.ItsMe ? "row/own"
        : data.RewardNumber > 0 ? "row/plain"
        : "row/done");

    public void Init(GridItemData shown)
    {
        data = shown;
        lootItems.Show(shown.Loot);
        MakeBindReadyAndRebindAll();
    }

    public void ShowPlayerInfo()
    {
        if (data.Player is { } player && !uiConfig.ProfileWindow.IsInHistory)
            uiConfig.ProfileWindow.Open(new ProfileWindowData(player));
    }

    protected override void Build(UiRect root)
    {
        var row = root.AsListRow(height: 140);
        root.Object.Get<Image>()!.Bind(() => Ground);
        root.OnTap(ShowPlayerInfo);

        var place = row.AddPart("Place").PreferredSize(92, 104);
        place.AddPicture(() => CompetitionPieces.TrophyOf(data.Place)).Fill().ShowIf(() => data.Place <= 3);
        place.AddText(() => $"{data.Place}", Theme.Heading).Fill().ShowIf(() => data.Place > 3);

        var avatar = (UiRect)row.AddAvatar(() => avatars.FaceOf(data.Player), 104).Transform;
        avatar.AddClanFlag(() => data.Player?.Clan?.Badge).Anchor(Alignment.BottomRight, 14, 6, 52, 52);
        avatar.WithBadge(() => data.ItsMe ? ScriptLocalization.Competition_You : null, EButtonColor.Green);

        var facts = row.AddRowTitle(() => Name, isLiteral: true).AddRow(24).PreferredSize(height: 44);
        facts.AddPoints(() => data.Points, Theme.Number);
        facts.AddText(() => string.Format(ScriptLocalization.Competition_Level, data.Player?.Level ?? 0), Theme.Mark, Alignment.Left);
        lootItems = new LootCells(row.AddRow(8), count: 2, size: 104);
    }
}
