using System.Runtime.CompilerServices;
using System.Runtime.Serialization;

namespace Kalvo.Engine.Descriptions;

/// <summary>
/// The perks a hero holds and how often each. Operations change the copy they are called on.
/// Stored as two values: the set as a 64-bit number and the counts as 64 bytes.
/// </summary>
[Serializable]
public struct PlayerAbilities : ISerializable, IEquatable<PlayerAbilities>
{
    public const int Capacity = 64;

    /// <summary>One count for each named value, at its place in <see cref="PlayerPassiveAbilityHelper.Values"/>.</summary>
    [InlineArray(Capacity)]
    public struct Counts
    {
        byte first;
    }

    public Counts AbilitiesCount;
    public PlayerPassiveAbility Abilities;

    PlayerAbilities(SerializationInfo info, StreamingContext context)
    {
        var counts = (byte[])info.GetValue(nameof(AbilitiesCount), typeof(byte[]))!;
        if (counts.Length > Capacity)
            throw new SerializationException($"{counts.Length} ability counts, at most {Capacity} are possible");

        counts.CopyTo(AbilitiesCount);
        Abilities = (PlayerPassiveAbility)info.GetInt64(nameof(Abilities));
    }

    public readonly void GetObjectData(SerializationInfo info, StreamingContext context)
    {
        ReadOnlySpan<byte> counts = AbilitiesCount;
        info.AddValue(nameof(Abilities), Abilities.Value);
        info.AddValue(nameof(AbilitiesCount), counts.ToArray());
    }

    public readonly bool Equals(PlayerAbilities other) =>
        Abilities == other.Abilities && ((ReadOnlySpan<byte>)AbilitiesCount).SequenceEqual(other.AbilitiesCount);

    public override readonly bool Equals(object? other) => other is PlayerAbilities abilities && Equals(abilities);
    public override readonly int GetHashCode() => Abilities.GetHashCode();

    /// <summary>The part of <paramref name="ability"/> that is held.</summary>
    public readonly PlayerPassiveAbility Contains(PlayerPassiveAbility ability) => Abilities & ability;

    /// <summary>How often a named value is held. False for one that is not held and for a combination of several.</summary>
    public readonly bool TryGetCount(PlayerPassiveAbility ability, out byte count)
    {
        count = 0;
        if ((ability & Abilities) != ability)
            return false;

        var index = Array.IndexOf(PlayerPassiveAbilityHelper.Values, ability);
        if (index < 0)
            return false;

        count = AbilitiesCount[index];
        return true;
    }

    public readonly byte Count(PlayerPassiveAbility ability) => TryGetCount(ability, out var count) ? count : (byte)0;

    /// <summary>Takes one more of each named value in the set; counts stop at 255.</summary>
    public void AddAbilities(PlayerPassiveAbility ability)
    {
        Abilities |= ability;
        var values = PlayerPassiveAbilityHelper.Values;
        for (var i = 0; i < values.Length; i++)
            if (IsPart(values[i], ability) && AbilitiesCount[i] < byte.MaxValue)
                AbilitiesCount[i]++;
    }

    /// <summary>Gives back one of each named value in the set; the last one takes the value out of the held set.</summary>
    public void RemoveAbilities(PlayerPassiveAbility ability)
    {
        var values = PlayerPassiveAbilityHelper.Values;
        for (var i = 0; i < values.Length; i++)
            if (AbilitiesCount[i] > 0 && IsPart(values[i], ability) && --AbilitiesCount[i] == 0)
                Abilities &= ~values[i];
    }

    public readonly MoveAbility ToMoveAbilities() => Abilities.ToMoveAbility();

    /// <summary>Walks all named values with their counts, those not held too.</summary>
    public readonly Enumerator GetEnumerator() => new(this);

    static bool IsPart(PlayerPassiveAbility value, PlayerPassiveAbility set) => value != PlayerPassiveAbility.Undefined && (value & set) == value;

    public struct Enumerator(PlayerAbilities abilities)
    {
        int place = -1;

        public KeyValuePair<PlayerPassiveAbility, byte> Current { get; private set; }

        public bool MoveNext()
        {
            var values = PlayerPassiveAbilityHelper.Values;
            if (place < values.Length)
                place++;
            if (place >= values.Length)
            {
                Current = default;
                return false;
            }

            Current = new(values[place], abilities.Count(values[place]));
            return true;
        }

        public void Reset() => place = -1;
    }
}
