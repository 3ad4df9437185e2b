using Game.Social;
using Platform;

namespace Game.UI.Views;

/// <summary>The bracket, a page for each round. It turns to the present round when it is first shown, and then stays where the player puts it.</summary>
public abstract class BracketTab<TController, TPair> : ATab where TController : BracketController where TPair : PairItem, new()
{
    const float BarHeight = 116;

    /// <summary>The last round has the final and the match for the third place.</summary>
    static readonly int[] PairsInRound = [4, 2, 2];

    [Inject] readonly TController competition = null!;

    readonly List<TPair[]> pages = [];
    PageStrip scrollSnap = null!;
    bool isFirstScroll = true;

    public int TabIndex { get; private set => Change(ref field, value); }
    public bool GotRewardPlace => competition.IHavePrizePlace;

    protected TController Competition => competition;

    public void OnToggleClick(int id)
    {
        TabIndex = id;
        scrollSnap.GoTo(id);
    }

    public override void UpdateView()
    {
        if (isFirstScroll)
            OnToggleClick(competition.Round);
        isFirstScroll = false;
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        root.AddPicture(() => competition.LeagueIcon).Anchor(Alignment.Centre, 0, 60, 760, 760).Tinted(Colour.White with { A = 0.07f });

        var view = root.AddPart("Rounds").Fill(top: BarHeight);
        view.Object.Add<Blank>();
        view.Object.Add<Mask>();
        scrollSnap = view.Object.Add(new PageStrip { Content = view.AddPart("Content").Fill() });
        scrollSnap.PageChanged.Wire(page => TabIndex = page);
        for (var round = 0; round < BracketController.RoundCount; round++)
            AddPage(round);

        var bar = root.AddPart("Bar").AlongTop(16, BarHeight - 20, margin: 12);
        bar.AddText(() => CompetitionPieces.NameOfRound(TabIndex), Theme.Title with { Size = 54 }, Alignment.Left).Fill(8, 0, 440);
        var toggles = bar.AddTabs().Anchor(Alignment.Right, 0, 0, 420, 90).BindTwoWay(() => TabIndex, OnToggleClick);
        for (var round = 1; round <= BracketController.RoundCount; round++)
        {
            var number = $"{round}";
            toggles.AddTab(() => number).Named($"Round {number}");
        }
    }

    protected override void OnLifetimeInitialized()
    {
        competition.OnChanged.Subscribe(Lifetime!, _ => FillGrid());
        FillGrid();
    }

    void AddPage(int round)
    {
        var page = scrollSnap.Content.AddPart($"Page {round + 1}").Fill();
        scrollSnap.Pages.Add(page.Object);

        var isLast = round == BracketController.RoundCount - 1;
        var column = page.AddColumn(isLast ? 14 : 0).Fill(10, 0, 10);
        var pairs = new TPair[PairsInRound[round]];
        for (var i = 0; i < pairs.Length; i++)
        {
            AddGap(column, share: i == 0 ? 1 : 2);
            if (isLast)
                AddMatchTitle(column, isFinal: i == 0);
            pairs[i] = column.AddPart<TPair>();
        }

        AddGap(column, share: 1);
        if (isLast)
            column.AddHeading(() => ScriptLocalization.Competition_Podium).PreferredSize(height: 130).ShowIf(() => GotRewardPlace);
        pages.Add(pairs);
    }

    /// <summary>The gaps share the height that the pairs leave, so that each pair stands level with the two that lead to it.</summary>
    static void AddGap(UiRect column, float share) => column.AddPart("Gap").Object.Add(new LayoutElement { Flexible = new(-1, share) });

    static void AddMatchTitle(UiRect column, bool isFinal)
    {
        var size = isFinal ? 170 : 130;
        var title = column.AddRow(20, Alignment.Centre).PreferredSize(height: size + 20);
        title.AddPicture(() => CompetitionPieces.TrophyOf(isFinal ? 1 : 3)).PreferredSize(size, size);
        title.AddText(() => isFinal ? ScriptLocalization.Competition_Final : ScriptLocalization.Competition_ThirdPlace, isFinal ? Theme.Title : Theme.Heading);
    }

    void FillGrid()
    {
        if (competition.PairsOf(0) == null)
            return;

        foreach (var (round, rows) in pages.Index())
            foreach (var (index, row) in rows.Index())
                row.Init(competition, competition.PairsOf(round)?.ElementAtOrDefault(index), round);
        RebindAll();
    }
}

public sealed class ClanTournamentTableTab : BracketTab<UserClanTournamentsController, ClanTournamentPairItem>;

public sealed class PvpTournamentTableTab : BracketTab<PvpTournamentsController, PvpTournamentPairItem>
{
    public override void UpdateView()
    {
        base.UpdateView();
        Competition.GetTournaments();
    }
}
