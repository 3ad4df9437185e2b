using Game.Controllers.States;
using Game.Net;
using Game.Sessions;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Platform;
using Shared.Protocol.Lobby;

namespace Game.UI.Views;

/// <summary>A rest from the battle: what the hero has learnt, music and sound, and the way home.</summary>
public sealed class PauseWindow : UIView, IUIFullScreen
{
    const int Columns = 5;
    const float CellSize = 150, CellSpacing = 18;

    /// <summary>Half a row shows that the list goes on.</summary>
    const float MaxRows = 3.4f;

    [Inject] readonly WorldPassiveAbilityController abilities = null!;
    [Inject] readonly UserPassiveAbilityController userAbilities = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly AudioController audio = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    BattleCheatPanel cheatPanel = null!;
    UIHistoryItem? homeQuestion;
    bool homeAccepted;

    public bool IsMusicOn { get => audio.Music.Current; set => audio.Music.Current = value; }
    public bool IsSoundOn { get => audio.Sound.Current; set => audio.Sound.Current = value; }

    IReadOnlyList<PlayerPassiveAbility> Abilities => abilities.GetPlayerSessionPassiveAbility();
    float Rows => Math.Clamp(MathF.Ceiling((float)Abilities.Count / Columns), 1, MaxRows);

    public void OnClickSettings() => uiConfig.QualityPopup.OpenOnce();

    public void OnClickHome()
    {
        if (homeQuestion is { Lifetime.IsTerminated: false })
            return;

        homeQuestion = uiConfig.InfoPopup.Open(new InfoPopupData
        {
            Title = ScriptLocalization.HomeTitle,
            Content = ScriptLocalization.HomeText,
            ButtonOkColor = EButtonColor.Gold,
            ButtonCancelColor = EButtonColor.Blue,
            AcceptEvent = Home,
        });
    }

    public void Home()
    {
        if (homeAccepted)
            return;

        // Set first: ending the session opens the lobby, which closes this window, and OnClose reads this.
        homeAccepted = true;
        audio.StopPlayBackgrounMusic();
        session.Leave();
        CloseSelf();
    }

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => ScriptLocalization.Pause_Title, emblem: "pause/campfire", banner: EButtonColor.Blue).Body;
        WindowType = WindowType.FullScreen;
        body.AddHeading(() => ScriptLocalization.Pause_Abilities);

        var well = body.AddPicture("panel/well").PreferredSize(height: 0).Rect;
        well.Bind(() => Rows, rows => well.Object.Get<LayoutElement>()!.Preferred = new(-1, rows * (CellSize + CellSpacing) + 30));
        var list = well.AddList(padding: new Margins(0, 24, 0, 24)).Fill(16, 4, 16, 4);
        list.Content!.AddGrid(Columns, CellSize, CellSize, CellSpacing)
            .BindList(() => Abilities, (PassiveAbilityItem cell, PlayerPassiveAbility ability) => cell.Init(Lifetime, ability));
        well.AddText(() => ScriptLocalization.Pause_NoAbilities, Theme.Note with { Size = 36 }, wraps: true)
            .Fill(80, 0, 80, 0).ShowIf(() => Abilities.Count == 0);

        var options = body.AddRow(20, Alignment.Centre).PreferredSize(height: Buttons.Height);
        AddSwitch(options, "glyph/musicNote").Named("Music").BindTwoWay(() => IsMusicOn, on => IsMusicOn = on);
        AddSwitch(options, "glyph/volumeHigh").Named("Sound").BindTwoWay(() => IsSoundOn, on => IsSoundOn = on);
        options.AddIconButton(EButtonColor.Gray, "glyph/cog", OnClickSettings).Named("Settings").PreferredSize(152);

        var buttons = body.AddButtonRow();
        buttons.AddButton(EButtonColor.Blue, () => ScriptLocalization.SessionResult_Home, OnClickHome, "glyph/home").PreferredSize(340);
        buttons.AddButton(EButtonColor.Gold, () => ScriptLocalization.Pause_Continue, CloseSelf, "glyph/play").PreferredSize(504);
        cheatPanel = root.AddPart<BattleCheatPanel>().Fill();
    }

    protected override void OnOpen()
    {
        audio.StopPlayOneShot();
        stateManager.SetState(GameState.PlayMenuHud);
        cheatPanel.Init(Lifetime);
        userAbilities.OnChanged.Subscribe(Lifetime, RebindAll);

        // The answer corrects the clock, which may be wrong after a long rest.
        Lifetime.AddAction(() => rpcController.Rpc.Request(new TimeRequest()));
    }

    protected override void OnClose()
    {
        if (homeAccepted || !stateManager.State.Is(GameState.PlayMenuHud))
            return;

        session.SetUserAborted();
        stateManager.SetState(GameState.PlayWorldHud);
    }

    static Toggle AddSwitch(UiRect row, string icon)
    {
        var ground = row.AddPicture("panel/card").PreferredSize(340).Rect;
        ground.AddPicture(icon).Anchor(Alignment.Left, 30, -2, 80, 80);
        return ground.AddSwitch().Anchor(Alignment.Right, -28, -2, 168, 88);
    }
}
