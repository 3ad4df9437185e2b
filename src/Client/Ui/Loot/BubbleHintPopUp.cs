/*
 * Shows a short hint beside a tapped button, either a plain text or the description of a random
 * piece of equipment with icons of what it may be. Build makes the bubble, its arrow and the icon
 * cells once; OnOpen fills in the text and icons, then places the bubble, then starts the
 * animation and the timer. That order matters, because PointAt measures a bubble whose height
 * comes from its contents. Update closes the hint at a new touch.
 */
using System.Numerics;
using Game.Extensions;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions;
using Platform;
using Settings.Game.Entity;
using Settings.Game.Enums;

namespace Game.UI.Views;

public sealed class BubbleHintPopUpData : UIData
{
    public string? BubbleText;

    /// <summary>Shows the text alone, and nothing about a reward.</summary>
    public bool IsEmpty;

    /// <summary>The bubble stands above the button; otherwise it hangs below.</summary>
    public bool DefaultArrowPosition = true;

    public required UiRect clickedButtonRect;
    /// <summary>
    /// Without it the hint shows BubbleText, and without that an empty text.
    /// </summary>
    public LootDescriptor? lootDescriptor;
}

/// <summary>A few words beside what was tapped. It takes no touches, and goes with the next one or after five seconds.</summary>
public sealed class BubbleHintPopUp : UIView<BubbleHintPopUpData>, IUpdate
{
    const float Width = 600, ShownSeconds = 5, Overhang = 20, Gap = 34, ScreenMargin = 16;
    /// <summary>
    /// Build makes this many cells in advance, and ShowLoot fills them with the kinds 1 to 4.
    /// </summary>
    const int KindsOfEquipment = 4;

    [Inject] readonly IconProvider iconProvider = null!;
    [Inject] readonly TimerController timerController = null!;

    readonly List<EquipmentHintItem> items = [];
    UiRect bubble = null!, arrow = null!;

    public string Description { get; private set => Change(ref field, value); } = "";
    public bool ShowEquipmentIcons { get; private set => Change(ref field, value); }
    public RarityKind EquipmentRarity { get; private set; }

    public static string GetEquipmentText(LootItemType type) => type switch
    {
        LootItemType.EquipmentWeapon => ScriptLocalization.infoPopup_randomWeapon_Text,
        LootItemType.EquipmentArmor => ScriptLocalization.infoPopup_randomArmor_Text,
        LootItemType.EquipmentTotem => ScriptLocalization.infoPopup_randomTotem_Text,
        LootItemType.EquipmentPet => ScriptLocalization.infoPopup_randomPet_Text,
        _ => ScriptLocalization.infoPopup_randomEquipment_Text,
    };

    public static string GetRarityText(RarityKind rarity) => rarity.LocalizedName();

    public void SetHintText(string text) => Description = text;

    /// <summary>
    /// The localized text of the type has a placeholder, which takes the name of the rarity in its
    /// colour.
    /// </summary>
    public void SetHintText(LootItemType type, RarityKind rarity) =>
        Description = string.Format(GetEquipmentText(type), GetRarityText(rarity).GetRarityColoredText(rarity));

    public void Update()
    {
        if (HasContent && ToolTipItem.IsNewTouch)
            CloseSelf();
    }

    protected override void Build(UiRect root)
    {
        // The height of 0 is a start value; the SizeFitter below sets it from the contents.
        bubble = root.AddPicture("panel/toast").Named("Bubble").Anchor(Alignment.Centre, 0, 0, Width, 0).Rect;
        bubble.Object.Add(new VerticalGroup { Padding = new Margins(36, 30, 36, 36), Spacing = 20 });
        bubble.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        // Kept out of the vertical group, which would otherwise stack it with the text; PointAt
        // places it.
        arrow = bubble.AddPicture("bubble/tail").Anchor(Alignment.Centre, 0, 0, 64, 44).IgnoreLayout().Rect;
        bubble.AddText(() => Description, Theme.Note with { Size = 34 }, wraps: true);
        var kinds = bubble.AddRow(14, Alignment.Centre).ShowIf(() => ShowEquipmentIcons);
        for (var i = 0; i < KindsOfEquipment; i++)
            items.Add(kinds.AddPart<EquipmentHintItem>());
    }

    protected override void OnOpen()
    {
        if (Data is { IsEmpty: false, lootDescriptor: { } loot })
            ShowLoot(loot);
        else
            SetHintText(Data?.BubbleText ?? "");

        // If the button is no longer live, the bubble stays in the centre where Build anchored it.
        if (Data?.clickedButtonRect.Live() is { } button)
            PointAt(button, Data.DefaultArrowPosition);
        bubble.PopUp();
        timerController.Delay(Lifetime, ShownSeconds, CloseSelf);
    }

    void ShowLoot(LootDescriptor loot)
    {
        EquipmentRarity = loot.Rarity.ToRarityKind();
        SetHintText(loot.Type, EquipmentRarity);
        ShowEquipmentIcons = loot.IsSpecializedEquipment();
        foreach (var (index, item) in items.Index())
            item.Init(loot, index, iconProvider);
    }

    /// <summary>The bubble begins at the button's outer edge and reaches towards the middle; near the top it hangs below.</summary>
    void PointAt(UiRect button, bool isAbove)
    {
        // Brings the layout up to date with the text and icons just set, as bubble.Size.Y is used
        // below.
        Canvas.UpdateAll();
        var screen = (UiRect)Transform;
        var middle = screen.FromScreen(Vector2.Transform(button.Local.Centre, button.ToScreen));
        var half = button.Size / 2;
        // Coordinates count from the middle of the screen. On a height of 1920 the limit is 960: a
        // button at 600 with half height 60 and a bubble of 200 reach 600 + 60 + 34 + 200 = 894
        // and fit; at 700 they reach 994, so the bubble hangs below.
        isAbove &= middle.Y + half.Y + Gap + bubble.Size.Y < screen.Size.Y / 2;

        var room = (screen.Size.X - Width) / 2 - ScreenMargin;
        // For a screen 1080 wide, room is 224. A button at -400 with half width 60 gives -400 +
        // (300 - 60 - 20) = -180, so the bubble starts at -480, 20 beyond the button's edge at
        // -460. Rounding makes a button in the middle give sign 0, which centres the bubble on it.
        var x = Math.Clamp(middle.X - MathF.Sign(MathF.Round(middle.X)) * (Width / 2 - half.X - Overhang), -room, room);
        var side = isAbove ? 1 : -1;
        bubble.Anchored = new(x, middle.Y + side * (half.Y + Gap + bubble.Size.Y / 2));
        // Relative to the bubble's centre, on the side facing the button, and kept 80 from the
        // bubble's ends, which is ±220. In the example above it lands at -400 + 180 = -220.
        arrow.Anchored = new(Math.Clamp(middle.X - x, 80 - Width / 2, Width / 2 - 80), -side * (bubble.Size.Y / 2 + 14));
        arrow.LocalEuler = new(0, 0, isAbove ? 0 : 180);
    }
}

/// <summary>One of the kinds that a surprise item may turn out to be.</summary>
public sealed class EquipmentHintItem : APropertyBindableBehaviour
{
    Sprite? icon;

    public RarityKind EquipmentRarity { get; private set; }
    public EquipmentType EquipmentType { get; private set; }

    public void Init(LootDescriptor loot, int index, IconProvider iconProvider)
    {
        EquipmentRarity = loot.Rarity.ToRarityKind();
        EquipmentType = loot.GetEquipmentType();
        // The cells count from 0 but the kinds from 1, as kind 0 is the one that
        // GetUndefinedEquipmentIcon shows.
        icon = iconProvider.GetIconSpriteBySpecialType(loot.Type, index + 1);
        // Comes last: the binding in Build reads icon, a plain field, and has to be evaluated
        // again after it is set.
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root) => root.DefaultSize(120, 120).AddRewardCell().Fill().Bind(() => new CardFace(icon, EquipmentRarity));
}
