using Game.Descriptions;
using Game.Net;
using Game.Shop;
using Game.Tutorials;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions;
using Platform;
using Settings.Game;

namespace Game.UI.Views;

/// <summary>The forge: the player picks three items of one kind, and the server makes a rarer one of them.</summary>
public sealed class FuseWindow : UIView, IUIFullScreen
{
    const int ItemsToFuse = 3;
    const float GridTop = 1000, GhostAlpha = 0.5f;

    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly IconProvider icons = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly UIErrorMessageController errors = null!;
    [Inject] readonly LateGoodsController lateGoods = null!;

    /// <summary>The highest level first.</summary>
    readonly List<EquipmentData> picked = [];

    readonly List<EquipmentItem> slots = [];
    EquipmentData[] sent = [];
    EquipmentGrid grid = null!;

    public bool NoEquipments => grid.Entries.Count == 0;
    public bool ShowSlotEquipment => picked.Count > 0;
    public bool ShowFuseButton => picked.Count == ItemsToFuse;
    public bool NetworkIsEnabled => rpc.Connected;

    /// <summary>True from the request until its result has been looked at, or until it fails.</summary>
    public bool FuseInProcess { get; private set => Change(ref field, value); }

    /// <summary>What the picked items will become.</summary>
    CardFace Outcome => picked is [var first, ..]
        ? new(icons.GetEquipmentIcon(first), descriptions.RarityOf(first) + 1, Marks: ShowFuseButton ? CardMarks.CanClaim : CardMarks.None)
        : new(Sprite.Of("mark/question"), RarityKind.None, Marks: CardMarks.Empty);

    /// <summary>The tags of the cards that show the first three items.</summary>
    public List<ElementComponent> GetItemsForTutorial() =>
        [.. grid.Entries.Take(ItemsToFuse).SelectMany(entry => grid.Cards.Where(card => card.EquipmentData == entry.Data))
            .Select(card => card.Object.Get<ElementComponent>()!)];

    public void Fuse()
    {
        if (!rpc.Connected)
            errors.ShowNotificationNoNetwork();
        else if (FuseInProcess || !ShowFuseButton)
            return;
        else if (slots.Exists(slot => slot.LevelInt == slot.MaxLevel) || OwnsRarerOne(picked[0]))
            SendRequest();
        else
            uiConfig.FusionWarningPopup.Open(new FusionWarningPopupData
            {
                Title = ScriptLocalization.EquipmentFuseRequirementError_Title,
                Content = ScriptLocalization.EquipmentFuseRequirementError_Text,
                ItemData = picked[0],
            });
    }

    protected override void Build(UiRect root)
    {
        var frame = root.AddBareWindowFrame(EButtonColor.Red, GridTop, lightX: null, lightY: 400);
        frame.Back.Tag(ElementType.TutorialFuseBackButton);
        BuildForge(frame.Top.AddPart("Forge").Anchor(Alignment.Top, 0, 0, 1080, GridTop));

        grid = EquipmentGrid.Add(frame.Body, ElementType.MenuFuseItemsButton0, SetUpCard);
        frame.Body.AddEmptyState("chest/common", () => ScriptLocalization.Fuse_Empty).ShowIf(() => NoEquipments);
        frame.Footer.AddButton(EButtonColor.Gold, () => ScriptLocalization.Fuse_Button, Fuse, "talent/enhance", sound: AudioId.FusionButton).Named("FuseButton")
            .Tag(ElementType.FuseButton).ShowIf(() => ShowFuseButton).EnableIf(() => !FuseInProcess).Bind(new ButtonNetworkBinder(), () => NetworkIsEnabled);
    }

    protected override void OnOpen()
    {
        equipment.OnFuse.Subscribe(Lifetime, ShowResult);
        equipment.OnEquipmentUpgrade.Subscribe(Lifetime, _ => StartOver());
        rpc.OnNetworkStateChanged.Subscribe(Lifetime, _ => RaisePropertyChanged(nameof(NetworkIsEnabled)));
        StartOver();
    }

    void BuildForge(UiRect forge)
    {
        forge.AddProp("fuse/anvil", 540, 700, 400);
        forge.AddProp("talent/enhance", 860, 640, 190, turn: -6).Floats(0, 8, 2.4f);
        forge.AddProp("ability/fire", 235, 660, 160).Pulses(0.08f);
        forge.AddItemCard().Named("Outcome").Place(430, 190, 220, 250).Bind(() => Outcome);
        forge.AddPicture("fuse/shelf").Place(150, 676, 780, 256);
        for (var i = 0; i < ItemsToFuse; i++)
        {
            var place = forge.AddPart($"FuseSlot{i}").Place(205 + i * 245, 698, ItemCard.Width, ItemCard.Height);
            place.AddItemCard().Fill().Show(new(Sprite.Of("glyph/plus"), RarityKind.None, Marks: CardMarks.Empty));
            slots.Add(place.AddPart(new EquipmentItem { TakesTaps = true }).Fill().ShowIf(() => ShowSlotEquipment));
        }

        forge.AddText(() => ScriptLocalization.Fuse_Text, Theme.Number).AlongBottom(6, 54, margin: 40);
    }

    void SetUpCard(EquipmentItem card, EquipmentDataWithNotif entry)
    {
        card.Init(Lifetime, entry).SetLockState(picked);
        card.OnClick = Pick;
    }

    void StartOver()
    {
        var limit = settings.Constants.MaxFuseRarity.ToRarityKind();
        picked.Clear();
        FuseInProcess = false;
        grid.Show([.. equipment.EquipmentsWithNotifs
            .Where(entry => entry.Rarity != RarityKind.None && entry.Rarity < limit)
            .OrderByDescending(entry => (entry.CanFuse, entry.Rarity, -(int)entry.Data.Type, entry.Data.Id, entry.Data.Level))]);
        ShowPicked();
    }

    void Pick(EquipmentData item)
    {
        if (FuseInProcess)
            return;

        if (picked.Contains(item))
        {
            Unpick(item);
            return;
        }

        if (ShowFuseButton || picked is [var first, ..] && (first.Id != item.Id || first.Type != item.Type))
            return;

        picked.Insert(picked.FindLastIndex(other => other.Level >= item.Level) + 1, item);
        ShowPicked();
        slots[picked.Count - 1].PlayScale();
        UiSound.Play(AudioId.EquipItem);
    }

    /// <summary>The first item decides what is fused. When it is put back, the others go back too.</summary>
    void Unpick(EquipmentData item)
    {
        if (FuseInProcess)
            return;

        if (item == picked[0])
            picked.Clear();
        else
            picked.Remove(item);
        ShowPicked();
        UiSound.Play(AudioId.StoneThrow);
    }

    /// <summary>Slots that are still free show a ghost of what belongs there.</summary>
    void ShowPicked()
    {
        foreach (var card in grid.Cards)
            card.SetLockState(picked);
        foreach (var (index, slot) in slots.Index())
        {
            var item = picked.ElementAtOrDefault(index);
            slot.Init(Lifetime, item ?? picked.FirstOrDefault());
            slot.ShowLevel = item != null;
            slot.CanvasGroup.Alpha = item != null ? 1 : GhostAlpha;
            slot.OnClick = item != null ? Unpick : null;
        }

        RebindAll();
    }

    bool OwnsRarerOne(EquipmentData item) => equipment.Equipments.Exists(other =>
        other.Type == item.Type && descriptions.RarityOf(other) > descriptions.RarityOf(item)
        && equipment.GetEquipmentSubTypeStr(other) == equipment.GetEquipmentSubTypeStr(item));

    void SendRequest()
    {
        FuseInProcess = true;
        sent = [.. picked];
        equipment.FuseEquipment(sent).Subscribe(result =>
        {
            if (result.Result is not { } answer)
                FuseInProcess = false;
            else if (!HasContent)
                lateGoods.Add(new() { Created = answer.InventoryDelta?.Created });
        });
    }

    void ShowResult(EquipmentData fused) => uiConfig.FuseResultWindow.Open(new FuseResultWindowData(fused, sent, onClose: () =>
    {
        if (HasContent)
            StartOver();
    }));
}
