/*
 * Drives the account service over HTTP, together with the game requests that tie a game account to
 * an outside account or an Orvell ID. Each test calls Start before it uses Host, Player or Folder.
 * Call posts JSON to the service and checks the status, ErrorOf reads the error code out of a 400
 * answer, and AskForCode and SignIn go through the mailed code to a token. Within a test the order
 * of calls matters, since a step works on the tries, sessions and links that the earlier ones
 * left.
 */
using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Shared.Protocol.Identity;
using Shared.Protocol.Identity.Data;
using static Shared.Protocol.Identity.SocialConnectResponse;

namespace Server.Tests;

public class AccountServiceTests : ServerTest
{
    const string Email = "robin@example.com";

    /// <summary>
    /// Wrong tries are counted for the address, not for the request: three for the first request
    /// and one for the second give error 3, and the fifth in all gives 11. The superseded request
    /// asked in between answers 2 and is not counted, or the limit would come one step earlier.
    /// </summary>
    [Fact]
    public async Task An_address_has_five_tries_in_ten_minutes_however_often_it_asks_for_a_code()
    {
        await Start();
        var (first, firstCode) = await AskForCode();
        for (var i = 0; i < 3; i++)
            Assert.Equal(3, await ErrorOf("code", new { requestId = first, code = firstCode + 1 }));

        // The changed case must lead to the same address, otherwise the three tries already spent
        // would not count here.
        var (second, code) = await AskForCode("Robin@Example.com");
        Assert.Equal(2, await ErrorOf("code", new { requestId = first, code = firstCode }));
        Assert.Equal(3, await ErrorOf("code", new { requestId = second, code = code + 1 }));
        Assert.Equal(11, await ErrorOf("code", new { requestId = second, code = code + 1 }));
        Assert.Equal(2, await ErrorOf("code", new { requestId = second, code }));
        // The refusal carries the minutes still to wait, rounded up: 10 - 6.5 = 3.5 becomes the
        // text "4".
        await TravelTo(Now.AddMinutes(6.5));
        var refusal = await Call("auth", new { email = Email }, status: 400);
        Assert.Equal((11, "4"), ((int)refusal["code"]!, (string?)refusal["msg"]));

        await TravelTo(Now.AddMinutes(10.1));
        var (third, late) = await AskForCode();
        // Now has moved along with the last TravelTo, so the code is 10.1 minutes old here and is
        // refused as too late, although it is right.
        await TravelTo(Now.AddMinutes(10.1));
        Assert.Equal(4, await ErrorOf("code", new { requestId = third, code = late }));

        var (fourth, right) = await AskForCode();
        Assert.Equal(Email, (await Call("code", new { requestId = fourth, code = right }))["email"]);
        Assert.Equal(2, await ErrorOf("code", new { requestId = fourth, code = right }));
        // A good address inside a longer text is refused just like a bad one or null.
        foreach (var email in new[] { "robin@example.com\n", "../robin@example.com", "robin", null })
            Assert.Equal(1, await ErrorOf("auth", new { email }));
    }

    [Fact]
    public async Task Tokens_end_with_a_sign_out_and_none_is_stored_as_it_is()
    {
        await Start();
        var (here, there) = (await SignIn(), await SignIn());
        // A sign-out answers with two tokens. Neither passes for a signed-in session, but the
        // recovery token can be exchanged for a new session through "me" with forceReturn.
        var left = await Call("logout", new { token = here.Token });
        Assert.Equal(7, await ErrorOf("me", new { token = here.Token }));
        Assert.Equal(7, await ErrorOf("me", new { token = left["token"] }));
        Assert.Equal(7, await ErrorOf("logout", new { token = left["recoveryToken"] }));
        Assert.True((bool)(await Call("init", new { token = there.Token }))["cached"]!);

        // What one device links, the other learns at its next start.
        var back = await Call("me", new { token = left["recoveryToken"], forceReturn = true });
        await Call("google-link", new { token = back["token"], code = Proof("google") });
        Assert.Single((await Call("init", new { token = there.Token }))["links"]!);
        // Searches the raw files while the token is still accepted, so a copy kept in plain text
        // would be found. The file name serves as the failure message.
        Assert.All(Folder.Files, file => Assert.False(ServerFolder.ReadRaw(file).Contains(there.Token), file));

        await Call("logout", new { token = back["token"], logOutFromAllDevices = true });
        Assert.Equal(7, await ErrorOf("me", new { token = there.Token }));
        Assert.Equal(7, await ErrorOf("me", new { token = left["recoveryToken"] }));
    }

    [Fact]
    public async Task A_proof_opens_only_the_user_that_it_is_linked_to()
    {
        await Start();
        var (robin, marian, proof) = (await SignIn(), await SignIn("marian@example.com"), Proof("google"));
        // From here on the outside account belongs to robin. Error 9 then means that it is taken
        // by another user, and 8 that the user already has a different one of the same service.
        var link = await Call("google-link", new { token = robin.Token, code = proof });
        Assert.Equal(9, await ErrorOf("google-link", new { token = marian.Token, code = proof }));
        Assert.Equal(8, await ErrorOf("google-link", new { token = robin.Token, code = Proof("google", 'b') }));
        Assert.Equal(20, await ErrorOf("googleplay", new { code = proof }));
        // The internal ID that a link shows is no proof, so knowing it must not open the user.
        Assert.Equal(6, await ErrorOf("facebook", new { facebookToken = link["internalId"] }));
        // The signature is made out to Robin while playerId says otherwise, and the mismatch is
        // refused.
        Assert.Equal(10, await ErrorOf("gamecenter", new { teamPlayerSignature = new { playerId = "another", signature = Proof("gamecenter") } }));
        Assert.Null((await Call("google", new { code = Proof("google", 'b') }))["token"]);

        // The service answers 200 to marian but must leave robin's link in place, which the next
        // sign-in shows. After robin's own unlink the same proof yields a linkToken instead.
        await Call("service-unlink", new { token = marian.Token, serviceId = link["id"], type = "google" });
        Assert.Equal(Email, (await Call("google", new { code = proof }))["email"]);
        await Call("service-unlink", new { token = robin.Token, serviceId = link["id"], type = "google" });
        Assert.NotNull((await Call("google", new { code = proof }))["linkToken"]);
    }

    [Fact]
    public async Task A_game_account_is_handed_over_only_for_the_proof_of_its_outside_account()
    {
        await Start();
        using var other = await Caller.Join(Host.Address, "another device");
        // The ID stays that of the proof with 'a' in each request, so the later request with 'b'
        // claims an account that its token does not prove.
        var (proof, id) = (Proof("facebook"), OutsideAccount.Verify("facebook", Proof("facebook"))!.Id);
        FacebookConnectRequest Request(string token, bool links = false) =>
            new() { Data = new() { AccessToken = token, FacebookUserId = id }, Override = links, IsCheckOnly = !links };

        await Refused(ErrorCode.FacebookDataMissed, new FacebookConnectRequest());
        Assert.Equal(ConnectStatus.NotConnected, (await Ask(Request(proof))).Status);
        Assert.Equal(ConnectStatus.Connected, (await Ask(Request(proof, links: true))).Status);
        Assert.Equal(ConnectStatus.AlreadyConnected, (await Ask(Request(proof))).Status);
        Assert.True(await other.Ask(Request(Proof("facebook", 'b'))) is { Status: ConnectStatus.AuthenticationFailed, Secret: null });

        // A mere check with the right proof hands out the secret of the player who holds the link.
        // That secret opens the account from any device, which is why the failed proof above must
        // come back without one.
        var found = await other.Ask(Request(proof));
        Assert.Equal((ConnectStatus.UsedByAnother, Player.Account.Secret, Constants.InitialGold), (found.Status, found.Secret, found.Gold));
        Assert.Equal(ConnectStatus.Connected, (await other.Ask(Request(proof, links: true))).Status);
        Assert.Equal((null, id), ((await Player.SignIn()).FacebookUserId, (await other.SignIn()).FacebookUserId));
    }

    [Fact]
    public async Task Only_a_registered_user_is_linked_and_rewarded_once()
    {
        await Start();
        // IsRegistered is true for the guest as well, so the server has to find out for itself who
        // is registered.
        async Task<ConnectStatus> Connect(OrvellData data) => (await Ask(new OrvellConnectRequest { IsRegistered = true, Data = data })).Status;

        var (guest, robin, marian) = (DataOf(await Call("init", new { })), await SignIn(), await SignIn("marian@example.com"));
        Assert.Equal(ConnectStatus.NotConnected, await Connect(guest));
        Assert.Equal(ConnectStatus.AuthenticationFailed, await Connect(new() { Id = robin.Id, Token = marian.Token }));
        Assert.Equal(401, (await Player.Post(new OrvellAuthenticationRequest { Data = robin })).Status);

        // The elements are evaluated from left to right: robin is linked, then marian, and then
        // robin asks again.
        Assert.Equal([ConnectStatus.Connected, ConnectStatus.Connected, ConnectStatus.AlreadyConnected],
            [await Connect(robin), await Connect(marian), await Connect(robin)]);
        Assert.Single((await Ask(new MailListRequest())).Mails, mail => mail.Type == MailType.OrvellLinkReward);
        // Either linked user opens the same game, and the answer names robin's ID although marian
        // signs in.
        var signIn = await Ask(new OrvellAuthenticationRequest { Data = marian });
        Assert.Equal((Player.Account.CharacterId, $"{robin.Id}", true), (signIn.CharacterId, signIn.OrvellId, signIn.OrvellIdLinkRewardSent));
    }

    [Fact]
    public async Task An_Orvell_ID_changes_its_game_only_when_told_to_and_brings_no_game_a_second_gift()
    {
        await Start();
        using var other = await Caller.Join(Host.Address, "another device");
        var robin = await SignIn();
        OrvellConnectRequest Request(bool links = false, bool overrides = false) => new() { Data = robin, IsCheckOnly = !links, Override = overrides };

        Assert.Equal(ConnectStatus.NotConnected, (await Ask(Request())).Status);
        Assert.Equal(ConnectStatus.Connected, (await Ask(Request(links: true))).Status);
        var found = await other.Ask(Request(links: true));
        Assert.Equal((ConnectStatus.UsedByAnother, false, false), (found.Status, found.HasOtherLink, found.IsCallerLinked));
        // The ID moves to the other game and back twice. The reward mark stays on the game that
        // loses the link, so a return brings no second letter.
        for (var i = 0; i < 2; i++)
        {
            Assert.Equal(ConnectStatus.Connected, (await other.Ask(Request(links: true, overrides: true))).Status);
            Assert.True(await Player.SignIn() is { OrvellId: null, OrvellIdLinkRewardSent: true });
            Assert.Equal(ConnectStatus.Connected, (await Ask(Request(links: true, overrides: true))).Status);
        }

        foreach (var caller in new[] { Player, other })
            Assert.Single((await caller.Ask(new MailListRequest())).Mails, mail => mail.Type == MailType.OrvellLinkReward);
    }

    /// <summary>
    /// Another secret character makes a different outside account under the same name.
    /// </summary>
    static string Proof(string service, char secret = 'a') => $"{service}.Robin.{new string(secret, 64)}";

    static OrvellData DataOf(JObject account) => new() { Id = (ulong)account["id"]!, Token = (string)account["token"]! };

    /// <summary>
    /// Checks the status before parsing and shows the whole answer on failure. The address must end
    /// with a slash, because "v1" is appended directly.
    /// </summary>
    async Task<JObject> Call(string name, object request, int status = 200)
    {
        var answer = await Player.Post($"{Host.AccountServiceAddress}v1/{name}", JsonConvert.SerializeObject(request));
        Assert.True(answer.Status == status, $"{name}: {answer}");
        return JObject.Parse(answer.Body);
    }

    async Task<int> ErrorOf(string name, object request) => (int)(await Call(name, request, status: 400))["code"]!;

    async Task<(string RequestId, int Code)> AskForCode(string email = Email)
    {
        var requestId = (string)(await Call("auth", new { email }))["requestId"]!;
        // Single fails unless the folder holds exactly one letter, so an earlier one must be gone
        // or overwritten by now.
        var letter = File.ReadAllText(Directory.GetFiles(Path.Combine(Folder.Data, "mail")).Single());
        // The code is the line made of six digits alone. As an int it loses leading zeros: 012345
        // is sent as 12345.
        return (requestId, int.Parse(Regex.Match(letter, @"(?m)^\d{6}$").Value));
    }

    async Task<OrvellData> SignIn(string email = Email)
    {
        var (requestId, code) = await AskForCode(email);
        return DataOf(await Call("code", new { requestId, code }));
    }
}
