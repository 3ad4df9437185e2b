using System.Runtime.InteropServices;
using Native = System.Runtime.CompilerServices.Unsafe;

namespace Kalvo.Engine.ECS.Utilities;

/// <summary>Byte operations on plain values.</summary>
public static unsafe class Unsafe
{
    public static int SizeOf<T>() where T : unmanaged => sizeof(T);

    public static nint AddressOf<T>(ref T value) where T : unmanaged => (nint)Native.AsPointer(ref value);

    public static T As<T>(nint address) where T : unmanaged => Native.ReadUnaligned<T>((void*)address);

    /// <summary>The next multiple of 4 above the value, also where the value is one itself; 0 stays 0.</summary>
    public static uint AlignUInt(uint value) => value == 0 ? 0 : value - value % 4 + 4;

    /// <inheritdoc cref="AlignUInt"/>
    public static ulong AlignULong(ulong value) => value == 0 ? 0 : value - value % 4 + 4;

    public static bool IsPowerOfTwo(int value, bool zeroIsValid) => value == 0 ? zeroIsValid : (value & (value - 1)) == 0;

    public static void MemSet(nint address, byte value, int size)
    {
        if (size > 0)
            new Span<byte>((void*)address, size).Fill(value);
    }

    public static GCHandle AllocPinned(object value) => GCHandle.Alloc(value, GCHandleType.Pinned);
}
