using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Presets;
using Platform;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.UI.Views;

public sealed class CupRewardsPopupData(ClanDto? clan) : UIData
{
    public readonly ClanDto? clanInfo = clan;
}

/// <summary>The cups of a clan, a shelf for each league.</summary>
public sealed class CupRewardsPopup : UIView<CupRewardsPopupData>
{
    [Inject] readonly ClanLeagueIconsPreset leagueIcons = null!;

    public int CupsCount(LeagueType league, int place) =>
        Data?.clanInfo?.Statistics?.CvcResults?.Find(result => result.League == league && (int)result.Place == place)?.Count ?? 0;

    protected override void Build(UiRect root)
    {
        var shelves = root.AddPopup(() => ScriptLocalization.Cups_Title, banner: EButtonColor.Gold).Body.AddColumn(12);
        foreach (var league in Enum.GetValues<LeagueType>().Reverse())
            shelves.AddCupShelf(() => leagueIcons.GetSprite(league), () => CompetitionPieces.NameOf(league), place => CupsCount(league, place), height: 176);
    }
}

public sealed class TournamentsRewardsPopupData(StatisticsDto? statistics) : UIData
{
    public readonly StatisticsDto? Statistics = statistics;
}

/// <summary>The player's own cups, of all leagues together.</summary>
public sealed class TournamentsRewardsPopup : UIView<TournamentsRewardsPopupData>
{
    public int PvpCups(int place) => ProfileTotals.DuelPrizes(Data?.Statistics, place);
    public int LadderCups(int place) => ProfileTotals.LadderPrizes(Data?.Statistics, place);

    bool IsEmpty => Enumerable.Range(1, 3).All(place => PvpCups(place) + LadderCups(place) == 0);

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => ScriptLocalization.Cups_Title, banner: EButtonColor.Gold).Body;
        body.AddCupShelf(() => Sprite.Of(CompetitionLook.Pvp.Emblem), CompetitionLook.Pvp.Name, PvpCups, height: 230);
        body.AddCupShelf(() => Sprite.Of(CompetitionLook.Ladder.Emblem), CompetitionLook.Ladder.Name, LadderCups, height: 230);
        body.AddText(() => ScriptLocalization.Cups_Empty, Theme.Note with { Size = 34 }, wraps: true).ShowIf(() => IsEmpty);
    }
}

static class CupShelves
{
    const float SignWidth = 300, CupStep = 184;

    /// <summary>A sign, and beside it gold, silver and bronze on a board. A cup that was never won is only a shadow.</summary>
    public static void AddCupShelf(this UiRect column, Func<Sprite?> sign, Func<string> name, Func<int, int> countOfPlace, float height)
    {
        var shelf = column.AddPanel("panel/well").Named("Shelf").PreferredSize(height: height).Rect;
        shelf.AddPicture(sign).CentreAt(SignWidth / 2, height / 2 - 22, height - 70);
        shelf.AddText(name, Theme.Mark).Place(14, height - 56, SignWidth - 28, 40);
        shelf.AddPicture("shop/shelf").Place(SignWidth, height - 46, 3 * CupStep, 34);

        var size = Math.Min(height - 50, CupStep - 24);
        foreach (var place in Enumerable.Range(1, 3))
        {
            var cup = shelf.AddPicture(() => CompetitionPieces.TrophyOf(place)).Named($"Place{place}")
                .CentreAt(SignWidth + (place - 0.5f) * CupStep, height - 36 - size / 2, size);
            cup.BindColour(() => countOfPlace(place) > 0 ? Colour.White : Theme.Ink with { A = 0.45f });
            cup.Rect.AddText(() => $"×{countOfPlace(place)}", Theme.Heading, Alignment.Left)
                .Place(size * 0.66f, size - 66, 90, 56).ShowIf(() => countOfPlace(place) > 0);
        }
    }
}
