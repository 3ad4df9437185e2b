using Game.Social;
using Platform;

namespace Game.UI.Views;

/// <summary>The way into a competition, with its league and the time that is left of its stage.</summary>
public abstract class CompetitionHudButton<TController>(CompetitionLook look) : HudButton where TController : CompetitionController
{
    [Inject] readonly TController competition = null!;
    [Inject] readonly BanController ban = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public virtual bool ShowTournamentsButton => competition.HaveActiveTournament;
    public bool ShowNotification => competition.HaveUnclaimedReward && !competition.IsNewClanMember;
    public string TournametsTimer => competition.CurrentTimer;
    public Sprite? TournamentLeagueSprite => competition.LeagueIcon;

    protected override bool IsShown => ShowTournamentsButton;

    public override void OnButtonClick()
    {
        if (ban.IsBanned)
            uiConfig.BanPermanentPopup.Open();
        else
            competition.OpenTournamentWindow();
    }

    protected override void Watch(Lifetime lifetime)
    {
        competition.OnChanged.Subscribe(lifetime, _ => UpdateView());
        competition.OnMilestonesChanged.Subscribe(lifetime, UpdateView);
        competition.OnTournamentRewardChanged.Subscribe(lifetime, UpdateView);
    }

    protected override void Build(UiRect root)
    {
        var tile = AddTile(root, look.Emblem, look.Name).WithBadge(() => ShowNotification);
        tile.AddPicture(() => TournamentLeagueSprite).CentreAt(6, 10, 58);

        root.PreferredSize(height: 174);
        var pill = root.AddPicture("bar/pill").Place(-4, 138, 132, 38).Rect;
        pill.AddText(() => TournametsTimer, Theme.Small).Fill(8, 0, 8).EverySecond();
    }
}

public sealed class TournametsHudButton() : CompetitionHudButton<UserClanTournamentsController>(CompetitionLook.Clans)
{
    [Inject] readonly UserClanController clans = null!;

    public override bool ShowTournamentsButton => base.ShowTournamentsButton && clans.InClan;

    /// <summary>The button changes with the player's clan at once. The answer about the tournament comes later.</summary>
    protected override void Watch(Lifetime lifetime)
    {
        base.Watch(lifetime);
        clans.OnSetClanInfo.Subscribe(lifetime, _ => UpdateView());
    }
}

public sealed class PvpHudButton() : CompetitionHudButton<PvpTournamentsController>(CompetitionLook.Pvp);

public sealed class LadderHudButton() : CompetitionHudButton<LadderController>(CompetitionLook.Ladder);
