namespace Platform.Tests;

public class SpriteBookTests
{
    [Fact]
    public void Every_sprite_of_the_program_can_be_built()
    {
        foreach (var name in SpriteBook.Standard.Names)
            Assert.NotEqual(0, SpriteBook.Standard[name].Width);
    }

    [Theory]
    [InlineData("material gold #FFF", "sprite a", "'a' has no layers", 2)]
    [InlineData("sprite a", "  gold | box 1 2", "there is no material 'gold'", 2)]
    [InlineData("material gold #FFF", "sprite a\n  gold | box 1 2", "a word or number is missing", 3)]
    [InlineData("material gold #XY", "", "'#XY' is no colour", 1)]
    [InlineData("material gold #FFF", "sprite a\n  gold trun=45 | box 1 2 3 4 5", "there is no option 'trun' here", 3)]
    [InlineData("sprite a", "  use b", "there is no sprite 'b'", 2)]
    [InlineData("sprite a", "  use a", "the sprite 'a' uses itself", 2)]
    public void Faults_name_file_and_line(string first, string second, string fault, int line)
    {
        var book = new SpriteBook();
        var error = Assert.ThrowsAny<FormatException>(() =>
        {
            book.Read("icons.txt", $"{first}\n{second}");
            _ = book["a"];
        });
        Assert.Equal($"icons.txt, line {line}: {fault}", error.Message);
    }
}
