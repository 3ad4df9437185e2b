using Platform;

namespace Game.UI;

/// <summary>Skies in the colour of a feature.</summary>
public static class Accents
{
    /// <summary>The colour to which every sky darkens.</summary>
    public const string Night = "#20235A";

    /// <summary>Paints a sky from the accent down to the night, with rays round a point.</summary>
    public static void FillAccent(this Backdrop sky, EButtonColor accent, float x, float y)
    {
        var (light, deep, dark) = Tones(accent);
        sky.Fill(dark, deep, deep, dark, Night);
        sky.Rays(x, y, 1000, 16, "#FFFFFF2E");
        sky.Glow(x, y, 380, light + "C0");
    }

    public static Colour Light(this EButtonColor accent) => Colour.Parse(Tones(accent).Light);

    static (string Light, string Deep, string Dark) Tones(EButtonColor accent) => accent switch
    {
        EButtonColor.Gold => ("#FFE169", "#E8801B", "#8E3C34"),
        EButtonColor.Green => ("#D6FF9E", "#2F9E62", "#1B5A5C"),
        EButtonColor.Red => ("#FFC4BD", "#D2304C", "#741A52"),
        EButtonColor.Violet => ("#F1C4FF", "#7A42CE", "#42248C"),
        EButtonColor.Blue => ("#B5EEFF", "#2F78D6", "#20429A"),
        _ => ("#B9C4FF", "#525CBE", "#35387A"),
    };
}
