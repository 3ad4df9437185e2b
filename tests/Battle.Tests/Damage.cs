namespace Battle.Tests;

/// <summary>Damages stored data by chance, the same way in every run.</summary>
static class Damage
{
    /// <summary>Numbers at the edges of their widths, and the longest lengths of texts.</summary>
    static readonly byte[][] edges =
    [
        [0], [0x7F], [0x80], [0xFF], [0xFF, 0x7F], [0, 0, 0, 0x80], [0xFF, 0xFF, 0xFF, 0x7F], [0xFF, 0xFF, 0xFF, 0xFF, 0x07], [0xFF, 0xFF, 0xFF, 0xFF, 0xFF],
    ];

    /// <summary>
    /// Reads damaged copies. Each must be read, or refused with one of the expected errors, within a bounded amount of memory.
    /// </summary>
    public static void Survives(byte[] whole, int copies, Action<byte[]> read, params Type[] errors) =>
        Survives(copies, random => read(Of(whole, random)), errors);

    /// <inheritdoc cref="Survives(byte[], int, Action{byte[]}, Type[])"/>
    public static void Survives(int copies, Action<Random> damageAndRead, params Type[] errors)
    {
        var refused = 0;
        for (var seed = 0; seed < copies; seed++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var error = Record.Exception(() => damageAndRead(new Random(seed)));

            Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 64 << 20, $"Copy {seed} took too much memory");
            if (error is null)
                continue;

            Assert.True(errors.Any(expected => expected.IsInstanceOfType(error)), $"Copy {seed}: {error}");
            refused++;
        }

        // When all copies are refused, the damage never gets past the reader's first check; when none is, it never reaches the reader.
        Assert.InRange(refused, 1, copies - 1);
    }

    static byte[] Of(byte[] whole, Random random)
    {
        var bytes = whole.ToList();
        for (var harms = random.Next(1, 4); harms > 0 && bytes.Count > 0; harms--)
        {
            var at = random.Next(bytes.Count);
            var length = Math.Min(random.Next(1, 40), bytes.Count - at);
            switch (random.Next(8))
            {
                case 0: bytes.RemoveRange(at, bytes.Count - at); break;
                case 1: bytes.RemoveRange(at, length); break;
                case 2: bytes.InsertRange(random.Next(bytes.Count), bytes.GetRange(at, length)); break;
                case 3 or 4: Overwrite(bytes, at, edges[random.Next(edges.Length)]); break;
                default: bytes[at] ^= (byte)(1 << random.Next(8)); break;
            }
        }

        return [.. bytes];
    }

    static void Overwrite(List<byte> bytes, int at, byte[] others)
    {
        for (var i = 0; i < others.Length && at + i < bytes.Count; i++)
            bytes[at + i] = others[i];
    }
}
