using System.Numerics;

namespace Platform.Tests;

public class TextLayoutTests
{
    static readonly TextStyle style = new(FontWeight.SemiBold, 30, Colour.White);

    [Fact]
    public void A_text_fits_the_box_that_was_measured_for_it()
    {
        const string text = "Fires <color=gold>one more</color> arrow with every shot";
        var wanted = TextLayout.Create(text, style, new Vector2(10_000, 0)).Preferred;
        Assert.Single(TextLayout.Create(text, style, wanted, options: TextOptions.Wraps).Lines);
        Assert.Equal(2, TextLayout.Create(text, style, wanted with { X = wanted.X - 2 }, options: TextOptions.Wraps).Lines.Length);
    }

    [Fact]
    public void Tags_colour_and_resize_text_unless_it_is_literal()
    {
        const string text = "a<color=#FF0000>b<size=60>c</size></color><b>";
        var layout = TextLayout.Create(text, style, Vector2.Zero);
        Assert.Equal("abc<b>".Length, layout.Visible);
        Assert.Equal([null, Colour.Parse("#FF0000"), Colour.Parse("red")], layout.Glyphs.Take(3).Select(glyph => glyph.Colour));
        Assert.Equal([30, 30, 60, 30], layout.Glyphs.Take(4).Select(glyph => glyph.Size));
        Assert.Equal(text.Length, TextLayout.Create(text, style, Vector2.Zero, options: TextOptions.Literal).Visible);
    }

    [Theory]
    [InlineData("")]
    [InlineData("\n")]
    [InlineData(" a \n\n b ")]
    [InlineData("👍🏽 \U000F1234 שלום 日本語、 e\u0301")]
    [InlineData("averyverylongwordthatfitsonnolineatall,notevenhalf")]
    public void Every_character_has_a_place(string text)
    {
        var layout = TextLayout.Create(text, style, new Vector2(200, 100), Alignment.Centre, TextOptions.Wraps);
        Assert.Equal(text.Length, layout.Characters.Length);
        // Glyph 0 of a font is its empty box.
        Assert.DoesNotContain(layout.Glyphs, glyph => glyph.Id == 0);
        Assert.All(layout.Lines, line => Assert.InRange(line.Width, 0, 201));
        Assert.All(layout.Characters, character => Assert.InRange(character.X, -1, 201));
    }
}
