using System.Text.RegularExpressions;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Message = Game.LoggerController.Message;

namespace Game.UI.Views;

/// <summary>The log, and on a second tab what the stand-ins of the outside services were told. Both are shown newest first.</summary>
public sealed class ConsoleWindow : UIView, IUIFullScreen, IUpdate
{
    const int LogTab = 0;
    const float RowHeight = 96;

    /// <summary>Assertions are neither counted nor listed.</summary>
    static readonly (LogType Type, string Icon)[] filters =
        [(LogType.Log, "glyph/information"), (LogType.Warning, "glyph/alert"), (LogType.Error, "glyph/closeOctagon"), (LogType.Exception, "glyph/bug")];

    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly LoggerController logger = null!;

    readonly HashSet<LogType> shownTypes = [.. filters.Select(filter => filter.Type)];
    TextField input = null!;
    Regex? searchPattern;
    bool hasNews;

    public int Tab { get; private set; }

    /// <summary>The whole text of the row that was tapped.</summary>
    public string? BigMessage { get; set => Change(ref field, value); }

    public List<Message> Logs =>
    [
        .. (Tab == LogTab ? logger.Messages.Where(message => shownTypes.Contains(message.Type)) : Services.Calls.Select(AsMessage))
            .Where(message => searchPattern?.IsMatch(message.Text) != false).Reverse(),
    ];

    /// <summary>A "*" stands for anything.</summary>
    public void OnFindClick()
    {
        searchPattern = input.Text.Trim() == ""
            ? null
            : new Regex(Regex.Escape(input.Text).Replace(@"\*", ".*?"), RegexOptions.IgnoreCase | RegexOptions.NonBacktracking);
        RaisePropertyChanged(nameof(Logs));
    }

    public void OnClearClick()
    {
        input.Text = "";
        OnFindClick();
    }

    public void ReturnToConsoleSettings()
    {
        CloseSelf();
        uiConfig.ConsoleSettingsWindow.OpenOnce();
    }

    public override void OnBackPress()
    {
        if (BigMessage != null)
            BigMessage = null;
        else
            base.OnBackPress();
    }

    /// <summary>Many messages come in one frame, and showing them may itself be logged.</summary>
    public void Update()
    {
        if (!hasNews)
            return;

        hasNews = false;
        RebindAll();
    }

    protected override void Build(UiRect root)
    {
        var frame = root.AddBareWindowFrame(EButtonColor.Gray, panelTop: 350, lightX: null, lightY: 0);
        BuildSearch(frame.Top.AddRow(14).AlongTop(28, RowHeight, margin: 32));
        BuildFilters(frame.Top.AddRow(14).AlongTop(144, RowHeight, margin: 32));
        var tabs = frame.Panel.AddTabs().AlongTop(14 - RowHeight, RowHeight, margin: 44).BindTwoWay(() => Tab, ShowTab);
        tabs.AddTab(() => ScriptLocalization.Console_Log);
        tabs.AddTab(() => ScriptLocalization.Console_Services);

        frame.Body.AddRecyclingList(() => Logs, (ConsoleWindowLogElement row, Message message) => row.Init(message, text => BigMessage = text), spacing: 8);
        frame.Body.AddEmptyState("console/terminal", () => ScriptLocalization.Console_Empty).ShowIf(() => Logs.Count == 0);
        frame.Footer.AddButton(EButtonColor.Blue, () => ScriptLocalization.Console_Title, ReturnToConsoleSettings, "glyph/cog");
        BuildDetail(root.AddShade().ShowIf(() => BigMessage != null).Rect);
    }

    protected override void OnOpen()
    {
        logger.OnMessageReceived.Subscribe(Lifetime, _ => hasNews = true);
        Services.Called += OnServiceCalled;
    }

    protected override void OnClose() => Services.Called -= OnServiceCalled;

    static Message AsMessage(ServiceCall call) => new($"{call.Service}: {call.Text}", "", LogType.Log, call.Time.ToLocalTime());

    void BuildSearch(UiRect row)
    {
        input = row.AddField(ScriptLocalization.Console_Search).Named("Search").PreferredSize(0, share: 1);
        input.Ended.Wire(_ => OnFindClick());
        row.AddIconButton(EButtonColor.Blue, "glyph/magnify", OnFindClick).PreferredSize(120, RowHeight);
        row.AddIconButton(EButtonColor.Red, "glyph/close", OnClearClick).PreferredSize(120, RowHeight);
    }

    void BuildFilters(UiRect row)
    {
        foreach (var (type, icon) in filters)
        {
            var button = row.AddButton(
                EButtonColor.Green, () => $"{logger.Messages.Count(message => message.Type == type)}", () => SwitchFilter(type), icon, Theme.Number);
            button.Named($"Show{type}").PreferredSize(0, RowHeight, share: 1).EnableIf(() => Tab == LogTab)
                .Bind(new ButtonColoredBooleanStateBinder { Button = button, True = EButtonColor.Green, False = EButtonColor.Gray },
                    () => shownTypes.Contains(type));
        }
    }

    void BuildDetail(UiRect shade)
    {
        var window = shade.AddWindow("").Fill(36, 120, 36, 200).Rect;
        var text = window.AddPanel("panel/well").Fill(28, 48, 28, 36).Rect.AddPart("Detail").Fill(24, 8, 16, 8).AddScrollColumn()
            .AddText(() => BigMessage, Theme.Note with { Size = 28 }, Alignment.TopLeft);
        text.Options = TextOptions.Wraps;
        text.Literal = true;
        window.AddCross(() => BigMessage = null);
    }

    void ShowTab(int index)
    {
        Tab = index;
        RebindAll();
    }

    void SwitchFilter(LogType type)
    {
        if (!shownTypes.Remove(type))
            shownTypes.Add(type);
        RebindAll();
    }

    void OnServiceCalled(ServiceCall call) => hasNews = true;
}
