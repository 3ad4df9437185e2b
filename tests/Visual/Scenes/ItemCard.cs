using Platform;

namespace Visual.Scenes;

/// <summary>
/// The card that shows an item everywhere: a frame in the colour of its rarity, picture, level and marks.
/// </summary>
sealed record ItemCard(Image Frame, Image Chosen, Image Icon, Label Level, Image Upgrade, Label New, Label Worn)
{
    /// <summary>The height of a card of width 1.</summary>
    public const float Proportion = 1.16f;

    /// <param name="rarity">common, uncommon, rare, epic, legendary or mythic</param>
    public static ItemCard Add(UiRect parent, string rarity, float x, float y, float width)
    {
        var height = width * Proportion;
        var root = parent.AddPart("Item").Place(x, y, width, height);
        var card = new ItemCard(
            Chosen: root.AddPicture("card/chosen").Fill(),
            Frame: root.AddPanel($"card/{rarity}").Fill(),
            Icon: root.AddIcon("item/weapon/bow", width / 2, height * 0.41f, width * 0.72f),
            Level: root.AddText("", Theme.Mark).Place(0, height - 52, width, 44),
            Upgrade: root.AddIcon("mark/upgrade", width - 18, height - 70, 54),
            New: root.AddBadge("green", "New", 38, 10),
            Worn: root.AddBadge("blue", "Worn", 46, 10));
        card.Show(isChosen: false, canUpgrade: false, isNew: false, isWorn: false);
        return card;
    }

    /// <summary>A slot without an item, with a faint picture of what fits there.</summary>
    public static UiRect AddEmpty(UiRect parent, string icon, float x, float y, float width)
    {
        var height = width * Proportion;
        var slot = parent.AddPanel("card/empty").Place(x, y, width, height).Rect;
        var hint = slot.AddIcon(icon, width / 2, height / 2, width * 0.66f);
        (hint.IsMuted, hint.Colour) = (true, Colour.White.Fade(0.3f));
        return slot;
    }

    public void Show(bool isChosen, bool canUpgrade, bool isNew, bool isWorn)
    {
        Chosen.Object.Active = isChosen;
        Upgrade.Object.Active = canUpgrade;
        New.Rect.Parent!.Object.Active = isNew;
        Worn.Rect.Parent!.Object.Active = isWorn && !isNew;
    }
}
