using System.Collections;
using ContentBuilder.Reading;

namespace ContentBuilder.Battle;

/// <summary>
/// Rows of one kind of record: the first line below names the members, each further line is a row. "-" leaves a member as it is,
/// a list is joined by "+", and the column "name" gives the row the name by which other content refers to it.
/// </summary>
static class TableBlock
{
    public static void Declare(SourceLine head, Names names, string kind)
    {
        var (columns, rows) = Parts(head);
        var (id, name) = (Array.IndexOf(columns, "Id"), Array.IndexOf(columns, "name"));
        if (name < 0) return;
        foreach (var row in rows) names.Add(kind, Cells(row, columns)[name], Values.Whole(row.Words[id], row.Place), row.Place);
    }

    public static List<T> Read<T>(SourceLine head, RecordReader records) where T : class =>
        [.. Read(head, records, typeof(T)).Cast<T>()];

    public static IEnumerable Read(SourceLine head, RecordReader records, Type type)
    {
        var (columns, rows) = Parts(head);
        foreach (var row in rows)
        {
            var cells = Cells(row, columns);
            var record = Activator.CreateInstance(type)!;
            for (var i = 0; i < columns.Length; i++)
            {
                if (columns[i] == "name" || cells[i] == "-") continue;
                var member = RecordReader.TypeOf(RecordReader.Member(type, columns[i], head.Below[0].Place));
                var isList = member != typeof(string) && member.GetInterface(nameof(IList)) != null;
                records.Set(record, columns[i], isList ? cells[i].Split('+') : [cells[i]], row.Place);
            }
            yield return record;
        }
    }

    static (string[] Columns, IEnumerable<SourceLine> Rows) Parts(SourceLine head)
    {
        if (head.Below.Count < 2) throw head.Wrong("a table needs a line with its columns and at least one row below it");
        return (head.Below[0].Words, head.Below.Skip(1));
    }

    static string[] Cells(SourceLine row, string[] columns) => row.Words.Length == columns.Length
        ? row.Words
        : throw row.Wrong($"{row.Words.Length} values for {columns.Length} columns; \"-\" leaves one out, quotes hold a text with blanks together");
}
