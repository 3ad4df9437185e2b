using Kalvo.Engine.ECS.Components;
using Native = System.Runtime.CompilerServices.Unsafe;

namespace Kalvo.Engine.ECS.Entities;

/// <summary>
/// Battle data that exists once in a world: up to 16 plain value records side by side in one buffer,
/// each present or absent. Reading one gives a copy.
/// </summary>
public class SharedComponentTable
{
    readonly Type[] componentTypes = new Type[Constants.SharedComponentsCapacity];
    readonly uint[] offsets = new uint[Constants.SharedComponentsCapacity];
    readonly uint[] sizes = new uint[Constants.SharedComponentsCapacity];
    readonly Func<byte[], uint, IComponent>[] readers = new Func<byte[], uint, IComponent>[Constants.SharedComponentsCapacity];
    readonly byte[] buffer = new byte[Constants.SharedComponentsBufferCapacity];
    readonly bool[] contains = new bool[Constants.SharedComponentsCapacity];
    uint lastOffset;
    int count;

    /// <summary>How many types are registered.</summary>
    public int Count => count;

    /// <summary>Copies of all values that are present, in the order of registration.</summary>
    public IComponent[] Components =>
        [.. Enumerable.Range(0, count).Where(slot => contains[slot]).Select(slot => readers[slot](buffer, offsets[slot]))];

    public void RegisterComponent<T>() where T : unmanaged, IComponent
    {
        var size = (uint)Utilities.Unsafe.SizeOf<T>();
        var offset = Utilities.Unsafe.AlignUInt(lastOffset);
        Contract.True(GetComponentIndex<T>() == -1);
        Contract.True(offset + size <= buffer.Length && count < componentTypes.Length);

        componentTypes[count] = typeof(T);
        offsets[count] = offset;
        sizes[count] = size;
        readers[count] = static (bytes, at) => Native.ReadUnaligned<T>(ref bytes[at]);
        lastOffset = offset + size;
        count++;
    }

    public void SetComponent<T>(T component) where T : unmanaged, IComponent
    {
        var slot = GetRegisteredIndex<T>();
        contains[slot] = true;
        Native.WriteUnaligned(ref buffer[offsets[slot]], component);
    }

    /// <summary>The value, or all zero while there is none.</summary>
    public T GetComponent<T>() where T : unmanaged, IComponent
    {
        var slot = GetRegisteredIndex<T>();
        return contains[slot] ? Native.ReadUnaligned<T>(ref buffer[offsets[slot]]) : default;
    }

    public bool Contains<T>() where T : unmanaged, IComponent => contains[GetRegisteredIndex<T>()];

    public void Delete<T>() where T : unmanaged, IComponent => contains[GetRegisteredIndex<T>()] = false;

    /// <summary>The slot of a type, or -1 when it is not registered.</summary>
    public int GetComponentIndex<T>() where T : unmanaged, IComponent
    {
        for (var slot = 0; slot < count; slot++)
            if (componentTypes[slot] == typeof(T))
                return slot;
        return -1;
    }

    internal void AddTo(StateHash hash)
    {
        for (var slot = 0; slot < count; slot++)
        {
            hash.Add(contains[slot] ? slot : -1);
            if (contains[slot])
                hash.Add(buffer.AsSpan((int)offsets[slot], (int)sizes[slot]));
        }
    }

    int GetRegisteredIndex<T>() where T : unmanaged, IComponent
    {
        var slot = GetComponentIndex<T>();
        Contract.True(slot >= 0);
        return slot;
    }
}
