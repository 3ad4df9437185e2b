namespace Kalvo.Engine.Descriptions.Graphs;

/// <summary>The stored form of a behaviour graph.</summary>
[Serializable]
public sealed class GraphDescription : IDescription
{
    public NodeDescription[]? Nodes;
    public ConnectionDescription[]? Connections;

    public GraphDescription Clone() => new()
    {
        Nodes = Nodes?.Select(node => node.Clone()).ToArray(),
        Connections = Connections?.Select(connection => connection.Clone()).ToArray(),
    };
}

[Serializable]
public sealed class NodeDescription
{
    public string Guid = null!;

    /// <summary>Full name of the node's type.</summary>
    public string SerializedType = null!;
    public int X;
    public int Y;
    public bool ExecuteImmediately;
    public SlotDescription[]? Inputs;
    public SlotDescription[]? Outputs;
    public FieldDescription[] Fields = null!;

    public NodeDescription Clone()
    {
        var copy = (NodeDescription)MemberwiseClone();
        copy.Inputs = Inputs!.Select(slot => slot.Clone()).ToArray();
        copy.Outputs = Outputs!.Select(slot => slot.Clone()).ToArray();
        copy.Fields = Fields.Select(field => field.Clone()).ToArray();
        return copy;
    }
}

/// <summary>What the editor keeps of a slot; running a graph does not need it.</summary>
[Serializable]
public sealed class SlotDescription
{
    public int Index;
    public string? DefaultValue;

    public SlotDescription Clone() => (SlotDescription)MemberwiseClone();
}

[Serializable]
public sealed class FieldDescription
{
    public int Index;
    public string? Value;

    public FieldDescription Clone() => (FieldDescription)MemberwiseClone();
}

/// <summary>Leads from an output slot to an input slot: from <see cref="OutputNodeGuid"/> to <see cref="InputNodeGuid"/>.</summary>
[Serializable]
public sealed class ConnectionDescription
{
    /// <summary>Decides the order of the connections of one slot.</summary>
    public string? Guid;
    public string InputNodeGuid = null!;
    public int InputSlot;
    public string OutputNodeGuid = null!;
    public int OutputSlot;

    public ConnectionDescription Clone() => (ConnectionDescription)MemberwiseClone();
}
