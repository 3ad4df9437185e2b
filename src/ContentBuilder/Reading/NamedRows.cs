namespace ContentBuilder.Reading;

/// <summary>A block whose settings are known beforehand: each of them must be there, and no other.</summary>
sealed class NamedRows
{
    readonly Dictionary<string, Setting> rows;

    /// <param name="skip">How many words of the first line belong to the block's heading.</param>
    public NamedRows(SourceLine head, int skip, params string[] names)
    {
        rows = Setting.Of(head, skip).ToDictionary(row => row.Name);
        foreach (var row in rows.Values.Where(row => !names.Contains(row.Name)))
            throw row.Wrong($"\"{head.Words[0]}\" has no \"{row.Name}\"; {Names.Suggestion(row.Name, names)}");
        foreach (var name in names.Except(rows.Keys))
            throw head.Wrong($"\"{head.Words[0]}\" lacks \"{name}\"; add a line with it below");
    }

    public Setting this[string name] => rows[name];
}
