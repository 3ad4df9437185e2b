using Game;

namespace Client.Tests.App;

public class InspectionTests
{
    sealed class Chest
    {
        public int Gold = 3;

        public Dictionary<string, int[]> Slots { get; } = new() { ["a"] = [1] };
        public string? Owner { get; set; }
    }

    [Fact]
    public void An_object_is_written_as_text_and_as_JSON()
    {
        Assert.Equal("""{"Gold":3,"Slots":{{"a":[1]}},"Owner":null}""", ObjectUtils.Inspect(new Chest(), asJson: true));
        Assert.Equal(
            "Chest |   #Gold: Int32 3|   #Slots: Dictionary`2 |      #a: Int32[] |         #0: Int32 1|||   #Owner: null|",
            ObjectUtils.Inspect(new Chest()).ReplaceLineEndings("|"));
    }

    [Theory]
    [InlineData(0, "MAX_INSPECT_INDENT:0, value:System.Int32[]")]
    [InlineData(3, "[7,8,MAX_INSPECT_INDENT:3, value:9]")]
    public void The_depth_grows_with_the_position(int maxDepth, string text) =>
        Assert.Equal(text, ObjectUtils.Inspect(new[] { 7, 8, 9 }, asJson: true, maxDepth: maxDepth));

    [Fact]
    public void Checks_refuse_what_is_almost_right()
    {
        Assert.Throws<ArgumentException>(() => Assert2.HasText("   "));
        Assert.Throws<ArgumentException>(() => Assert2.IsSubclassOf(typeof(Chest), typeof(Chest)));
        Assert.Throws<ArgumentNullException>(() => Assert2.IsInstanceOf(null!, typeof(Chest)));
        Assert.Throws<InvalidCastException>(() => new PersistenceConverter().Deserialize<int>(7));
    }
}
