using ContentBuilder.Reading;

namespace ContentBuilder;

/// <summary>When a block is read: each phase may rely on all before it, wherever their blocks stand in the files.</summary>
enum Phase
{
    /// <summary>Curves and rules from which other things are computed.</summary>
    Curves,
    Battle,
    Chapters,
    Missions,

    /// <summary>Things of which rewards hold a copy, such as avatars.</summary>
    Goods,
    Settings,
}

/// <summary>What a word at the start of a line begins.</summary>
sealed record Block(string Word, Phase Phase, Action<SourceLine> Read)
{
    /// <summary>Makes the block's names known before anything is read, so that blocks can name each other in any order.</summary>
    public Action<SourceLine>? Declare { get; init; }

    /// <summary>For a block that must be there exactly once: the file in which authors keep it.</summary>
    public string? OnceIn { get; init; }
}
