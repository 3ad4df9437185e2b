using System.Collections;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Server.Players;
using Server.Storage;
using Shared.Json;
using Shared.Protocol.Lobby;
using Shared.Protocol.Lobby.Base;

namespace Server.Http;

/// <summary>The caller has to sign in first.</summary>
sealed class Unauthorised : Exception;

/// <summary>What goes back to the client. An answer that <see cref="CanGetLost"/> is kept until it has gone out.</summary>
readonly record struct Answer(int Status, string Body, bool CanGetLost = false)
{
    public static Answer Refused(ErrorCode code) => new(400, $$"""{"Code":{{(int)code}}}""");
}

/// <summary>
/// Lets a call act, in one transaction that is written before the answer leaves. When an answer got lost on its way and the client sends the same
/// call again, it gets the same answer and nothing happens twice.
/// </summary>
sealed class Calls(Realm realm)
{
    const int LongestList = 1000;

    public Answer Act(Route route, ObjectId account, string body)
    {
        try
        {
            var request = Read(route, body);
            return realm.Database.Change(() => route.ForAnyone is null ? ActFor(account, route, request, body) : new Answer(200, ProtocolJson.Write(route.ForAnyone(realm, request))));
        }
        catch (Refusal refusal)
        {
            return Answer.Refused(refusal.Code);
        }
        catch (Unauthorised)
        {
            return new Answer(401, "");
        }
    }

    /// <summary>The answer has gone out: the same call, sent again, is a new one.</summary>
    public void HasArrived(ObjectId account)
    {
        lock (realm.Database.Gate) realm.Database.ForgetAnswer(account);
    }

    Answer ActFor(ObjectId account, Route route, object request, string body)
    {
        var isProfile = request is ProfileRequest;
        var call = isProfile ? null : route.Path + " " + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(body)));
        var (state, lastCall, lastAnswer) = realm.Database.Load(account);
        if (lastAnswer is not null && lastCall == call) return new Answer(200, lastAnswer, CanGetLost: true);

        var player = realm.Load(state);
        var response = route.ForPlayer!(player, request);
        if (response is InventoryUpdatedResponse updated) player.Belongings.Tell(updated);

        var answer = ProtocolJson.Write(response);
        var newState = ProtocolJson.Write(player.State);
        var hasChanged = newState != state;
        if (hasChanged) realm.Database.Save(account, newState, call, isProfile ? null : answer);
        else if (lastCall is not null) realm.Database.ForgetAnswer(account);
        return new Answer(200, answer, CanGetLost: hasChanged && !isProfile);
    }

    static object Read(Route route, string body)
    {
        try
        {
            var request = ProtocolJson.Read(body, route.Request) ?? throw new Refusal(ErrorCode.UnknownError);
            foreach (var property in route.Request.GetProperties(BindingFlags.Instance | BindingFlags.Public))
                if (property.PropertyType.IsAssignableTo(typeof(ICollection)) && property.GetValue(request) is ICollection { Count: > LongestList })
                    throw new Refusal(ErrorCode.UnknownError);
            return request;
        }
        catch (Exception exception) when (exception is JsonException or FormatException or OverflowException or ArgumentException)
        {
            throw new Refusal(ErrorCode.UnknownError);
        }
    }
}
