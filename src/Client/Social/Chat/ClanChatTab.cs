using Game.Net;
using Game.UI;
using Platform;

namespace Game.Social;

/// <summary>The clan's chat, the newest line at the bottom, with the field to write in and the button that asks for energy.</summary>
public sealed class ClanChatTab : ATab, IContentFiller, IUpdate
{
    const float BarHeight = 104;

    [Inject] readonly UserClanChatController chat = null!;
    [Inject] readonly UserClanEnergyController energy = null!;
    [Inject] readonly ClanActions actions = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly Injector injector = null!;

    InfiniteScroll list = null!;
    GameChatInput input = null!;
    int secondsToWait;

    /// <summary>The lines as of the last refresh, so that the list's indices hold while the chat changes; the oldest first.</summary>
    List<ChatMessageContainer> shown = [];

    public bool ButtonRequestEnergyIsEnabled => energy.CanRequestEnergy;
    public bool TimerRequestEnergyIsEnabled => energy.TimerRequestEnergyIsActive;
    public string TimerRequestEnergy => energy.TimerRequestEnergy;

    public override void UpdateView()
    {
        RefreshContent();
        MakeBindReadyAndRebindAll();
    }

    public void OnRequestEnergyClick()
    {
        if (actions.CheckConnection())
            energy.RequestEnergy();
    }

    public void Update()
    {
        if (!ReadyForBind || secondsToWait == energy.TimerRequestValue)
            return;

        secondsToWait = energy.TimerRequestValue;
        RebindAll();
    }

    public int GetItemCount() => shown.Count;
    public int GetItemType(int index) => (int)shown[^(index + 1)].ChatMessageKind;

    public SceneObject GetListItem(int index, int itemType, SceneObject? obj)
    {
        if (obj == null)
            injector.InjectParts(obj = Scene.Create(TemplateOf((ChatMessageKind)itemType), list.Content));

        var place = shown.Count - 1 - index;
        obj.Get<AChatMessageView>()!.Init(shown[place], shown.ElementAtOrDefault(place - 1));
        return obj;
    }

    protected override void Build(UiRect root)
    {
        var well = root.AddWell(bottom: BarHeight + 48);
        list = well.AddRecyclingList(root.Object, spacing: 10, VerticalAnchor.Bottom).Fill();
        well.AddEmptyState("menu/friends", () => ScriptLocalization.Chat_Empty).ShowIf(() => shown.Count == 0);

        var bar = root.AddRow(14).AlongBottom(30, BarHeight, margin: 32);
        AddEnergyButton(bar.AddPart("Energy").PreferredSize(176, BarHeight).ShowIf(() => SettingsHelper.UseClanEnergy));
        input = bar.AddPart(new GameChatInput { Send = TrySend }).PreferredSize(0, BarHeight, share: 1);
    }

    protected override void OnLifetimeInitialized()
    {
        chat.OnChatChanged.Subscribe(Lifetime!, _ => OnChanged());
        rpcController.OnNetworkStateChanged.Subscribe(Lifetime!, _ => OnChanged());
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (list.Initialized)
            list.RefreshContent(0);
    }

    static SceneObject TemplateOf(ChatMessageKind kind) => kind switch
    {
        ChatMessageKind.ClanChatMessage => Row(kind, () => new ClanChatMessageView()),
        ChatMessageKind.ClanChatMessageMy => Row(kind, () => new ClanChatMessageView { IsOwn = true }),
        ChatMessageKind.ClanJoinRequestMessage => Row(kind, () => new ClanChatRequestMessageView()),
        ChatMessageKind.ClanEnergyNeedMessage or ChatMessageKind.ClanEnergyNeedForMeMessage => Row(kind, () => new ClanChatEnergyRequestMessageView()),
        _ => Row(kind, () => new ClanSystemMessageView()),
    };

    static SceneObject Row(ChatMessageKind kind, Func<AChatMessageView> view) => Templates.Local($"{kind}", () =>
    {
        var row = ListPieces.Row($"{kind}", 0);
        row.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        row.Attach(view());
        row.SizeDelta = row.SizeDelta with { X = 0 };
        return row.Object;
    });

    void AddEnergyButton(UiRect place)
    {
        var ask = place.AddButton(EButtonColor.Green, () => ScriptLocalization.Chat_AskEnergy, OnRequestEnergyClick, style: Theme.Mark)
            .Named("Ask for energy").Fill();
        ask.ShowIf(() => ButtonRequestEnergyIsEnabled).Caption().Options |= TextOptions.Wraps;
        place.AddPicture("bar/pill").Fill(0, 8, 0, 12).ShowIf(() => TimerRequestEnergyIsEnabled)
            .Rect.AddText(() => TimerRequestEnergy, Theme.Label).Fill(16, 0, 16);
        place.AddIcon("currency/energy", 8, 10, 64);
    }

    bool TrySend(string text)
    {
        if (!actions.CheckConnection())
            return false;

        chat.SendMessage(text, onFail: () => input.TakeBack(text));
        if (list.Initialized)
            list.RefreshContent(0);
        return true;
    }

    void OnChanged()
    {
        if (Object.ActiveInScene)
            UpdateView();
    }

    /// <summary>At the newest line the list follows the chat; scrolled back, it keeps its place, though new lines shift all indices.</summary>
    void RefreshContent()
    {
        var place = list.Initialized ? list.SaveScrollPosition() : null;
        var read = place is { scrolToIndex: > 0 } ? shown.ElementAtOrDefault(^(place.scrolToIndex + 1)) : null;
        shown = [.. chat.Messages];
        if (place == null)
            return;

        list.RefreshContent(read != null && shown.IndexOf(read) is >= 0 and var index ? place with { scrolToIndex = shown.Count - 1 - index } : place);
    }
}
