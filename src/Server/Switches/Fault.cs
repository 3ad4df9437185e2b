namespace Server.Switches;

/// <summary>Something that goes wrong with the next calls to a path.</summary>
sealed class Fault
{
    /// <summary>A pattern with *, such as */battle/complete.</summary>
    public string Path { get; set; } = "*";

    /// <summary>How many more calls it hits.</summary>
    public int Calls { get; set; } = 1;

    /// <summary>The chance with which it hits one of them.</summary>
    public double Share { get; set; } = 1;

    public FaultKind Kind { get; set; }
    public int Status { get; set; } = 500;
    public ErrorCode? Code { get; set; }
    public TimeSpan Delay { get; set; }
}

enum FaultKind
{
    /// <summary>Answers with <see cref="Fault.Status"/>, or with a refusal when there is a <see cref="Fault.Code"/>; the call has no effect.</summary>
    Status,

    /// <summary>The answer is no JSON; the call has no effect.</summary>
    Nonsense,

    /// <summary>The connection breaks; the call has no effect.</summary>
    DropBefore,

    /// <summary>The call takes effect, then the connection breaks.</summary>
    DropAfter,

    /// <summary>The call takes effect, and its answer ends in the middle.</summary>
    Half,

    /// <summary>The call takes effect at once, and its answer comes after <see cref="Fault.Delay"/>.</summary>
    Delay,
}
