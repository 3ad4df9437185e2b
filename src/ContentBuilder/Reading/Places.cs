namespace ContentBuilder.Reading;

/// <summary>Where each record and each of its members was written, so that a check of the finished data can name the line to change.</summary>
public sealed class Places
{
    const string Whole = "";

    readonly Dictionary<object, Dictionary<string, Place>> places = new(ReferenceEqualityComparer.Instance);

    /// <summary>Notes where a record begins, and hands it back.</summary>
    public T Note<T>(T record, Place place) where T : class
    {
        Note(record, Whole, place);
        return record;
    }

    public void Note(object record, string member, Place place)
    {
        if (!places.TryGetValue(record, out var members))
            places[record] = members = new() { [Whole] = place };
        members[member] = place;
    }

    public bool IsWritten(object record, string member) => places.TryGetValue(record, out var members) && members.ContainsKey(member);

    /// <summary>The member's line, or the record's when the member was left out.</summary>
    public Place Of(object record, string member = Whole) => places[record].GetValueOrDefault(member, places[record][Whole]);
}
