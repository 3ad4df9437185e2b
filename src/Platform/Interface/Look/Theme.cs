namespace Platform;

/// <summary>The text styles of the game, and the few colours that are used outside of sprites.</summary>
public static class Theme
{
    public static readonly Colour Ink = Colour.Parse("#1C1338");
    public static readonly Colour White = Colour.White;
    public static readonly Colour Cream = Colour.Parse("#FFF1C9");
    public static readonly Colour Mist = Colour.Parse("#D5D9FF");
    static readonly Colour slate = Colour.Parse("#565A7E");
    static readonly Colour cocoa = Colour.Parse("#4B3656");
    static readonly Colour mocha = Colour.Parse("#80636F");

    // On coloured grounds: white, outlined. Giant is for the one word that matters, Title for windows, Heading for buttons and names.
    public static readonly TextStyle Giant = new(FontWeight.Bold, 84, White, Cream, 7, Ink);
    public static readonly TextStyle Title = new(FontWeight.Bold, 62, White, Cream, 6, Ink);
    public static readonly TextStyle Heading = new(FontWeight.Bold, 44, White, Cream, 5, Ink);
    public static readonly TextStyle Number = new(FontWeight.Bold, 36, White, White, 4.5f, Ink);
    public static readonly TextStyle Label = new(FontWeight.Bold, 31, White, White, 4, Ink);
    public static readonly TextStyle Mark = new(FontWeight.Bold, 27, White, White, 3, Ink);

    // Running text, without an outline: light on panels, dark on paper. What players write is a label with Literal set.
    public static readonly TextStyle Note = new(FontWeight.SemiBold, 30, Mist);
    public static readonly TextStyle Small = new(FontWeight.Bold, 24, Mist);
    public static readonly TextStyle Paper = new(FontWeight.SemiBold, 34, cocoa);
    public static readonly TextStyle PaperSmall = new(FontWeight.SemiBold, 26, mocha);

    // Numbers that float over a battle.
    public static readonly TextStyle Damage = new(FontWeight.Bold, 54, White, Colour.Parse("#FFE9A0"), 5.5f, Ink);
    public static readonly TextStyle Critical =
        new(FontWeight.Bold, 80, Colour.Parse("#FFF07A"), Colour.Parse("#FF7A1F"), 7, Colour.Parse("#5A0F22"));
    public static readonly TextStyle Healing =
        new(FontWeight.Bold, 50, Colour.Parse("#EEFFB0"), Colour.Parse("#6BE046"), 5.5f, Colour.Parse("#0C3A22"));

    /// <summary>The style as it looks on something that can't be used now.</summary>
    public static TextStyle Disabled(TextStyle style) => style with { Top = Mist, Bottom = Mist, OutlineColour = slate };
}
