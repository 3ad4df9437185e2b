namespace ContentBuilder.Reading;

/// <summary>
/// Rows of one kind of record: the first line below names the members, each further line is a row. "-" leaves a member as it is,
/// a list is joined by "+", and the column "name" gives the row the name by which other content refers to it.
/// </summary>
sealed class Table
{
    const string NameColumn = "name";

    readonly SourceLine header;
    readonly List<SourceLine> rows;

    public Table(SourceLine head)
    {
        if (head.Below.Count < 2)
            throw head.Wrong("a table without rows; indent a line with the columns below it, then the rows, all equally far");

        header = head.Below[0];
        rows = head.Below[1..];
        foreach (var row in head.Below)
        {
            row.ExpectNothingBelow();
            if (row.Words.Length != Columns.Length)
                throw row.Wrong($"{row.Words.Length} values for {Columns.Length} columns; \"-\" leaves one out, quotes hold a text with blanks together");
        }
    }

    string[] Columns => header.Words;

    public void Declare(Names names, string kind)
    {
        var (id, name) = (Array.IndexOf(Columns, "Id"), Array.IndexOf(Columns, NameColumn));
        if (id < 0 || name < 0)
            throw header.Wrong($"other content names these rows; give the table the columns \"Id\" and \"{NameColumn}\"");

        foreach (var row in rows)
            names.Add(kind, row.Words[name], Values.Whole(row.Words[id], row.Place), row.Place);
    }

    public T[] Read<T>(RecordReader records) => [.. Read(records, typeof(T)).Cast<T>()];

    public IEnumerable<object> Read(RecordReader records, Type type)
    {
        var columns = Columns.Index()
            .Where(column => column.Item != NameColumn)
            .Select(column => (column.Index, Name: column.Item, IsList: RecordReader.HoldsList(type, column.Item, header.Place)))
            .ToList();
        foreach (var row in rows)
        {
            var record = records.Create(type, row.Place);
            foreach (var (index, name, isList) in columns)
                if (row.Words[index] is not "-" and var cell)
                    records.Set(record, name, isList ? cell.Split('+') : [cell], row.Place);
            yield return record;
        }
    }
}
