using System.Runtime.Serialization;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Utils;

namespace Kalvo.Engine;

/// <summary>A recorded run: its configuration, its seed and the inputs it played. A snapshot file holds exactly <see cref="ToBytes"/>.</summary>
public sealed class EngineSnapshot
{
    public const string FileExtension = "." + FileExtensionWithoutDot;
    public const string FileExtensionWithoutDot = "tolvanesnapshot";

    readonly byte[] bytes;

    public EngineSnapshot(EngineConfiguration configuration, Input[] inputs, int randomSeed)
        : this(new SerializedSnapshot
        {
            EngineVersion = Engine.Version,
            Configuration = configuration,
            Inputs = [.. inputs.Where(input => input.GetType().IsDefined(typeof(SerializableAttribute), inherit: false))],
            RandomSeed = randomSeed,
        })
    { }

    public EngineSnapshot(SerializedSnapshot snapshot) : this(ObjectSerializer.Serialize(snapshot)) { }

    /// <exception cref="SerializationException">the bytes are no snapshot, or a damaged one</exception>
    public EngineSnapshot(byte[] bytes)
    {
        this.bytes = bytes;
        Snapshot = ObjectSerializer.Deserialize<SerializedSnapshot>(bytes);
        if (!IsWhole(Snapshot))
            throw new SerializationException("damaged data: a part of the recorded battle is missing");
    }

    /// <summary>The record, independent of the run it was taken from.</summary>
    public SerializedSnapshot Snapshot { get; }

    public byte[] ToBytes() => bytes;

    /// <summary>A new configuration that plays the recorded run again.</summary>
    public EngineConfiguration Build()
    {
        var record = ObjectSerializer.Deserialize<SerializedSnapshot>(bytes);
        var configuration = record.Configuration;
        configuration.Environment |= EngineEnvironment.Snapshot;
        configuration.RandomSeed = record.RandomSeed;
        configuration.Inputs = record.Inputs;
        return configuration;
    }

    static bool IsWhole(SerializedSnapshot snapshot) =>
        snapshot is { Inputs: { } inputs, Configuration: { LevelDescription: not null, Providers: not null, PlayersDescription: { } players } }
        && inputs.All(input => input is not null)
        && players.All(player => player is not null);

    [Serializable]
    public sealed class SerializedSnapshot
    {
        public int EngineVersion;
        public EngineConfiguration Configuration = null!;
        public Input[] Inputs = [];
        public int RandomSeed;
    }
}
