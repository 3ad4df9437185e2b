using Server.Players;
using Server.Storage;
using Shared.Json;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby.Base;

namespace Server.Http;

/// <summary>
/// Runs a call in one unit of work, which is written before the answer leaves. A call that changed anything stores its answer under its id in that
/// same transaction, so wherever the server is killed, a resend either finds the answer or finds that nothing has happened.
/// </summary>
sealed class CallRunner(ServerContext context)
{
    const int MaxCallIdLength = 64;

    /// <summary>Nothing is stored here, since no account is known yet; a sign-in stores its answer itself.</summary>
    public Answer Run(OpenRoute route, string? callId, string body) =>
        CatchRefusal(() => context.Run(work => ProtocolJson.Write(route.Handler(work, route.Read(body))), KeyOf(route, callId)));

    public Answer Run(PlayerRoute route, ObjectId account, string? callId, string body) => CatchRefusal(() =>
    {
        // Before the lock is taken: a long one would hold up everybody.
        var request = route.Read(body);
        var reply = context.Run(
            work => work.FindAnswer(account) is { } known ? new Reply(known, MayBeStored: false) : Handle(work, route, account, request),
            KeyOf(route, callId),
            onChanged: (work, reply) =>
            {
                if (reply.MayBeStored)
                    work.StoreAnswer(account, reply.Text);
            });
        return reply.Text;
    });

    static Reply Handle(UnitOfWork work, PlayerRoute route, ObjectId account, object request)
    {
        var player = work.FindPlayerByAccount(account) ?? throw new Refusal(ErrorCode.CharacterNotFound);
        ApplyBanSwitch(player);
        if (route.IsSocial && player.Character.Banned)
            throw new Refusal(ErrorCode.DeniedDueToBan);

        player.CatchUp();

        var response = route.Handler(player, request);
        if (response is InventoryUpdatedResponse updated)
            player.WriteDeltas(updated);
        return new Reply(ProtocolJson.Write(response), MayBeStored: !HoldsSecret(response));
    }

    static void ApplyBanSwitch(Player player)
    {
        if (player.Work.Context.Switches.Current.Ban is not { } isBanned || isBanned == player.Character.Banned)
            return;

        player.Character.Banned = isBanned;
        player.Notify(isBanned ? NotifyFlags.Banned : NotifyFlags.Unbanned);
    }

    static bool HoldsSecret(object response) => response is SocialConnectResponse { Secret: not null };

    /// <summary>With the path, so that an id which is used again never gets an answer of another kind.</summary>
    static string? KeyOf(Route route, string? callId) => callId switch
    {
        null or "" => null,
        { Length: > MaxCallIdLength } => throw new Refusal(ErrorCode.UnknownError),
        _ => $"{callId} {route.Path}",
    };

    static Answer CatchRefusal(Func<string> run)
    {
        try
        {
            return Answer.Json(run());
        }
        catch (Refusal refusal)
        {
            return Answer.Refused(refusal.Code);
        }
        catch (Unauthorised)
        {
            return Answer.Empty(401);
        }
    }

    readonly record struct Reply(string Text, bool MayBeStored);
}
