using System.Buffers.Binary;

namespace Platform;

/// <summary>
/// A recorded sound, kept as the file that it came in. It may have been recorded several times ("hit.wav", "hit.2.wav" …), so that what is
/// heard often doesn't tire.
/// </summary>
public sealed class SoundClip : PlatformObject
{
    readonly List<SoundClip> otherTakes = [];
    SoundClip? lastTake;

    SoundClip(string name, string format, byte[] data, float length) => (Name, Format, Data, Length) = (name, format, data, length);

    public string Name { get; }

    /// <summary>"wav", "ogg" or "qoa".</summary>
    public string Format { get; }

    public byte[] Data { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    /// <summary>Reads a WAV, Ogg Vorbis or QOA file; null when it is none of them or damaged.</summary>
    public static SoundClip? Read(string name, byte[] file)
    {
        if (file.AsSpan().StartsWith("RIFF"u8))
            return LengthOfWave(file) is { } wave ? new(name, "wav", file, wave) : null;
        if (file.AsSpan().StartsWith("OggS"u8))
            return LengthOfOgg(file) is { } ogg ? new(name, "ogg", file, ogg) : null;
        return QoaReader.Open(file) is { } qoa ? new(name, "qoa", file, (float)qoa.Length / qoa.Rate) : null;
    }

    /// <summary>One of its takes, never the same twice in a row.</summary>
    internal SoundClip Take()
    {
        if (otherTakes.Count == 0)
            return this;

        var take = Random.Shared.Next(otherTakes.Count + (lastTake == null ? 1 : 0));
        var last = lastTake == null ? -1 : lastTake == this ? 0 : otherTakes.IndexOf(lastTake) + 1;
        if (last >= 0 && take >= last)
            take++;
        return lastTake = take == 0 ? this : otherTakes[take - 1];
    }

    internal void AddTake(SoundClip take) => otherTakes.Add(take);

    internal override void Release()
    {
        foreach (var take in otherTakes)
            take.Gone = true;
    }

    /// <summary>The size of the data by the bytes that a second takes.</summary>
    static float? LengthOfWave(ReadOnlySpan<byte> file)
    {
        var perSecond = 0;
        for (var at = 12; at + 8 <= file.Length;)
        {
            var size = BinaryPrimitives.ReadInt32LittleEndian(file[(at + 4)..]);
            if (size < 0)
                return null;
            if (file[at..].StartsWith("fmt "u8) && at + 20 <= file.Length)
                perSecond = BinaryPrimitives.ReadInt32LittleEndian(file[(at + 16)..]);
            if (file[at..].StartsWith("data"u8))
                return perSecond > 0 ? (float)Math.Min(size, file.Length - at - 8) / perSecond : null;

            at = (int)Math.Min((long)at + 8 + size + (size & 1), int.MaxValue - 8);
        }

        return null;
    }

    /// <summary>The last page tells how many samples there are; the first one how many a second takes.</summary>
    static float? LengthOfOgg(ReadOnlySpan<byte> file)
    {
        var header = file.IndexOf("\u0001vorbis"u8);
        var last = file.LastIndexOf("OggS"u8);
        if (header < 0 || header + 16 > file.Length || last + 14 > file.Length)
            return null;

        var rate = BinaryPrimitives.ReadInt32LittleEndian(file[(header + 12)..]);
        var samples = BinaryPrimitives.ReadInt64LittleEndian(file[(last + 6)..]);
        return rate > 0 && samples >= 0 ? (float)((double)samples / rate) : null;
    }
}
