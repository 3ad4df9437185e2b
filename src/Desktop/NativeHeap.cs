using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>
/// Left to itself, the C library of Linux keeps a heap for each thread and serves even the largest pictures from them, and so holds on to about
/// a hundred megabytes that were freed long ago.
/// </summary>
public static partial class NativeHeap
{
    const int TrimThreshold = -1, MapThreshold = -3, MostArenas = -8;

    /// <summary>Above what the drawing takes and frees in every frame: memory that was given back is slow to get again.</summary>
    const int OwnMappingFrom = 2 << 20, KeptFree = 16 << 20;

    public static void KeepSmall()
    {
        if (!OperatingSystem.IsLinux())
            return;

        mallopt(MostArenas, 2);
        mallopt(MapThreshold, OwnMappingFrom);
        mallopt(TrimThreshold, KeptFree);
    }

    /// <summary>Gives back what is free between pieces that are in use.</summary>
    public static void Trim()
    {
        if (OperatingSystem.IsLinux())
            malloc_trim(0);
    }

    [LibraryImport("libc")]
    private static partial void mallopt(int option, int value);

    [LibraryImport("libc")]
    private static partial void malloc_trim(nuint keptFree);
}
