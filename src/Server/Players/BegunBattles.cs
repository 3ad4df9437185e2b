using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Server.Players;

/// <summary>
/// The battles that a player has begun. Only a battle that was begun here is paid, and only once. If the server goes back to an older copy of its data
/// during a battle, the copy may lack that battle. So each id is signed: the signature proves that the battle was begun.
/// </summary>
static class BegunBattles
{
    const int Remembered = 50;

    // An id is the battle's number, some random bytes (since a number comes again after a return to the copy) and the signature of both.
    const int UnsignedBytes = 8;

    public static BattleRecord AddBattle(this Player player, int chapter, int mission, bool withBuddy)
    {
        var battles = player.State.Battles;
        var number = Math.Max(player.State.LastDroppedBattle, battles.Select(battle => battle.Number).DefaultIfEmpty().Max()) + 1;
        Span<byte> start = stackalloc byte[UnsignedBytes];
        RandomNumberGenerator.Fill(start);
        BinaryPrimitives.WriteInt32LittleEndian(start, number);
        return player.Remember(new()
        {
            Id = player.SignBattle(start, chapter, mission, withBuddy),
            Number = number,
            Chapter = chapter,
            Mission = mission,
            WithBuddy = withBuddy,
        });
    }

    /// <summary>Null for a battle that was never begun, or so long ago that nobody knows whether it was paid.</summary>
    public static BattleRecord? FindBattle(this Player player, ObjectId id, int chapter, int mission, bool withBuddy)
    {
        if (player.State.Battles.Find(battle => battle.Id == id) is { } known)
            return (known.Chapter, known.Mission) == (chapter, mission) ? known : null;

        var start = id.ToByteArray().AsSpan(0, UnsignedBytes);
        var number = BinaryPrimitives.ReadInt32LittleEndian(start);
        return number > player.State.LastDroppedBattle && id == player.SignBattle(start, chapter, mission, withBuddy)
            ? player.Remember(new() { Id = id, Number = number, Chapter = chapter, Mission = mission, WithBuddy = withBuddy })
            : null;
    }

    static BattleRecord Remember(this Player player, BattleRecord battle)
    {
        var state = player.State;
        state.Battles.Add(battle);
        if (state.Battles.Count > Remembered)
        {
            state.LastDroppedBattle = Math.Max(state.LastDroppedBattle, state.Battles[0].Number);
            state.Battles.RemoveAt(0);
        }

        return battle;
    }

    static ObjectId SignBattle(this Player player, ReadOnlySpan<byte> start, int chapter, int mission, bool withBuddy)
    {
        var signature = player.Work.Context.Secrets.Sign(
            $"battle {Convert.ToHexString(start)} of {player.State.AccountId} in {chapter}/{mission}, with a buddy: {withBuddy}");
        return new([.. start, .. Convert.FromHexString(signature).AsSpan(0, ObjectId.Size - UnsignedBytes)]);
    }
}
