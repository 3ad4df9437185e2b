using Game.UI;
using Game.UI.Views;
using Platform;

namespace Game.Social;

/// <summary>The menu's page of clans: without one, finding and founding; in one, its members and its chat.</summary>
public sealed class ClanMenuPage : AMenuPageView
{
    const float TabsHeight = 96, WelcomeHeight = 250, PanelOverlap = 16;
    const int SearchTab = 0, MembersTab = 0;

    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly ClanActions actions = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    readonly List<ATab> tabs = [];
    CreateClanTab createTab = null!;
    bool wasInClan;

    public override MenuPageType PageType => MenuPageType.Clan;
    public bool InClan => clans.InClan;

    /// <summary>Which of the two tabs shows.</summary>
    public int Tab
    {
        get;
        set
        {
            if (value == field)
                return;

            Change(ref field, value);
            AskWhoIsHere();
        }
    }

    /// <summary>The search asks the server when it appears, which it need not do for a page that nobody has turned to.</summary>
    bool WasOpened { get; set => Change(ref field, value); }

    /// <summary>Turns the menu to this page, and the page to the search.</summary>
    public void ScrollToClan()
    {
        Tab = SearchTab;
        uiConfig.MainMenu.View?.GoToPage(PageIndex);
    }

    protected override void Build(UiRect root)
    {
        var page = root.AddPage((sky, size) => sky.FillAccent(ClanPieces.Accent, 160, 300));

        var outside = page.AddPart("Without a clan").Fill().ShowIf(() => !InClan);
        AddWelcome(outside);
        var choices = AddTabbedPanel(outside, WelcomeHeight, () => ScriptLocalization.Clan_Find, () => ScriptLocalization.Clan_Create);
        AddTab(choices, new SearchClanTab { OnCreateClick = () => Tab = 1 }).ShowIf(() => Tab == SearchTab && WasOpened);
        createTab = AddTab(choices, new CreateClanTab()).ShowIf(() => Tab == 1);

        var inside = page.AddPart("In a clan").Fill().ShowIf(() => InClan);
        var header = inside.AddPart<ClanHeader>().AlongTop(10, ClanHeader.Height);
        header.Bind(() => clans.MyClanInfo, clan => header.Init(clan, highlighting: false));
        var rooms = AddTabbedPanel(inside, ClanHeader.Height + 14, () => ScriptLocalization.Clan_Mine, () => ScriptLocalization.Clan_Chat);
        AddTab(rooms, new MyClanInfoTab()).ShowIf(() => Tab == MembersTab);
        AddTab(rooms, new ClanChatTab()).ShowIf(() => Tab == 1);
    }

    protected override void OnInitialize()
    {
        wasInClan = InClan;
        clans.OnSetClanInfo.Subscribe(Lifetime, _ => ResetWhenGainedOrLost());
        clans.OnClanChange.Subscribe(Lifetime, _ => OnUpdateView());
        clans.OnKicked.Subscribe(Lifetime, OnKickedFromClan);
        foreach (var tab in tabs)
            tab.SetLifetime(Lifetime, updateOnEnable: true);
    }

    protected override void OnOpen()
    {
        WasOpened = true;
        AskWhoIsHere();
    }

    protected override void OnUpdateView()
    {
        RebindAll();
        foreach (var tab in tabs.Where(tab => tab.Object.ActiveInScene))
            tab.UpdateView();
    }

    static void AddWelcome(UiRect page)
    {
        page.AddIcon("menu/clan", 180, 140, 190).Rect.Floats(0, 5, 4);
        var words = page.AddColumn(0, Alignment.Left).AlongTop(20, WelcomeHeight - 40, margin: 40);
        words.Lower = words.Lower with { X = 310 };
        words.AddText(() => ScriptLocalization.Clan_Title, Theme.Title with { Size = 76, Outline = 7 }, Alignment.Left).PreferredSize(height: 100);
        words.AddText(() => ScriptLocalization.Clan_Welcome, Theme.Label, Alignment.TopLeft, wraps: true).PreferredSize(height: 96);
    }

    UiRect AddTabbedPanel(UiRect page, float top, Func<string> first, Func<string> second)
    {
        var panel = page.AddPanel("panel/window").Fill(12, top + TabsHeight - PanelOverlap, 12, 14).Rect;
        var row = panel.AddTabs().AlongTop(14 - TabsHeight, TabsHeight, margin: 44).BindTwoWay(() => Tab, tab => Tab = tab);
        row.AddTab(first);
        row.AddTab(second);
        return panel;
    }

    T AddTab<T>(UiRect panel, T tab) where T : ATab
    {
        tabs.Add(panel.AddPart(tab).Fill());
        return tab;
    }

    /// <summary>No flag tells when members come and go. Without asking, the list could show a member as away although he has just written.</summary>
    void AskWhoIsHere()
    {
        if (IsOpened && InClan && Tab == MembersTab)
            clans.GetMyClanInfo();
    }

    void ResetWhenGainedOrLost()
    {
        // The server's first answer may come late, and say "no clan" to a player who is filling in the form for a new one.
        if (wasInClan == InClan)
            return;

        wasInClan = InClan;
        Tab = 0;
        createTab.ResetForm();
    }

    void OnKickedFromClan()
    {
        uiConfig.ClanInviteWindow.View?.CloseSelf();
        actions.Warn(ScriptLocalization.player_excluded_from_clan);
    }
}
