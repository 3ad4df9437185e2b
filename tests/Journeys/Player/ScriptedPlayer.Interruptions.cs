using Game;
using Game.Shop;
using Game.Social;
using Game.UI;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Game.UI.Views;
using Platform;

namespace Journeys;

/// <summary>
/// What opens by itself in the lobby: for a person a part of the game, for most journeys something in the way of what they are about. A journey gets
/// only what it asks for.
/// </summary>
public sealed partial class ScriptedPlayer
{
    /// <summary>Once a day.</summary>
    public bool GetsCalendarAtStart { get; set; }

    /// <summary>The news, and gifts that wait.</summary>
    public bool GetsGiftsAtStart { get; set; }

    /// <summary>The special offer. With this, a prepared account also keeps the trigger offers of its chapters and levels.</summary>
    public bool GetsOffersAtStart { get; set; }

    /// <summary>Each competition announces itself once a week.</summary>
    public bool GetsAnnouncements { get; set; }

    void SkipInterruptions()
    {
        if (Root.Context.Live()?.UserContext is not { IsReady: true, Lifetime.IsTerminated: false } scope)
            return;

        if (!GetsCalendarAtStart && scope.Resolve<CalendarShowModel>() is { ShouldShow: true } model)
            model.MarkViewed();
        if (!GetsGiftsAtStart)
            CloseGifts(scope.Resolve<UIContext>()!.Resolve<UIController>()!.History);
        if (!GetsOffersAtStart)
            scope.Resolve<BankOffersController>()!.NotifyOnSpecialOfferShown();
        if (!GetsAnnouncements)
            MarkAnnounced([scope.Resolve<UserClanTournamentsController>(), scope.Resolve<PvpTournamentsController>(), scope.Resolve<LadderController>()]);
    }

    static void CloseGifts(List<UIHistoryItem> history)
    {
        while (history.Find(item => item.ViewType == typeof(NewsPopup) || item.ViewType == typeof(GameEntryGiftsPopup)) is { } popup)
            popup.Close();
    }

    static void MarkAnnounced(CompetitionController?[] competitions)
    {
        foreach (var competition in competitions.Where(it => it is { HaveActiveTournament: true }))
            competition!.TournamentIsShowed();
    }
}
