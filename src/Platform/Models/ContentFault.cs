namespace Platform.Models;

/// <summary>A mistake in a content file, with the line to change.</summary>
public sealed class ContentFault(string file, int line, string fault, Exception? cause = null)
    : FormatException($"{file}, line {line}: {fault}", cause)
{
    public string File { get; } = file;
    public int Line { get; } = line;
    public string Fault { get; } = fault;
}
