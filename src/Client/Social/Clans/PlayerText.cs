namespace Game.Social;

/// <summary>What players write.</summary>
static class PlayerText
{
    /// <summary>The text as the server takes it: blanks and line breaks go at the ends, line breaks become blanks inside, and NUL goes everywhere.</summary>
    public static string OnOneLine(string text) => text.Trim().Replace('\n', ' ').Replace('\r', ' ').Replace("\0", "");

    /// <summary>For a name inside a label that reads tags: an empty pair of tags behind each "&lt;" keeps it from beginning a tag.</summary>
    public static string WithoutTags(string text) => text.Replace("<", "<<size=1></size>");
}
