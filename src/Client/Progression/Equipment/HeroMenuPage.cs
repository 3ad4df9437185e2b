using Game.Analytics;
using Game.Net;
using Game.Tutorials;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Game.Utils.ExtensionMethods;
using Game.Worlds;
using Platform;
using Shared.Protocol.Lobby;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>The hero between her six slots, with her attack and health, and the ways to the inventory and the forge.</summary>
public sealed class HeroMenuPage : AMenuPageView
{
    const float Width = 1080, Height = 1580, SlotWidth = 184, SlotHeight = 212, SlotsGiveWay = 50, HeroTop = 160, HeroHeight = 1100;

    /// <summary>The figure is drawn for this long at first, so that it stands there when the page slides in.</summary>
    const float FirstPictureSeconds = 1.3f;

    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly UserTalentController talents = null!;
    [Inject] readonly HeroStatsCalculator stats = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly UIOpenWindowsHandler windows = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly CheatSettingModel cheats = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly UserProfileController profile = null!;
    [Inject] readonly UserClanModel clan = null!;
    [Inject] readonly UIErrorMessageController errors = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;
    [Inject] readonly Game game = null!;
    [Inject] readonly IInjector injector = null!;

    readonly List<EquipmentSlot> slots = [];
    RawImageObjectSetter heroSetter = null!;
    UiRect movingSlots = null!;
    bool isStatisticsWindowOpen;

    public override MenuPageType PageType => MenuPageType.Hero;

    /// <summary>The preview of the hero; none until it is there.</summary>
    public UIPlayerPrefabComponent? HeroScrollController { get; private set; }

    public string Name => user.Name.Current;
    public string AttackText => stats.Damage.ToStatString();
    public string MaxHPText => stats.MaxHealth.ToStatString();
    public bool ShowFuseNotification => equipment.CanFuse;
    public bool ShowCheats => game.IsDebug && cheats.MenuCheatsEnabled;

    /// <summary>Reading it takes back a badge that was left on without a new item.</summary>
    public int NewEquipmentCount
    {
        get
        {
            var count = equipment.HaveNewItem ? equipment.Equipments.Count(item => item.IsNew) : 0;
            if (count > 0 || !equipment.HaveNewItem)
                return count;

            Log.Write(LogType.Error, "Notification HaveNewItem cant be true because equipment controller have 0 new equipment item");
            equipment.HaveNewItem = false;
            return 0;
        }
    }

    /// <summary>While the hero's statistics are shown, the camera comes close and she and her slots move up.</summary>
    public bool StatisticsActive
    {
        get;
        set
        {
            Change(ref field, value);
            HeroScrollController.Live()?.ZoomCameraToHero(value);
            movingSlots.Anchored = new(0, value ? SlotsGiveWay : 0);
            heroSetter.Place(0, value ? 0 : HeroTop, Width, HeroHeight);
        }
    }

    public void OpenEquipmentListWindow() => uiConfig.EquipmentListWindow.Open();
    public void OpenFuseWindow() => uiConfig.FuseWindow.Open();

    public void OpenStats()
    {
        if (!rpc.Connected)
        {
            errors.ShowNotificationNoNetwork();
            return;
        }

        if (isStatisticsWindowOpen)
            return;

        isStatisticsWindowOpen = true;
        profile.UpdateBattleStatistics().Subscribe(_ => ShowStatistics());
        analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.HeroInfoBtn, "");
    }

    public void CheatAddInventoryEquipments() => equipment.CheatAddEquipment();
    public void CheatAddInventoryMaterials() => rpc.Rpc.Request(new CheatResourceRequest());

    public void CheatAddCurrency()
    {
        rpc.Rpc.Request(new CheatCrystalRequest());
        rpc.Rpc.Request(new CheatGoldRequest());
        rpc.Rpc.Request(new CheatEnergyRequest());
    }

    public void CheatLevelUp()
    {
        rpc.Rpc.Request(new CheatLevelupRequest());
        user.AccountLevel.Current++;
    }

    protected override void Build(UiRect root)
    {
        var page = root.AddPage((sky, size) =>
        {
            sky.Fill("#2C2F78", "#5A4FC0", "#4A44A8", "#262960", "#202250");
            sky.Rays(size.X / 2, size.Y / 2 - 100, 1200, 14, "#FFFFFF2A");
            sky.Glow(size.X / 2, size.Y / 2 - 100, 560, "#B9A4FFB0");
        }).AddPart("Hero").Anchor(Alignment.Centre, 0, 0, Width, Height);
        page.AddProp("hero/stage", Width / 2, 1270, 940);
        heroSetter = UIPlayerPrefabComponent.Add(page).Place(0, HeroTop, Width, HeroHeight);
        var title = page.AddRow(16, Alignment.Centre).Place(240, 60, 600, 96).ShowIf(() => !StatisticsActive);
        title.AddText(() => Name, Theme.Title with { Size = 70 }).Literal = true;
        title.AddPart("Statistics").PreferredSize(88).AddPicture("mark/hint").Anchor(Alignment.Centre, 0, 0, 84, 84).OnTap(OpenStats);
        BuildSlots(movingSlots = page.AddPart("Slots").Fill());

        page.AddNumberPill("talent/strength", "", 290, 1250, 230).Named("Attack").Bind(() => AttackText);
        page.AddNumberPill("ability/max-health", "", 590, 1250, 230).Named("Health").Bind(() => MaxHPText);

        var buttons = page.AddRow(36, Alignment.Centre).Place(36, 1376, Width - 72, 150);
        buttons.AddButton(EButtonColor.Violet, () => ScriptLocalization.Hero_Fuse, OpenFuseWindow, "talent/enhance", sound: AudioId.FusionButton)
            .Tag(ElementType.MenuHeroFuseButton).WithBadge(() => ShowFuseNotification);
        buttons.AddButton(EButtonColor.Gold, () => ScriptLocalization.Hero_Inventory, OpenEquipmentListWindow, "menu/bag", sound: AudioId.InventoryButton)
            .Tag(ElementType.MenuHeroEquipmentButton).WithBadge(() => NewEquipmentCount);
        BuildCheats(page.AddRow(12, Alignment.Centre).Place(240, 270, 600, 90).ShowIf(() => ShowCheats));
    }

    protected override void OnInitialize()
    {
        var lifetime = Lifetime;
        equipment.OnNewItemsChange.Subscribe(lifetime, _ => RaisePropertyChanged(nameof(NewEquipmentCount)));

        // A frame later, since the items are stored before it is known whether a new one is left.
        equipment.OnEquipmentsChange.Subscribe(lifetime, () => timers.NextUpdate(lifetime, () => RaisePropertyChanged(nameof(NewEquipmentCount))));
        equipment.OnFuseAvailable.Subscribe(lifetime, _ => RaisePropertyChanged(nameof(ShowFuseNotification)));
        talents.OnTalentsChange.Subscribe(lifetime, ShowStats);
        user.Name.SubscribeOnChange(lifetime, _ => RaisePropertyChanged(nameof(Name)));
        cheats.OnMenuCheatsEnabledChanged.Subscribe(lifetime, _ => RaisePropertyChanged(nameof(ShowCheats)));
        windows.OnActiveWindowsChanged.Subscribe(lifetime, change =>
        {
            if (change.uIRootKind != UIRootKind.Overlay)
                ChangeStateRawObject(!change.hasOpenWindows);
        });
        foreach (var slot in slots)
        {
            slot.Init(lifetime);
            slot.OnSlotChanged.Subscribe(lifetime, ShowStats);
        }

        heroSetter.Init(lifetime, () =>
        {
            var hero = HeroScrollController = (UIPlayerPrefabComponent)heroSetter.ObjectController!;
            injector.Inject(hero);
            hero.Initialize(lifetime);
            hero.InitScrollSnap(Object.Get<PageStrip>(Find.Parents)!, PageIndex);
            timers.Delay(lifetime, FirstPictureSeconds, () => ChangeStateRawObject(!windows.HasOpenWindows));
        });
    }

    protected override void OnOpen() => ChangeStateRawObject(true);
    protected override void OnUpdateView() => RebindAll();
    protected override void OnClose() => ChangeStateRawObject(false);

    void BuildSlots(UiRect room)
    {
        for (var type = SlotType.Weapon; type <= SlotType.RightPet; type++)
        {
            var (row, column) = Math.DivRem(type - SlotType.Weapon, 2);
            var slot = room.AddPart(new EquipmentSlot { SlotType = type, OpensInventory = true });
            slots.Add(slot.Place(column == 0 ? 36 : Width - 36 - SlotWidth, 70 + row * (SlotHeight + 26), SlotWidth, SlotHeight));
        }

        slots[0].Button.Tag(ElementType.HeroWeaponSlot);
        slots[1].Button.Tag(ElementType.HeroArmorSlot);
    }

    void BuildCheats(UiRect row)
    {
        (string Icon, Action Act)[] all =
        [
            ("loot/equipment", CheatAddInventoryEquipments), ("key/rare", CheatAddInventoryMaterials),
            ("currency/gold-bag", CheatAddCurrency), ("currency/experience", CheatLevelUp),
        ];
        foreach (var (icon, act) in all)
            row.AddIconButton(EButtonColor.Gray, icon, act).PreferredSize(110, 90);
    }

    void ShowStatistics()
    {
        // The player may have turned the page while the server answered.
        isStatisticsWindowOpen = IsOpened && !windows.HasOpenWindows;
        if (!isStatisticsWindowOpen)
            return;

        StatisticsActive = true;
        var member = new ClanMemberDto { Profile = profile.GetMyProfileDto() };
        uiConfig.ProfileStatisticWindow.Open(new ProfileStatisticWindowData(member, clan.Clan, () => StatisticsActive = isStatisticsWindowOpen = false));
    }

    void ShowStats()
    {
        RaisePropertyChanged(nameof(AttackText));
        RaisePropertyChanged(nameof(MaxHPText));
    }

    /// <summary>The figure is drawn only while it can be seen.</summary>
    void ChangeStateRawObject(bool isUncovered) => HeroScrollController.Live()?.CameraStateChange(isUncovered && IsOpened);
}
