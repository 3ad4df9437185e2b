using ContentBuilder.Reading;

namespace ContentBuilder;

/// <summary>
/// What a word at the start of a line begins. All blocks of all files are declared before the first is read,
/// so that they can name each other in any order.
/// </summary>
sealed record Block(string Word, Action<SourceLine> Read, Action<SourceLine>? Declare = null);
