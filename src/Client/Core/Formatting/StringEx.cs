using System.Text.RegularExpressions;
using Game.Presets;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.Utils.ExtensionMethods;

public static partial class StringEx
{
    /// <summary>The text without its formatting tags.</summary>
    public static string ToNonRichString(this string text) => Tag().Replace(text, "");

    /// <summary>"EquipmentWeapon" becomes "equipment_weapon".</summary>
    public static string ToUnderscore(this string? text) =>
        text == null ? "" : CapitalInside().Replace(text, match => "_" + match.Value).Replace('-', '_').ToLowerInvariant();

    /// <summary>Reads "#RRGGBB" and the other forms of <see cref="Colour.Parse"/>; anything else is transparent black.</summary>
    public static Colour HexToColor(this string text) => Colour.TryParse(text, out var colour) ? colour : default;

    public static string GetColoredText(this string text, Colour colour) => $"<color={colour.ToRGBHex()}>{text}</color>";

    public static string GetRarityColoredText(this string text, RarityKind rarity, RarityColorPreset? preset = null)
    {
        preset ??= Resources.BuiltIn.Load<RarityColorPreset>("Presets/RarityColorPreset");
        return text.GetColoredText(preset?.GetRarityColor(rarity) ?? Colour.White);
    }

    /// <summary>The member of exactly that name; numbers and lists, which the runtime would read too, are refused.</summary>
    public static T ToEnum<T>(this string text) where T : struct, Enum =>
        Enum.IsDefined(typeof(T), text) ? Enum.Parse<T>(text) : throw new ArgumentException($"Requested value '{text}' was not found.");

    [GeneratedRegex("<.*?>")]
    private static partial Regex Tag();

    [GeneratedRegex("(?<=[a-z0-9])[A-Z]")]
    private static partial Regex CapitalInside();
}
