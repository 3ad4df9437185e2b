namespace Platform;

/// <summary>The checksum of a zip file's entries, which .NET reads but does not compare.</summary>
static class Crc32
{
    const uint Polynomial = 0xEDB88320;

    static readonly uint[] table = [.. Enumerable.Range(0, 256).Select(Remainder)];

    public static uint Of(ReadOnlySpan<byte> data)
    {
        var crc = uint.MaxValue;
        foreach (var next in data) crc = table[(byte)(crc ^ next)] ^ (crc >> 8);
        return ~crc;
    }

    static uint Remainder(int value)
    {
        var crc = (uint)value;
        for (var bit = 0; bit < 8; bit++) crc = (crc & 1) == 0 ? crc >> 1 : Polynomial ^ (crc >> 1);
        return crc;
    }
}
