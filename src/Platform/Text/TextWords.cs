using System.Text;

namespace Platform;

/// <summary>
/// A text cut into words that lines are made of. A word can change size and colour inside; then it has several pieces. All widths are those
/// of the sizes asked for, so that lines can be tried out with numbers alone.
/// </summary>
sealed class TextWords
{
    /// <summary>A tab is as wide as so many spaces.</summary>
    const int TabSpaces = 4;

    /// <summary>A part of a word in one size and colour; its glyphs run from From to To.</summary>
    public readonly record struct Piece(ShapedWord Shape, int From, int To, float Size, Colour? Colour, int FirstCharacter, float Tracking)
    {
        public float Start => From < To ? Shape.Glyphs[From].X : 0;
        public float Width => From < To ? (EndOf(To - 1) - Start) * Size + Tracking * (To - From) : 0;

        /// <summary>Where the room of a glyph ends, for a text size of 1.</summary>
        public float EndOf(int glyph) => glyph + 1 < Shape.Glyphs.Length ? Shape.Glyphs[glyph + 1].X : Shape.Width;
    }

    /// <summary>Pieces First to End after a gap. One that is forced begins a line; without pieces it is an empty line.</summary>
    public readonly record struct Word(int First, int End, float Gap, float Width, float Size, bool IsForced, int Character, bool IsRightToLeft);

    /// <summary>A line of words First to End, as high as its largest.</summary>
    public readonly record struct Row(int First, int End, float Width, float Size);

    readonly TextStyle style;
    readonly List<Piece> pieces = [];
    readonly List<Word> words = [];

    /// <summary>While reading: the space before the next word, whether that begins a line, and whether the next run goes on with the last word.</summary>
    float gap;
    bool startsLine, continuesWord;

    public TextWords(List<TextRun> runs, TextStyle style)
    {
        this.style = style;
        Read(runs);
    }

    public IReadOnlyList<Piece> Pieces => pieces;
    public IReadOnlyList<Word> All => words;

    /// <summary>The number of visible characters.</summary>
    public int Characters { get; private set; }

    void Read(List<TextRun> runs)
    {
        foreach (var run in runs)
        {
            for (var at = 0; at < run.Text.Length;)
                at = IsSpace(run.Text[at]) ? ReadSpace(run, at) : ReadWord(run, at);
            Characters += run.Text.Length;
        }
        if (startsLine || words.Count == 0)
            Begin(style.Size, Characters);
    }

    /// <summary>Reads one character of space, and gives the place behind it.</summary>
    int ReadSpace(TextRun run, int at)
    {
        var space = run.Text[at];
        if (space == '\n')
        {
            if (startsLine || words.Count == 0)
                Begin(run.Size, Characters + at);
            startsLine = true;
            gap = 0;
        }
        else if (space != '\r')
        {
            gap += (FontBook.Shape(" ", style.Weight).Width * run.Size + TrackingOf(run)) * (space == '\t' ? TabSpaces : 1);
        }
        continuesWord = false;
        return at + 1;
    }

    /// <summary>Reads up to the next place where a line may break, and gives that place.</summary>
    int ReadWord(TextRun run, int at)
    {
        var end = EndOfWord(run.Text, at);
        if (!continuesWord)
            Begin(run.Size, Characters + at);
        var shape = FontBook.Shape(run.Text[at..end], style.Weight);
        Add(new Piece(shape, 0, shape.Glyphs.Length, run.Size, run.Colour, Characters + at, TrackingOf(run)));
        continuesWord = end == run.Text.Length && !IsIdeograph(run.Text, at);
        return end;
    }

    float TrackingOf(TextRun run) => run.Size * style.Fatness * 0.6f;

    void Begin(float size, int character)
    {
        words.Add(new Word(pieces.Count, pieces.Count, gap, 0, size, IsForced: startsLine, character, IsRightToLeft: false));
        gap = 0;
        startsLine = false;
    }

    /// <summary>Adds to the last word.</summary>
    void Add(Piece piece)
    {
        var word = words[^1];
        pieces.Add(piece);
        words[^1] = word with
        {
            End = pieces.Count,
            Width = word.Width + piece.Width,
            Size = word.First == word.End ? piece.Size : Math.Max(word.Size, piece.Size),
            IsRightToLeft = word.IsRightToLeft || piece.Shape.IsRightToLeft,
        };
    }

    static bool IsSpace(char letter) => char.IsWhiteSpace(letter) && letter is not ('\u00A0' or '\u2005');

    static int EndOfWord(string text, int start)
    {
        if (IsIdeograph(text, start))
            return start + (char.IsHighSurrogate(text[start]) ? 2 : 1);

        var end = start + 1;
        while (end < text.Length && !IsSpace(text[end]) && !IsIdeograph(text, end))
            end++;
        return end;
    }

    /// <summary>Chinese and Japanese may break between any two letters.</summary>
    static bool IsIdeograph(string text, int at) =>
        text[at] is (>= '\u3040' and <= '\u30FF') or (>= '\u3400' and <= '\u9FFF') or (>= '\uF900' and <= '\uFAFF')
        || char.IsHighSurrogate(text[at]) && Rune.TryGetRuneAt(text, at, out var rune) && rune.Value is >= 0x20000 and < 0x40000;

    /// <summary>Fills lines up to a width.</summary>
    public List<Row> Break(float limit)
    {
        var rows = new List<Row>();
        var first = 0;
        var width = 0f;
        var size = 0f;
        for (var i = 0; i < words.Count; i++)
        {
            var word = words[i];
            if (i > first && (word.IsForced || width + word.Gap + word.Width > limit))
            {
                rows.Add(new Row(first, i, width, size));
                first = i;
                width = 0;
                size = 0;
            }
            width += (i > first ? word.Gap : Indent(i)) + word.Width;
            size = Math.Max(size, word.Size);
        }
        rows.Add(new Row(first, words.Count, width, size));
        return rows;
    }

    /// <summary>Spaces at the start of a line stay if they were written there; where a line was broken they are gone.</summary>
    public float Indent(int word) => word == 0 || words[word].IsForced ? words[word].Gap : 0;

    /// <summary>Breaks words inside that are wider than a line, such as a long address. True if there were any.</summary>
    public bool SplitWide(float limit)
    {
        if (!words.Exists(word => word.Width > limit))
            return false;

        var (oldWords, oldPieces) = (words.ToArray(), pieces.ToArray());
        words.Clear();
        pieces.Clear();
        foreach (var word in oldWords)
        {
            words.Add(word with { First = pieces.Count, End = pieces.Count, Width = 0 });
            foreach (var piece in oldPieces.AsSpan(word.First, word.End - word.First))
                AddSplit(piece, word, limit);
        }
        return true;
    }

    /// <summary>Adds a piece of a word; if the word is too wide, it goes on in a new one wherever the next letter would not fit.</summary>
    void AddSplit(Piece rest, in Word word, float limit)
    {
        for (var i = rest.From + 1; i < rest.To && word.Width > limit; i++)
        {
            var isNewLetter = rest.Shape.Glyphs[i].Character != rest.Shape.Glyphs[i - 1].Character;
            if (!isNewLetter || words[^1].Width + (rest with { To = i + 1 }).Width <= limit)
                continue;

            Add(rest with { To = i });
            rest = rest with { From = i };
            var character = rest.FirstCharacter + rest.Shape.Glyphs[i].Character;
            words.Add(new Word(pieces.Count, pieces.Count, 0, 0, rest.Size, IsForced: false, character, word.IsRightToLeft));
        }
        Add(rest);
    }

    /// <summary>
    /// The words of a line from left to right. Those of right-to-left scripts that follow each other are reversed; a text that begins with
    /// one runs to the left as a whole.
    /// </summary>
    public int[] VisualOrder(Row row)
    {
        var order = new int[row.End - row.First];
        for (var i = 0; i < order.Length; i++)
            order[i] = row.First + i;
        if (!words.Exists(word => word.IsRightToLeft))
            return order;

        var runsLeft = words[0].IsRightToLeft;
        for (var start = 0; start < order.Length;)
        {
            var end = start + 1;
            while (end < order.Length && words[order[end]].IsRightToLeft == words[order[start]].IsRightToLeft)
                end++;
            if (words[order[start]].IsRightToLeft != runsLeft)
                Array.Reverse(order, start, end - start);
            start = end;
        }
        if (runsLeft)
            Array.Reverse(order);
        return order;
    }
}
