/*
 * Builds the hero page from fixed data on a canvas 1080 wide: worn items in two columns beside the
 * hero, then tabs and an inventory grid. Both lists go through AddItem, which fills an ItemCard
 * from an Item. Positions are worked out from the index in the list, so reordering an array moves
 * its cards.
 */
using Platform;

namespace Visual.Scenes;

/// <summary>The hero page: the hero with six worn items, and the inventory below.</summary>
sealed class HeroScreen : InterfaceScene
{
    const float SlotWidth = 172;
    /// <summary>
    /// Gives 872, which leaves the same margin of 36 on the right as the left column has.
    /// </summary>
    const float RightSlotX = 1080 - 36 - SlotWidth;
    const int Columns = 5;

    /// <summary>What an item card shows.</summary>
    readonly record struct Item(
        string Icon, string Rarity, int Level, bool IsNew = false, bool IsWorn = false, bool CanUpgrade = false, bool IsChosen = false);

    /// <summary>
    /// The first three fill the left column from the top, the other two the right one; its third
    /// place is kept for the empty pet slot.
    /// </summary>
    static readonly Item[] worn =
    [
        new("item/weapon/bow", "epic", 24, CanUpgrade: true), new("item/totem/owl", "rare", 12), new("item/pet/fire", "legendary", 18),
        new("item/armor/flee", "rare", 20, CanUpgrade: true), new("item/totem/dragon", "mythic", 30),
    ];

    static readonly Item[] inventory =
    [
        new("item/weapon/axe", "legendary", 1, IsNew: true),
        new("item/weapon/bow", "epic", 24, IsWorn: true, CanUpgrade: true),
        new("item/armor/magic", "epic", 11),
        new("item/weapon/boomerang", "rare", 8, CanUpgrade: true, IsChosen: true),
        new("item/totem/lynx", "rare", 5),
        new("item/armor/heavy", "uncommon", 14),
        new("item/pet/energy", "uncommon", 7, IsNew: true),
        new("item/weapon/knife", "uncommon", 3),
        new("item/totem/bull", "common", 6),
        new("item/armor/light", "common", 2),
        new("item/pet/earth", "common", 4),
        new("item/scroll/ruby", "mythic", 1),
        new("item/scroll/sapphire", "epic", 1),
        new("item/scroll/emerald", "rare", 1),
        new("item/scroll/amethyst", "legendary", 1),
    ];

    static readonly string[] tabs = ["menu/hero", "item/weapon/bow", "item/armor/heavy", "item/totem/owl", "item/pet/fire"];

    protected override void Build(UiRect screen)
    {
        screen.AddPart("Backdrop").Fill().Object.Add(new PaintedImage { Paint = PaintStage });
        screen.AddPicture("hero/archer").Place(358, 282, 380, 494);
        screen.AddText("Fern", Theme.Title).Place(290, 172, 500, 80);
        for (var i = 0; i < worn.Length; i++)
            AddItem(screen, worn[i], i < 3 ? 36 : RightSlotX, 184 + i % 3 * 224, SlotWidth);
        // 632 is 184 + 2 x 224, the third row of the loop above.
        ItemCard.AddEmpty(screen, "item/pet/water", RightSlotX, 632, SlotWidth);
        screen.AddNumberPill("talent/strength", "1 284", 296, 826, 224);
        screen.AddNumberPill("ability/max-health", "3 560", 584, 826, 224);

        screen.AddPanel("panel/window").Place(12, 1000, 1056, 800);
        var group = screen.AddPart("Tabs").Object.Add<ToggleGroup>();
        for (var i = 0; i < tabs.Length; i++)
        {
            var tab = screen.AddTab(group).Place(46 + i * 128, 920, 120, 96);
            ((UiRect)tab.Transform).AddIcon(tabs[i], 60, 50, 78);
            // Just the first tab starts switched on.
            tab.On = i == 0;
        }
        screen.AddButton("violet", "Fuse", icon: "talent/enhance").Place(770, 900, 264, 108);
        var well = screen.AddPanel("panel/well").Place(36, 1024, 1008, 760).Rect;
        // The cards count from the corner of the well. The fifth column ends at 24 + 4 x 195 + 180
        // = 984 of 1008, and fifteen items make three rows that end near 679 of 760.
        for (var i = 0; i < inventory.Length; i++)
            AddItem(well, inventory[i], 24 + i % Columns * 195, 26 + i / Columns * 222, 180);
        LobbyScreen.AddBars(screen, 1);
    }

    /// <summary>
    /// A new card comes with a bow, no level text and its marks off, so icon, level and marks are
    /// all set here.
    /// </summary>
    static void AddItem(UiRect parent, Item item, float x, float y, float width)
    {
        var card = ItemCard.Add(parent, item.Rarity, x, y, width);
        card.Icon.Sprite = Sprite.Of(item.Icon);
        card.Level.Text = $"Lv. {item.Level}";
        // Show takes its flags in another order than Item declares them. All are bool, so a swap
        // would compile unnoticed. An item both new and worn shows only the New badge.
        card.Show(item.IsChosen, item.CanUpgrade, item.IsNew, item.IsWorn);
    }

    static void PaintStage(Backdrop backdrop)
    {
        backdrop.Fill("#2C2F78", "#5A4FC0", "#35388A", "#262960", "#202250");
        backdrop.Rays(540, 520, 800, 14, "#FFFFFF26");
        backdrop.Glow(540, 520, 460, "#B9A4FFB0");
        backdrop.Place(new Prop("hero/stage", 540, 880, 540));
    }
}
