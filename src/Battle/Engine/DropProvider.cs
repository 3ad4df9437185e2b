using System.Runtime.Serialization;
using Kalvo.Engine.Descriptions;

namespace Kalvo.Engine.Providers;

/// <summary>What a level may drop by chance, by kind. Keys have no place here: they are carried by the enemies that the level's author gave them to.</summary>
[Serializable]
public sealed class DropProvider : ISerializable
{
    const string StoredName = "DropDescription";

    public static readonly int Length = Enum.GetValues<LootType>().Length;

    readonly DropDescription?[] map;

    public DropProvider(DropDescription[]? descriptions)
    {
        Descriptions = descriptions;
        map = new DropDescription?[descriptions is null ? 0 : Length];
        foreach (var description in descriptions ?? [])
            if ((uint)description.LootType < (uint)map.Length)
                map[(int)description.LootType] = description;
    }

    DropProvider(SerializationInfo info, StreamingContext context)
        : this((DropDescription[]?)info.GetValue(StoredName, typeof(DropDescription[]))) { }

    public DropDescription[]? Descriptions { get; }

    public DropDescription? Get(LootType type) => (uint)type < (uint)map.Length ? map[(int)type] : null;

    public void GetObjectData(SerializationInfo info, StreamingContext context) =>
        info.AddValue(StoredName, Descriptions, typeof(DropDescription[]));
}
