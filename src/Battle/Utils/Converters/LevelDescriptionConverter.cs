/*
 * Turns levels into a compact binary record and back, with one converter class for each version of
 * the format. A record holds neither field names nor its own length, so Read has to take the
 * fields in exactly the order and width in which Write put them. Lists begin with a count byte and
 * optional parts with a presence flag. The later version overrides the methods for the extra part
 * and inherits the rest. Numbers pass through Fit where a field is narrower than its source or
 * must stay within limits.
 */
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Levels;

namespace Kalvo.Engine.Utils.Converters;

/// <summary>Reads and writes one level in the form of one version of the level pack.</summary>
public interface ILevelDescriptionConverter
{
    /// <summary>
    /// Starts where the reader stands and consumes one record; the caller must have positioned it
    /// at the beginning of one.
    /// </summary>
    LevelDescription Read(BinaryReader reader);

    /// <summary>Appends a level. A value that its field cannot hold is an error.</summary>
    void Write(LevelDescription level, BinaryWriter writer);
}

public class LevelDescriptionConverterV1 : ILevelDescriptionConverter
{
    /// <summary>
    /// The smallest record has 6 bytes: two for the size, three zero counts and one flag for a
    /// missing Extra.
    /// </summary>
    public virtual void Write(LevelDescription level, BinaryWriter writer)
    {
        // The size has no presence flag, so it cannot be left out as Extra can.
        if (level.Size is null)
            throw new InvalidDataException("the level has no size");

        writer.Write(Fit.Byte(level.Size.X, "Size.X"));
        writer.Write(Fit.Byte(level.Size.Y, "Size.Y"));
        WriteAll(writer, level.Enemies, "Enemies", WriteEnemy);
        WriteAll(writer, level.Obstacles, "Obstacles", WriteObstacle);
        WriteAll(writer, level.Waves, "Waves", WriteWave);
        if (WriteIsPresent(writer, level.Extra))
            WriteExtra(level.Extra!, writer);
    }

    /// <summary>
    /// Initializers run in the order they are written, which makes their order the byte order.
    /// Moving one here without moving its counterpart in Write shifts everything after it.
    /// </summary>
    public virtual LevelDescription Read(BinaryReader reader) => new()
    {
        Size = new() { X = reader.ReadByte(), Y = reader.ReadByte() },
        Enemies = ReadAll(reader, ReadEnemy),
        Obstacles = ReadAll(reader, ReadObstacle),
        Waves = ReadAll(reader, ReadWaves),
        Extra = reader.ReadBoolean() ? ReadExtra(reader) : null,
    };

    protected virtual void WriteEnemy(LevelEnemyDescription enemy, BinaryWriter writer)
    {
        writer.Write(Fit.Short(enemy.ObjectId, "ObjectId"));
        writer.Write(Fit.Short(enemy.Id, "Id"));
        writer.Write(Fit.Short(enemy.Level, "Level"));
        writer.Write(Fit.Float(enemy.X, "X"));
        writer.Write(Fit.Float(enemy.Y, "Y"));
        if (WriteIsPresent(writer, enemy.MoveRange))
        {
            writer.Write(Fit.Float(enemy.MoveRange!.From, "MoveRange.From"));
            writer.Write(Fit.Float(enemy.MoveRange.To, "MoveRange.To"));
            // Takes one byte, so the values of Orientation must lie between 0 and 255 to come back
            // unchanged.
            writer.Write((byte)enemy.MoveRange.Orientation);
        }

        if (WriteIsPresent(writer, enemy.Params))
            writer.Write(enemy.Params!);
        // An Extra whose Loots is null comes back with an empty array, because only the count 0 is
        // stored.
        if (WriteIsPresent(writer, enemy.Extra))
            WriteAll(writer, enemy.Extra!.Loots, "Loots", WriteLoot);
    }

    /// <summary>
    /// Always 6 bytes: two shorts and two bytes. Positions are whole numbers up to 255 here, while
    /// enemies have floats.
    /// </summary>
    protected virtual void WriteObstacle(LevelObstacleDescription obstacle, BinaryWriter writer)
    {
        writer.Write(Fit.Short(obstacle.ObjectId, "ObjectId"));
        writer.Write(Fit.Short(obstacle.Id, "Id"));
        writer.Write(Fit.Byte(obstacle.X, "X"));
        writer.Write(Fit.Byte(obstacle.Y, "Y"));
    }

    /// <summary>
    /// Enemies of a wave have the same layout as those of the level, so a change to WriteEnemy
    /// alters both.
    /// </summary>
    protected virtual void WriteWave(EnemyWaveDescription wave, BinaryWriter writer)
    {
        writer.Write(wave.SpawnByTimer);
        writer.Write(wave.SpawnDelay);
        WriteAll(writer, wave.Enemies, "Enemies", WriteEnemy);
    }

    /// <summary>
    /// Comes last in the level record, and a derived version can append its own fields after these.
    /// </summary>
    protected virtual void WriteExtra(LevelDescriptionExtra extra, BinaryWriter writer)
    {
        writer.Write(extra.DoNotSpawnNpcAfterBoss);
        if (WriteIsPresent(writer, extra.Tag))
            writer.Write(extra.Tag!);
    }

    /// <summary>
    /// Floats are checked on reading as well, since damaged bytes can form any bit pattern,
    /// including NaN.
    /// </summary>
    protected virtual LevelEnemyDescription ReadEnemy(BinaryReader reader) => new()
    {
        ObjectId = reader.ReadInt16(),
        Id = reader.ReadInt16(),
        Level = reader.ReadInt16(),
        X = Fit.Float(reader.ReadSingle(), "X"),
        Y = Fit.Float(reader.ReadSingle(), "Y"),
        MoveRange = reader.ReadBoolean()
            ? new()
            {
                From = Fit.Float(reader.ReadSingle(), "MoveRange.From"),
                To = Fit.Float(reader.ReadSingle(), "MoveRange.To"),
                Orientation = (Orientation)reader.ReadByte(),
            }
            : null,
        Params = reader.ReadBoolean() ? reader.ReadString() : null,
        Extra = reader.ReadBoolean() ? new() { Loots = ReadAll(reader, ReadLoot) } : null,
    };

    protected virtual LevelObstacleDescription ReadObstacle(BinaryReader reader) => new()
    {
        ObjectId = reader.ReadInt16(),
        Id = reader.ReadInt16(),
        X = reader.ReadByte(),
        Y = reader.ReadByte(),
    };

    protected virtual EnemyWaveDescription ReadWaves(BinaryReader reader) => new()
    {
        SpawnByTimer = reader.ReadBoolean(),
        SpawnDelay = reader.ReadInt32(),
        Enemies = ReadAll(reader, ReadEnemy),
    };

    protected virtual LevelDescriptionExtra ReadExtra(BinaryReader reader) => new()
    {
        DoNotSpawnNpcAfterBoss = reader.ReadBoolean(),
        Tag = reader.ReadBoolean() ? reader.ReadString() : null,
    };

    static void WriteLoot(LevelEnemyLootDescription loot, BinaryWriter writer)
    {
        writer.Write(Fit.Short(loot.Id, "Loots.Id"));
        writer.Write(Fit.Short(loot.Count, "Loots.Count"));
        writer.Write(Fit.Short((int)loot.Type, "Loots.Type"));
    }

    static LevelEnemyLootDescription ReadLoot(BinaryReader reader) =>
        new() { Id = reader.ReadInt16(), Count = reader.ReadInt16(), Type = (LootType)reader.ReadInt16() };

    /// <summary>
    /// The count is one byte, so a list holds at most 255 items; a null list is written as 0 and
    /// read back as an empty array. A null item is an error, as items have no presence flag.
    /// </summary>
    static void WriteAll<T>(BinaryWriter writer, T[]? items, string name, Action<T, BinaryWriter> write)
    {
        writer.Write(Fit.Byte(items?.Length ?? 0, "number of " + name));
        foreach (var item in items ?? [])
            write(item ?? throw new InvalidDataException($"one of {name} is missing"), writer);
    }

    static T[] ReadAll<T>(BinaryReader reader, Func<BinaryReader, T> read)
    {
        var items = new T[reader.ReadByte()];
        for (var i = 0; i < items.Length; i++)
            items[i] = read(reader);
        return items;
    }

    /// <summary>
    /// Writes the flag and returns it, so that the caller's if writes the value directly behind its
    /// flag.
    /// </summary>
    static bool WriteIsPresent(BinaryWriter writer, object? value)
    {
        writer.Write(value is not null);
        return value is not null;
    }
}

/// <summary>
/// Version 2 is version 1 with one more byte at the end of the extra part. The inherited Read and
/// Write reach these overrides through virtual calls, and only for a level that has an Extra.
/// </summary>
public sealed class LevelDescriptionConverterV2 : LevelDescriptionConverterV1
{
    protected override void WriteExtra(LevelDescriptionExtra extra, BinaryWriter writer)
    {
        base.WriteExtra(extra, writer);
        writer.Write(extra.CanDamageOnEnemiesEmpty);
    }

    protected override LevelDescriptionExtra ReadExtra(BinaryReader reader)
    {
        var extra = base.ReadExtra(reader);
        // Must follow the base call, which leaves the reader just behind the fields of version 1.
        extra.CanDamageOnEnemiesEmpty = reader.ReadBoolean();
        return extra;
    }
}

/// <summary>Narrows a number for a field, or says which field cannot hold it.</summary>
static class Fit
{
    public static byte Byte(int value, string field) => (byte)Check(value, byte.MinValue, byte.MaxValue, field);

    public static short Short(int value, string field) => (short)Check(value, short.MinValue, short.MaxValue, field);

    /// <summary>
    /// The comparison is false for NaN and for the infinities, so they end in the error too.
    /// </summary>
    public static float Float(float value, string field) => MathF.Abs(value) <= Parser.MaxNumber
        ? value
        : throw new InvalidDataException($"{field} is no number between -{Parser.MaxNumber:0} and {Parser.MaxNumber:0}");

    /// <summary>
    /// Both limits are allowed. A Size.X of 255 passes, while 256 gives "Size.X is 256, but must
    /// lie between 0 and 255".
    /// </summary>
    static int Check(int value, int min, int max, string field) =>
        value >= min && value <= max ? value : throw new InvalidDataException($"{field} is {value}, but must lie between {min} and {max}");
}
