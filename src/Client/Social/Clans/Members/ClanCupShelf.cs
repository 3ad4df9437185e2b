using Game.UI;
using Game.UI.Views;
using Platform;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>How often a clan has come first, second and third, in all leagues together. A tap tells more.</summary>
public sealed class ClanCupShelf : APropertyBindableBehaviour, IValueView<ClanDto?>
{
    public const float Width = 450, Height = 96;

    [Inject] readonly ClanActions actions = null!;

    ClanDto? clan;

    public static int CountCups(ClanInfoDto? clan, CvcPlace place) =>
        clan?.Statistics?.CvcResults?.Where(result => result.Place == place).Sum(result => result.Count) ?? 0;

    public void Show(ClanDto? value)
    {
        clan = value;
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        root.Named("Cups").DefaultSize(Width, Height).OnTap(OnCupRewardsBClick);
        root.AddPicture("bar/pill").Fill(0, 8, 0, 8);
        foreach (var (index, place) in new[] { CvcPlace.Place1, CvcPlace.Place2, CvcPlace.Place3 }.Index())
        {
            root.AddPicture(() => CompetitionPieces.TrophyOf((int)place)).Place(20 + index * 140, 8, 76, 76).MuteIf(() => CountCups(clan, place) == 0);
            root.AddText(() => $"{CountCups(clan, place)}", Theme.Number, Alignment.Left).Place(100 + index * 140, 20, 58, 56);
        }
    }

    void OnCupRewardsBClick()
    {
        if (clan != null)
            actions.OpenCups(clan);
    }
}
