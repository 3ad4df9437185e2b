using Server.Players;
using Server.Storage;
using Shared.Json;
using Shared.Protocol.Lobby;
using Shared.Protocol.Lobby.Base;
using Shared.Protocol.Notify;

namespace Server.Http;

/// <summary>
/// Lets a call act, in one transaction that is written before the answer leaves. A call carries no number, so a repeat is known only by this: the
/// last answer has not gone out, and the next call is the same, letter for letter. It then gets that answer, and nothing happens twice.
/// </summary>
sealed class CallRunner(ServerContext context)
{
    Database Database => context.Database;

    public Answer Run(OpenRoute route, string body) => Transact(() => Answer.Json(ProtocolJson.Write(route.Handler(context, route.Read(body)))));

    public Answer Run(PlayerRoute route, ObjectId account, string body)
    {
        var call = Convert.ToHexString(Secrets.Hash($"{route.Path} {body}"));
        if (Database.FindAnswer(account, call) is { } kept) return ForgottenOnDelivery(kept, account);

        Database.ForgetAnswer(account);
        return Transact(() =>
        {
            var player = Player.Load(context, account) ?? throw new Refusal(ErrorCode.CharacterNotFound);
            var response = route.Handler(player, route.Read(body));
            if (response is InventoryUpdatedResponse updated) player.WriteDeltas(updated);

            var (text, hasChanged) = (ProtocolJson.Write(response), player.Save());
            if (response is ChangesResponse { Flags: not NotifyFlags.None and var told })
                return Answer.Json(text) with { Delivered = () => ClearFlags(account, told) };

            // A client that asks for the profile begins anew, and wants it as it is now.
            if (!hasChanged || response is ProfileResponse or ChangesResponse) return Answer.Json(text);

            Database.KeepAnswer(account, call, text);
            return ForgottenOnDelivery(text, account);
        });
    }

    Answer Transact(Func<Answer> act)
    {
        try
        {
            return Database.InTransaction(act);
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

    Answer ForgottenOnDelivery(string text, ObjectId account) => Answer.Json(text) with { Delivered = () => Database.ForgetAnswer(account) };

    /// <summary>Only those that the client has heard; time may have brought others since.</summary>
    void ClearFlags(ObjectId account, NotifyFlags told) => Database.InTransaction(() =>
    {
        var player = Player.Load(context, account)!;
        player.State.Changes &= ~told;
        return player.Save();
    });
}
