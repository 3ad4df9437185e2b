using System.Collections;

namespace Game.Core.Injection;

/// <summary>
/// A pooled walk over marked members, so that filling an object allocates nothing. It is free again once it
/// is disposed of, as every loop does.
/// </summary>
sealed class MemberSequence : IEnumerable<MemberDescription>, IEnumerator<MemberDescription>
{
    static readonly Stack<MemberSequence> free = new();
    static readonly Lock gate = new();

    List<MemberDescription>? members;
    MemberKind kind;
    int index;

    public MemberDescription Current { get; private set; } = null!;
    object IEnumerator.Current => Current;

    public static MemberSequence Pop(List<MemberDescription> members, MemberKind kind)
    {
        MemberSequence? sequence;
        lock (gate)
            free.TryPop(out sequence);

        sequence ??= new MemberSequence();
        sequence.members = members;
        sequence.kind = kind;
        sequence.index = 0;
        return sequence;
    }

    public IEnumerator<MemberDescription> GetEnumerator() => this;
    IEnumerator IEnumerable.GetEnumerator() => this;

    public bool MoveNext()
    {
        while (members != null && index < members.Count)
        {
            Current = members[index++];
            if ((Current.Kind & kind) == Current.Kind)
                return true;
        }

        return false;
    }

    public void Reset() => index = 0;

    public void Dispose()
    {
        if (members == null)
            return;

        members = null;
        Current = null!;
        lock (gate)
            free.Push(this);
    }
}
