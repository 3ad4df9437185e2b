using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<ClanTournamentsWindow> ClanTournamentsWindow { get; } = new("Prefabs/Windows/ClanCompetitionWindow/ClanCompetitionWindow", roots.MenuWindows);
    public UIInfo<ClanQualificationWindow> ClanQualificationWindow { get; } =
        new("Prefabs/Windows/ClanCompetitionWindow/ClanQualificationWindow", roots.MenuWindows);
    public UIInfo<PvpTournamentWindow> PvpTournamentWindow { get; } = new("Prefabs/Windows/PvpTournamentWindow/PvpTournamentWindow", roots.MenuWindows);
    public UIInfo<PvpUpcomingWindow> PvpUpcomingWindow { get; } = new("Prefabs/Windows/PvpTournamentWindow/PvpUpcomingWindow", roots.MenuWindows);
    public UIInfo<LadderWindow> LadderWindow { get; } = new("Prefabs/Windows/LadderWindow/LadderTournamentWindow", roots.MenuWindows);
    public UIInfo<LadderUpcomingWindow> LadderUpcomingWindow { get; } = new("Prefabs/Windows/LadderWindow/LadderUpcomingWindow", roots.MenuWindows);

    public UIInfo<StartCompetitionPopup> StartCompetitionPopUp { get; } = new("Prefabs/Popups/StartCompetitionPopUp", roots.Popups);
    public UIInfo<PvpStartCompetitionPopup> PvpStartCompetitionPopup { get; } =
        new("Prefabs/Popups/PvpStartCompetitionPopup/PvpStartCompetitionPopup", roots.Popups);

    public UIInfo<LadderStartCompetitionPopup> LadderStartCompetitionPopup { get; } =
        new("Prefabs/Popups/LadderStartCompetitionPopup/LadderStartCompetitionPopup", roots.Popups);

    public UIInfo<ClanPointsCompetitionPopup, ClanPointsCompetitionData> ClanPointsCompetitionPopup { get; } =
        new("Prefabs/Popups/ClanPointsCompetitionPopup", roots.Popups);
    public UIInfo<CupRewardsPopup, CupRewardsPopupData> CupRewardsPopup { get; } = new("Prefabs/Popups/CupRewardsPopup/CupRewardsPopup", roots.Popups);

    public UIInfo<TournamentsRewardsPopup, TournamentsRewardsPopupData> TournamentsRewardsPopup { get; } =
        new("Prefabs/Popups/TournamentsRewardsPopup/TournamentsRewardsPopup", roots.Popups);
}
