using ContentBuilder.Reading;

namespace ContentBuilder.Graphs;

/// <summary>A way out of a node that leads nowhere yet.</summary>
/// <param name="Words">What the author wrote there, for messages.</param>
sealed record Exit(GraphNode Node, string Slot, string Words);

/// <summary>
/// Joins the steps of a graph while it is read from top to bottom. The ways that are open lead to the next node;
/// a jump to a mark further down waits there until its step has been read.
/// </summary>
sealed class Flow(Behaviour behaviour)
{
    const string WayIn = "Prev";

    readonly Dictionary<string, Mark> marks = [];
    readonly List<Mark> marksHere = [];

    public List<Exit> Open { get; set; } = [];

    public ICollection<string> Marks => marks.Keys;

    public void Declare(string mark, Place place) => marks.Add(mark, new Mark(mark, place));

    /// <summary>The next step is where the mark leads.</summary>
    public void Put(string name)
    {
        var mark = marks[name];
        if (mark.Target != null)
            throw new ContentException(mark.Place, $"the steps with the mark \"{name}\" are used twice; take the mark out of them");
        marksHere.Add(mark);
    }

    /// <summary>Makes a node and leads all that is open, and the marks that stand here, into it.</summary>
    public GraphNode Arrive(Type type, Place place, string words)
    {
        if (Open.Count == 0 && marksHere.Count == 0)
            throw new ContentException(place, $"nothing leads to \"{words}\"; give the place a mark, or take the step out");

        var node = behaviour.Add(type, place);
        foreach (var mark in marksHere)
        {
            mark.Target = node;
            Open.AddRange(mark.Waiting);
        }
        marksHere.Clear();
        Join(node, WayIn);
        return node;
    }

    public void Join(GraphNode node, string input)
    {
        if (marksHere is [var mark, ..])
            throw NoStepAfter(mark);

        foreach (var exit in Open)
            behaviour.Connect(exit.Node, exit.Slot, node, input);
        Open = [];
    }

    public void GoTo(string name)
    {
        if (marksHere is [var here, ..])
            throw NoStepAfter(here);

        var mark = marks[name];
        if (mark.Target != null)
            Join(mark.Target, WayIn);
        else
            mark.Waiting.AddRange(Open);
        Open = [];
    }

    /// <summary>At the end of a graph nothing may be left open.</summary>
    public void Close()
    {
        if (Open is [var exit, ..])
            throw new ContentException(exit.Node.Place, $"the graph ends after \"{exit.Words}\" and its owner stands still for good; go back to a mark");
        if (marks.Values.FirstOrDefault(mark => mark.Target == null) is { } mark)
            throw NoStepAfter(mark);
    }

    static ContentException NoStepAfter(Mark mark) => new(mark.Place, $"no step follows the mark \"{mark.Name}\"; put the mark where its steps are");

    sealed record Mark(string Name, Place Place)
    {
        public GraphNode? Target { get; set; }
        public List<Exit> Waiting { get; } = [];
    }
}
