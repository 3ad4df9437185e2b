using Game.Social;
using Game.UI.Base.Components;
using Platform;
using Settings.Game;
using Settings.Game.Entity;

namespace Game.UI.Views;

/// <summary>The announcement of a competition: a picture of it, a sentence, and the button that leads there.</summary>
public abstract class AnnouncementPopup(CompetitionLook look, string picture) : UIView
{
    public abstract string Description { get; }

    protected virtual string ButtonText => ScriptLocalization.Competition_Look;

    public void OnButtonClick()
    {
        Go();
        CloseSelf();
    }

    protected abstract void Go();

    /// <summary>Adds what stands between the sentence and the button.</summary>
    protected virtual void BuildDetails(UiRect body) { }

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(look.Name, banner: look.Accent).Body;
        var scene = body.AddPart("Scene").PreferredSize(height: 410);
        var view = scene.AddPart("View").Fill(12, 12, 12, 12);
        view.Object.Add<Mask>();
        view.AddPart("Sky").Fill(bottom: -260).Object.Add(new PaintedImage { Paint = sky => sky.FillAccent(look.Accent, view.Size.X / 2, 150) });
        view.AddPicture(picture).Anchor(Alignment.Bottom, 0, 0, 850, 380);
        scene.AddPicture("competition/frame").Fill();

        body.AddPaper(() => Description);
        BuildDetails(body);
        body.AddButtonRow().AddButton(EButtonColor.Gold, () => ButtonText, OnButtonClick).PreferredSize(500);
    }

    protected override void OnOpen() => UiSound.Play(AudioId.Chapter_up);
}

public sealed class StartCompetitionPopup() : AnnouncementPopup(CompetitionLook.Clans, "competition/scene-clans")
{
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly UserClanTournamentsController cup = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public bool InClan => clans.InClan;
    public override string Description => InClan ? ScriptLocalization.ClanCup_Start : ScriptLocalization.ClanCup_StartWithoutClan;

    protected override string ButtonText => InClan ? base.ButtonText : ScriptLocalization.ClanCup_FindClan;

    protected override void Go()
    {
        if (InClan)
            cup.OpenTournamentWindow();
        else
            uiConfig.MainMenu.View?.ClanPage.ScrollToClan();
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        clans.OnSetClanInfo.Subscribe(Lifetime, _ => RebindAll());
    }
}

/// <summary>For a competition of single players: who may take part, when it starts, and what its winner gets.</summary>
public abstract class PlayerAnnouncementPopup<TController>(CompetitionLook look, string picture) : AnnouncementPopup(look, picture)
    where TController : CompetitionController
{
    [Inject] readonly TController competition = null!;
    [Inject] readonly GameSettings settings = null!;

    public string TimerString => competition.CurrentTimer;
    public bool EnableTimer => !competition.HasBegun;
    public List<LootDescriptor> LootCollection =>
        competition.GetRewards().Find(reward => reward.PlaceFrom == 1) is { } first ? competition.GetLoot(first.Bundle) : [];

    protected ConstantsDescriptor Constants => settings.Constants;

    protected static string Describe(string motto, int mission, int chapter) =>
        $"{motto} {string.Format(ScriptLocalization.competition_criteria_text, mission, chapter)}";

    protected override void Go() => competition.OpenTournamentWindow();

    protected override void OnOpen()
    {
        base.OnOpen();
        competition.OnChanged.Subscribe(Lifetime, _ => RebindAll());
    }

    protected override void BuildDetails(UiRect body)
    {
        body.AddHeading(() => ScriptLocalization.Competition_FirstPrize);
        body.AddRow(18, Alignment.Centre).BindList(() => LootCollection, (OfferLootItem cell, LootDescriptor loot) => cell.Init(Lifetime, loot));
        body.AddTimerPill(() => $"{ScriptLocalization.competition_startsIn} {TimerString}").ShowIf(() => EnableTimer);
    }
}

public sealed class PvpStartCompetitionPopup() : PlayerAnnouncementPopup<PvpTournamentsController>(CompetitionLook.Pvp, "competition/scene-duel")
{
    public override string Description => Describe(ScriptLocalization.PvpCup_Start, Constants.PvpRequiredMission, Constants.PvpRequiredChapter);
}

public sealed class LadderStartCompetitionPopup() : PlayerAnnouncementPopup<LadderController>(CompetitionLook.Ladder, "competition/scene-ladder")
{
    public override string Description => Describe(ScriptLocalization.Ladder_Start, Constants.LadderRequiredMission, Constants.LadderRequiredChapter);
}
