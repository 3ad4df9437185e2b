using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI;

[Flags]
public enum CardMarks
{
    None = 0,
    New = 1,
    Worn = 2,
    CanUpgrade = 4,
    Chosen = 8,

    /// <summary>Muted, with a lock.</summary>
    Locked = 16,

    /// <summary>A slot without an item: the icon only hints at what fits there.</summary>
    Empty = 32,

    /// <summary>The item can be claimed: its card glows and moves gently.</summary>
    CanClaim = 64,

    /// <summary>Muted, with a tick.</summary>
    Claimed = 128,

    /// <summary>A tap tells more.</summary>
    Hint = 256,

    /// <summary>A red "!".</summary>
    Alert = 512,

    /// <summary>A light behind it: worth playing for.</summary>
    Shining = 1024,

    /// <summary>Without its colours: it can't be had any more.</summary>
    Muted = 2048,
}

/// <param name="Caption">The level of an item or the amount of a reward.</param>
public readonly record struct CardFace(Sprite? Icon, RarityKind Rarity, string Caption = "", CardMarks Marks = CardMarks.None);

/// <summary>An item or a reward in the colour of its rarity. Its marks are made when they are first shown, as most cards have none.</summary>
public sealed class ItemCard : Component, IValueView<CardFace>
{
    public const float Width = 180, Height = 208, RewardSize = 176;

    readonly Dictionary<CardMarks, SceneObject> marks = [];
    UiRect face = null!;
    Image frame = null!, icon = null!;
    Label caption = null!;
    Pulse pulse = null!;

    public void Show(CardFace value)
    {
        var isEmpty = value.Marks.HasFlag(CardMarks.Empty);
        var isMuted = (value.Marks & (CardMarks.Locked | CardMarks.Claimed | CardMarks.Muted)) != 0;
        frame.Sprite = Sprite.Of(isEmpty ? "card/empty" : $"card/{value.Rarity.Material()}");
        frame.IsMuted = isMuted;
        icon.Sprite = value.Icon;
        icon.Enabled = value.Icon != null;
        icon.IsMuted = isMuted || isEmpty;
        icon.Colour = Colour.White.Fade(isEmpty ? 0.3f : 1);
        icon.Rect.Fill(0, 0, 0, value.Caption == "" ? 0 : 34);
        icon.Rect.AnchorMin = new(0.15f, 0.12f);
        icon.Rect.AnchorMax = new(0.85f, 0.9f);
        caption.Text = value.Caption;
        pulse.Enabled = value.Marks.HasFlag(CardMarks.CanClaim);
        ShowMarks(value.Marks.HasFlag(CardMarks.New) ? value.Marks & ~CardMarks.Worn : value.Marks);
    }

    internal static ItemCard Add(UiRect parent, float width, float height, TextStyle style)
    {
        var root = parent.AddPart("Card").DefaultSize(width, height);
        var card = new ItemCard { face = root.AddPart("Face").Fill() };
        card.pulse = card.face.Object.Add(new Pulse { Amount = 0.05f, Enabled = false });
        card.frame = card.face.AddPicture("card/empty").Fill();
        card.icon = card.face.AddPart("Icon").Object.Add(new Image { KeepsAspect = true, IsHitTarget = false, Enabled = false });
        card.caption = card.face.AddText("", style).AlongBottom(8, 44, margin: 10);
        return root.Object.Add(card);
    }

    void ShowMarks(CardMarks shown)
    {
        for (var mark = CardMarks.New; mark <= CardMarks.Shining; mark = (CardMarks)((int)mark * 2))
        {
            if (marks.TryGetValue(mark, out var made))
                made.Active = shown.HasFlag(mark);
            else if (shown.HasFlag(mark) && AddMark(mark) is { } added)
                marks[mark] = added.Object;
        }
    }

    Component? AddMark(CardMarks mark) => mark switch
    {
        CardMarks.New => AddTag("green", ScriptLocalization.New),
        CardMarks.Worn => AddTag("blue", ScriptLocalization.InventoryEquipped),
        CardMarks.Alert => AddTag("red", "!"),
        CardMarks.CanUpgrade => face.AddPicture("mark/upgrade").Anchor(Alignment.BottomRight, 9, -44, 54, 54).Rect.Floats(0, 4, 1.2f),
        CardMarks.Chosen => face.AddPicture("card/chosen").Fill().Behind(),
        CardMarks.CanClaim => face.AddPicture("card/glow").Fill(-38, -38, -38, -40).Tinted(EButtonColor.Green.Light()).Behind(),
        CardMarks.Shining => face.AddPicture("card/glow").Fill(-38, -38, -38, -40).Tinted(RarityKind.Legendary.Colour()).Behind(),
        CardMarks.Locked => face.AddPicture("mark/lock").Anchor(Alignment.TopRight, 10, -12, 66, 66),
        CardMarks.Claimed => face.AddPicture("mark/done").Anchor(Alignment.Centre, 0, -14, 88, 88),
        CardMarks.Hint => face.AddPicture("mark/hint").Anchor(Alignment.TopLeft, -8, -10, 50, 50),
        _ => null,
    };

    Transform AddTag(string colour, string text) => face.AddBadge(colour, text, 0, 0).Transform.Parent!.Anchor(Alignment.TopLeft, -12, -16, 52, 52);
}

public static class ItemCards
{
    /// <summary>180 x 208 until it is placed; it looks right at any width from 130 on.</summary>
    public static ItemCard AddItemCard(this UiRect parent) => ItemCard.Add(parent, ItemCard.Width, ItemCard.Height, Theme.Mark);

    /// <summary>A square card with an amount. For a row of the game's settings take <see cref="LootItem"/>, which fills one and has the hint.</summary>
    public static ItemCard AddRewardCell(this UiRect parent) => ItemCard.Add(parent, ItemCard.RewardSize, ItemCard.RewardSize, Theme.Number);
}
