using System.Linq.Expressions;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine;

/// <summary>
/// One number for the complete state of a battle. Two runs with the same data, seed and inputs have the same number at every
/// tick: where a replay drifts, the first tick with another number is the one to look at.
/// </summary>
public sealed class StateHash
{
    ulong value = 14695981039346656037;

    StateHash() { }

    public static ulong Of(IEngine engine) => Of(((EngineState)engine.State).GameState);

    public static ulong Of(GameState state)
    {
        var hash = new StateHash();
        hash.Add(state.EngineState.Tick);
        hash.Add((int)state.EngineState.ExitState);
        state.AddTo(hash);
        return hash.value;
    }

    public void Add(long number)
    {
        value = (value ^ (ulong)number) * 1099511628211;
        value ^= value >> 32;
    }

    public void Add(float number) => Add(BitConverter.SingleToInt32Bits(number));

    public void Add(string? text)
    {
        Add(text?.Length ?? -1);
        foreach (var letter in text ?? "")
            Add(letter);
    }

    public void Add(List<Point2F>? path)
    {
        Add(path?.Count ?? -1);
        if (path is null)
            return;

        foreach (var point in path)
        {
            Add(point.X);
            Add(point.Y);
        }
    }

    public void Add(List<int> numbers)
    {
        Add(numbers.Count);
        foreach (var number in numbers)
            Add(number);
    }

    /// <summary>A set has no order.</summary>
    public void Add(HashSet<int> numbers)
    {
        long sum = numbers.Count;
        foreach (var number in numbers)
            sum += number * 0x9E3779B97F4A7C1;
        Add(sum);
    }

    public void Add(ReadOnlySpan<byte> bytes)
    {
        foreach (var item in bytes)
            Add(item);
    }

    /// <summary>Adds every field of a record. Its raw bytes can't be used: the gaps between the fields may hold anything.</summary>
    public void AddRecord<T>(ref T record) where T : struct => Fields<T>.Add(this, ref record);

    void AddPlain<T>(T block) where T : unmanaged => Add(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in block)));

    static class Fields<T> where T : struct
    {
        public delegate void Adder(StateHash hash, ref T record);

        public static readonly Adder Add = Compile();

        static Adder Compile()
        {
            var hash = Expression.Parameter(typeof(StateHash));
            var record = Expression.Parameter(typeof(T).MakeByRefType());
            return Expression.Lambda<Adder>(Expression.Block([.. AddersOf(hash, record, typeof(T)), Expression.Empty()]), hash, record).Compile();
        }

        static IEnumerable<Expression> AddersOf(Expression hash, Expression value, Type type)
        {
            if (type.IsPrimitive || type.IsEnum)
            {
                var number = type == typeof(float) ? value
                    : type == typeof(bool) ? Expression.Condition(value, Expression.Constant(1L), Expression.Constant(0L))
                    : Expression.Convert(value, typeof(long));
                return [Expression.Call(hash, nameof(StateHash.Add), null, number)];
            }

            if (!type.IsValueType)
                return [Expression.Call(hash, nameof(StateHash.Add), null, value)];
            if (type.IsDefined(typeof(InlineArrayAttribute)))
                return [Expression.Call(hash, nameof(AddPlain), [type], value)];

            return type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
                .SelectMany(field => AddersOf(hash, Expression.Field(value, field), field.FieldType));
        }
    }
}
