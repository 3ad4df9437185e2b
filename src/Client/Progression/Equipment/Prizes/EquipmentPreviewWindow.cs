using Game.Shop;
using Game.Tutorials;
using Game.UI.Base.Other;
using Game.Utils.Extensions;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <param name="equipmentData">What the chest gave; the player owns it already.</param>
public sealed class EquipmentPreviewWindowData(
    List<EquipmentData> equipmentData, ChestOfferDescriptor chestOffer, bool isOpeningWithKey, bool isQuestChest) : UIData
{
    public List<EquipmentData> EquipmentData { get; set; } = equipmentData;
    public ChestOfferDescriptor ChestOffer => chestOffer;
    public bool IsOpeningWithKey => isOpeningWithKey;
    public bool IsQuestChest => isQuestChest;
}

/// <summary>A chest is opened and its items are revealed. Then another of its type is offered, for a key or for crystals.</summary>
public sealed class EquipmentPreviewWindow : APrizeWindow<EquipmentPreviewWindowData>, IUIFullScreen
{
    const float OpeningSoundDelay = 0.5f;

    [Inject] readonly PurchaseController purchases = null!;
    [Inject] readonly BankOffersController offers = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly TutorialController tutorial = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly AudioController audio = null!;
    [Inject] readonly IInjector injector = null!;

    RawImageObjectSetter preview = null!;
    ChestHelperEquipment? chest;

    /// <summary>The number of chests opened here without a key, less one. The next price depends on it.</summary>
    int countReopening;

    public bool EnableStartOpenChestBtn { get; private set => Change(ref field, value); } = true;
    public bool EnableButtonOpenMore { get; private set => Change(ref field, value); }
    public bool ActiveButtonClose { get; private set => Change(ref field, value); }

    public bool OpenForKey => user.GetKeys(ChestType) > 0;
    public bool InteractableButtonOpenMore => OpenForKey || user.Crystal.Current >= ReopeningOffer?.CrystalCost;

    public Price Price => OpenForKey ? Price.Key(ChestType, user.GetKeys(ChestType)) : Price.Crystals(ReopeningOffer?.CrystalCost ?? 0, user.Crystal.Current);

    ChestType ChestType => Data!.ChestOffer.Type;
    ChestOfferDescriptor? ReopeningOffer => offers.GetOfferWhenReopeningChest(countReopening, ChestType);

    public void StartOpenChest()
    {
        if (!EnableStartOpenChestBtn || chest == null)
            return;

        EnableStartOpenChestBtn = false;
        var (camera, sound, musicDelay) = ChestType switch
        {
            ChestType.Common => (AnimationStateCamera.OpenAd, AudioId.OpenChest1, 3),
            ChestType.Uncommon => (AnimationStateCamera.OpenRegular, AudioId.OpenChest2, 3),
            ChestType.Rare or ChestType.Epic => (AnimationStateCamera.OpenSpecial, AudioId.OpenChest3, 4),
            ChestType.Legendary or ChestType.Mythic => (AnimationStateCamera.OpenLegendary, AudioId.OpenChest4, 5),
            _ => (AnimationStateCamera.Idle, AudioId.None, 0),
        };
        audio.StopPlayBackgrounMusic();
        chest.PlayAnimationStateCamera(camera);
        chest.PlayAnimationStateChest(ChestAnimationState.Open, reopening: false);
        timers.Delay(Lifetime, OpeningSoundDelay, () => audio.PlayOneShot(sound));
        timers.Delay(Lifetime, musicDelay, () => audio.PlayBackgroundMusic(AudioId.MetaGame));
    }

    public void OpenMore()
    {
        var offer = tutorial.TutorialIsActive
            ? settings.Offers.OfType<ChestOfferDescriptor>().FirstOrDefault(row => row.Type == ChestType.Tutor) ?? Data!.ChestOffer
            : ReopeningOffer;
        if (SpinnerActive || offer == null)
            return;

        var isWithKey = OpenForKey;
        ActivateSpinner();
        purchases.BuyChestOffer(offer.Id, delta => Reopen(delta, isWithKey), _ => ResetSpinner());
    }

    protected override void Build(UiRect root)
    {
        WindowType = WindowType.FullScreen;
        root.AddNight(above: -330);
        var stage = root.AddStage("Stage");
        stage.AddProp("hero/stage", 540, 1730, 800);
        preview = ChestHelperEquipment.AddPreview(stage).Place(0, 740, 1080, 1080);

        var start = stage.AddPart("Closed").Fill().ShowIf(() => EnableStartOpenChestBtn);
        start.AddBanner("gold", "").Bind(() => ChestType.GetLocalizedName()).Rect.Parent!.Place(110, 260, 860, 150);
        start.Object.Add<Blank>();
        start.Object.Add<PointerEvents>().Clicked.Wire(_ => StartOpenChest());
        start.AddButton(EButtonColor.Gold, () => ScriptLocalization.ShopChestOpen_Button, StartOpenChest)
            .Named("OpenChest").Place(310, 1730, 460, 150).Tag(ElementType.OpenChestButton);

        BuildPrize(root, stage, y: 500);

        var buttons = stage.AddRow(32, Alignment.Centre).Place(40, 1730, 1000, 156);
        buttons.AddButton(EButtonColor.Blue, () => ScriptLocalization.Button_Apply, CloseSelf, sound: AudioId.Close).Named("CloseChest")
            .Tag(ElementType.CloseChestButton).ShowIf(() => ActiveButtonClose).EnableIf(() => !SpinnerActive);
        buttons.AddPriceButton(() => Price, OpenMore, () => ScriptLocalization.Chest_Again).Named("OpenMore")
            .Tag(ElementType.OpenMoreChestButton).ShowIf(() => EnableButtonOpenMore).EnableIf(() => InteractableButtonOpenMore && !SpinnerActive);
        WindowMotion.Add(root.Object, null);
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        countReopening = Data!.IsOpeningWithKey ? -1 : 0;
        SetPrizes(Data.EquipmentData);
        preview.Init(Lifetime, () =>
        {
            chest = (ChestHelperEquipment)preview.ObjectController!;
            injector.Inject(chest);
            chest.Initialize(Lifetime, ChestType);
            chest.ShowCard.Subscribe(Lifetime, Reveal);
        });
        foreach (var balance in user.Keys.Append(user.Crystal))
        {
            balance.SubscribeOnChange(Lifetime, _ =>
            {
                RaisePropertyChanged(nameof(Price));
                RaisePropertyChanged(nameof(InteractableButtonOpenMore));
            });
        }

        audio.PlayBackgroundMusic(AudioId.LobbyChest);
        audio.PlayOneShot(AudioId.Chest_spawned);
    }

    protected override void OnClose() => audio.PlayBackgroundMusic(AudioId.MetaGame);

    protected override void OnNextPrize()
    {
        chest!.PlayAnimationStateChest(ChestAnimationState.NextPrize, reopening: false);
        chest.PlayAnimationStateChest(ChestAnimationState.Idle, reopening: true);
    }

    // Without a key the common chest is the one for a video, which is not sold here.
    protected override void OnLastPrizeShown()
    {
        EnableButtonOpenMore = !Data!.IsQuestChest && (ChestType != ChestType.Common || OpenForKey);
        ActiveButtonClose = true;
    }

    void Reopen(InventoryDeltaDto delta, bool wasWithKey)
    {
        if (!HasContent)
            return;

        if (!wasWithKey)
            countReopening++;
        EnableButtonOpenMore = ActiveButtonClose = false;
        ResetSpinner();
        SetPrizes(Data!.EquipmentData = offers.GetRewardForOpenChest(delta));
        chest!.PlayAnimationStateChest(ChestAnimationState.Idle, reopening: true);
        Reveal();
    }
}
