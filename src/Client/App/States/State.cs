using System.Collections.Concurrent;
using System.Reflection;

namespace Game.Controllers.States;

/// <summary>
/// A state that may lie inside another one. To equal a state means to be it or to lie inside it, so the test is not symmetric:
/// a battle is a kind of playing, but not the reverse.
/// </summary>
public abstract class State(int value, string? name, State? parent) : IEquatable<State>
{
    static readonly ConcurrentDictionary<Type, Dictionary<int, State>> collection = new();

    public State? Parent => parent;
    public string? Name => name;
    public int Value => value;

    /// <summary>The state of a kind with this number, or none.</summary>
    public static State? GetState(Type type, int value) => Declared(type).GetValueOrDefault(value);

    public static T? GetState<T>(int value) where T : State => (T?)GetState(typeof(T), value);
    public static IEnumerable<T> GetStates<T>() where T : State => Declared(typeof(T)).Values.Cast<T>();

    public static bool operator ==(State? state, State? other) => state is null || other is null ? state is null && other is null : state.Is(other);
    public static bool operator !=(State? state, State? other) => !(state == other);
    public static bool operator ==(State? state, int value) => state is not null && GetState(state.GetType(), value) is { } other && state.Is(other);
    public static bool operator !=(State? state, int value) => !(state == value);
    public static bool operator ==(int value, State? state) => state == value;
    public static bool operator !=(int value, State? state) => !(state == value);

    public bool Equals(State? other) => other is not null && this.Is(other);
    public bool Equals(int value) => this == value;
    public override bool Equals(object? other) => other?.GetType() == GetType() && Equals((State)other);
    public override int GetHashCode() => name == null ? value : name.GetHashCode() * 397 ^ value;
    public override string ToString() => name ?? "";

    /// <summary>Whether both are the same state; unlike ==, this is false for a state that lies inside the other.</summary>
    public bool ValueEquals(State? other) => other is not null && other.Value == value;

    static Dictionary<int, State> Declared(Type type) => collection.GetOrAdd(type, key => key.GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(field => field.GetValue(null)).OfType<State>().ToDictionary(state => state.Value));
}

public static class StateEx
{
    /// <summary>Whether a state is another one or lies inside it.</summary>
    public static bool Is(this State? state, State other)
    {
        for (; state is not null; state = state.Parent)
            if (ReferenceEquals(state, other) || state.Value == other.Value)
                return true;

        return false;
    }

    public static bool Is(this State? state, IEnumerable<State> others) => others.Any(other => state.Is(other));
}
