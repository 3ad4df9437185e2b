using System.Buffers.Binary;

namespace Platform;

/// <summary>
/// A recorded sound, kept as the file that it came in. It may have been recorded several times ("hit.wav", "hit.2.wav" …), so that what is
/// heard often doesn't tire.
/// </summary>
public sealed class SoundClip : PlatformObject
{
    readonly List<SoundClip> otherTakes = [];
    readonly Lazy<Recording> recording;
    SoundClip? lastTake;

    SoundClip(string name, Lazy<Recording> recording) => (Name, this.recording) = (name, recording);

    public string Name { get; }

    /// <summary>"wav", "ogg" or "qoa".</summary>
    public string Format => recording.Value.Format;

    public byte[] Data => recording.Value.Data;

    /// <summary>In seconds.</summary>
    public float Length => recording.Value.Length;

    /// <summary>Reads a WAV, Ogg Vorbis or QOA file; null when it is none of them or damaged.</summary>
    public static SoundClip? Read(string name, byte[] file) => Recording.Of(file) is { } recording ? new(name, new Lazy<Recording>(recording)) : null;

    /// <summary>A sound whose file is read when it is first heard. A damaged one is silent.</summary>
    internal static SoundClip Later(string name, Func<byte[]> read) => new(name, new Lazy<Recording>(() =>
    {
        try
        {
            if (Recording.Of(read()) is { } recording)
                return recording;

            Log.Write(LogType.Error, $"The sound \"{name}\" is no WAV, Ogg Vorbis or QOA file.");
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Write(LogType.Error, $"The sound \"{name}\" can't be read: {e.Message}");
        }

        return new Recording("", [], 0);
    }));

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

    sealed record Recording(string Format, byte[] Data, float Length)
    {
        public static Recording? Of(byte[] file)
        {
            if (file.AsSpan().StartsWith("RIFF"u8))
                return LengthOfWave(file) is { } wave ? new("wav", file, wave) : null;
            if (file.AsSpan().StartsWith("OggS"u8))
                return LengthOfOgg(file) is { } ogg ? new("ogg", file, ogg) : null;
            return QoaReader.Open(file) is { } qoa ? new("qoa", file, (float)qoa.Length / qoa.Rate) : null;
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
}
