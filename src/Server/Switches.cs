using System.IO.Enumeration;
using Newtonsoft.Json;

namespace Server;

/// <summary>What a fault does to a call.</summary>
enum FaultKind
{
    /// <summary>Answers with <see cref="Fault.Status"/>, or with a refusal when there is a <see cref="Fault.Code"/>; the call has no effect.</summary>
    Status,

    /// <summary>The answer ends in the middle.</summary>
    Half,

    /// <summary>The answer is no JSON.</summary>
    Nonsense,

    /// <summary>The call takes effect at once, its answer comes after <see cref="Fault.Delay"/>.</summary>
    Delay,

    /// <summary>The connection breaks and the call has no effect.</summary>
    DropBefore,

    /// <summary>The call takes effect, then the connection breaks.</summary>
    DropAfter,
}

/// <summary>Something that goes wrong with the next calls to a path.</summary>
sealed class Fault
{
    /// <summary>A pattern with *, such as */battle/complete.</summary>
    public string Path { get; set; } = "*";

    /// <summary>How many calls it hits.</summary>
    public int Calls { get; set; } = 1;

    public FaultKind Kind { get; set; }
    public int Status { get; set; } = 500;
    public ErrorCode? Code { get; set; }
    public TimeSpan Delay { get; set; }
}

/// <summary>For trying things out: a file in the data folder, read again whenever it changes. Without it nothing is switched.</summary>
sealed class Switches(string path, Action<string> log)
{
    readonly Lock gate = new();
    DateTime written;
    long checkedAt;
    Positions current = new();

    public Positions Current
    {
        get
        {
            lock (gate)
            {
                if (Environment.TickCount64 - checkedAt < 50) return current;

                checkedAt = Environment.TickCount64;
                var now = File.GetLastWriteTimeUtc(path);
                if (now == written) return current;

                written = now;
                current = Read();
                return current;
            }
        }
    }

    /// <summary>The fault that hits this call, if any; it counts as used.</summary>
    public Fault? Take(string call)
    {
        var positions = Current;
        if (positions.Faults.Count == 0) return null;

        lock (gate)
        {
            var fault = positions.Faults.Find(it => it.Calls > 0 && FileSystemName.MatchesSimpleExpression(it.Path, call));
            if (fault is not null) fault.Calls--;
            return fault;
        }
    }

    Positions Read()
    {
        try
        {
            return File.Exists(path) ? JsonConvert.DeserializeObject<Positions>(File.ReadAllText(path)) ?? new() : new();
        }
        catch (Exception exception) when (exception is IOException or JsonException)
        {
            log($"The switches can't be read and stay as they are: {exception.Message}");
            return current;
        }
    }

    public sealed class Positions
    {
        public List<Fault> Faults { get; set; } = [];
        public TimeSpan TokenLifetime { get; set; } = TimeSpan.FromHours(24);
        public TimeSpan ClockOffset { get; set; }
    }
}
