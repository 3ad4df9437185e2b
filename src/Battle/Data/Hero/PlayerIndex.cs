namespace Kalvo.Engine.Descriptions;

/// <summary>The number of a player in the battle.</summary>
[Serializable]
public struct PlayerIndex(int index) : IEquatable<PlayerIndex>
{
    public static readonly PlayerIndex Zero;

    public int Index = index;

    public static implicit operator PlayerIndex(int index) => new(index);

    public static bool operator ==(PlayerIndex a, PlayerIndex b) => a.Index == b.Index;
    public static bool operator !=(PlayerIndex a, PlayerIndex b) => a.Index != b.Index;

    public readonly bool Equals(PlayerIndex other) => Index == other.Index;
    public override readonly bool Equals(object? other) => other is PlayerIndex index && Index == index.Index;
    public override readonly int GetHashCode() => Index;
    public override readonly string ToString() => Index.ToString();
}
