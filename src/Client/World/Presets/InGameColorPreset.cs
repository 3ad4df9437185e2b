using Platform;

namespace Game.Presets;

public enum InGameColorKind { CommonRarity, EpicRarity, LegendaryRarity, MaterialRarity, MythicRarity, RareRarity, UncommonRarity }

/// <summary>The colours of the rarities.</summary>
public sealed class InGameColorPreset
{
    public InGameColorItem[] Items { get; init; } = [];

    public static InGameColorPreset Standard() => new()
    {
        Items =
        [
            new(InGameColorKind.CommonRarity, Colour.Parse("#AEBBD6")),
            new(InGameColorKind.UncommonRarity, Colour.Parse("#57CF46")),
            new(InGameColorKind.RareRarity, Colour.Parse("#38A4F5")),
            new(InGameColorKind.EpicRarity, Colour.Parse("#B15BF0")),
            new(InGameColorKind.LegendaryRarity, Colour.Parse("#FFB52E")),
            new(InGameColorKind.MythicRarity, Colour.Parse("#FF4D5C")),
            new(InGameColorKind.MaterialRarity, Theme.Cream),
        ],
    };

    public bool TryGetObject(InGameColorKind kind, out Colour colour)
    {
        var item = Array.FindLast(Items, item => item.ColorKind == kind);
        colour = item?.ItemColor ?? default;
        return item != null;
    }

    public sealed record InGameColorItem(InGameColorKind ColorKind, Colour ItemColor);
}
