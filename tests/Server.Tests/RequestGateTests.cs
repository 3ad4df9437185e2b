using System.Net.Http;
using System.Net.Sockets;
using System.Reflection;
using System.Text;
using System.Text.RegularExpressions;
using Shared.Json;
using Shared.Protocol.Clans;
using Shared.Protocol.Identity;
using HttpCallAttribute = Shared.Protocol.HttpCallAttribute;
using ServerHeaders = Shared.Protocol.ServerHeaders;

namespace Server.Tests;

/// <summary>Routing, and how requests are refused that the game would never send.</summary>
public sealed class RequestGateTests : ServerTest
{
    const string RefusedPlainly = """{"Code":0}""";

    static readonly Type[] Requests = [.. typeof(PingRequest).Assembly.GetTypes().Where(type => type.GetCustomAttribute<HttpCallAttribute>() is not null)];

    static readonly Regex NeverSent = new(
        "/(apple|debug|googleplaytogether|general|gpt|daily)/|authenticate/(gamecenter|googleplay|facebook)|/clan/sample|v1/clan/search"
        + "|availability/action$|profile/cached|language/set|market/battle/get|battle/purchase");

    static readonly Regex Open = new("/ping|/metadata|/register|/authenticate/");

    [Fact]
    public async Task Every_request_is_answered_refused_or_unknown_as_the_client_expects()
    {
        await Start();
        using var stranger = new Caller(Host.Address) { Token = "of the last run" };
        foreach (var path in Requests.Select(Caller.AddressOf))
        {
            var (status, body) = await Player.Post(path, "{}");
            if (NeverSent.IsMatch(path))
                Assert.Equal((path, 404), (path, status));
            else if (!Regex.IsMatch(path, "/register|/authenticate/|/token/link"))
                Assert.True(status == 200 || (status == 400 && body != RefusedPlainly), path);

            var expected = status == 404 || Open.IsMatch(path) ? status : 401;
            Assert.Equal((path, expected), (path, (await stranger.Post(path, "{}")).Status));
        }

        Assert.Equal(24 + 2, Requests.Select(Caller.AddressOf).Count(NeverSent.IsMatch));
        Assert.Matches("""^\(400, \{"code":10,"msg":".+"\}\)$""", $"{await Player.Post(Host.AccountServiceAddress + "v1/apple-link", "{}")}");
        await ResetMirror();
    }

    [Fact]
    public async Task A_player_without_a_clan_gets_answers_with_nothing_in_them()
    {
        await Start();
        Assert.Null((await Ask(new ClanStatusRequest())).Clan);
        Assert.True(await Ask(new ClanJoinStatusRequest()) is { Joins: [], Rejects: [] });
    }

    [Theory]
    [InlineData("POST /lobby/api/v1/diagnostics/ping", "127.0.0.1", "application/json", 200)]
    [InlineData("POST /lobby/api/v1/diagnostics/ping", "localhost", "Application/JSON; charset=utf-8", 200)]
    [InlineData("POST /lobby/api/v1/diagnostics/ping", "127.0.0.1", "text/plain; application/json", 415)]
    [InlineData("POST /lobby/api/v1/diagnostics/ping", "127.0.0.1", null, 415)]
    [InlineData("POST /orvell/v1/init", "127.0.0.1", "application/x-www-form-urlencoded", 415)]
    [InlineData("POST /lobby/api/v1/diagnostics/ping", "localhost.evil.example", "application/json", 403)]
    [InlineData("GET /settings", "evil.example", null, 403)]
    [InlineData("GET /%0Aa-forged-line-for-the-log", "xn--a", null, 403)]
    [InlineData("GET /settings", "127.0.0.1", null, 200)]
    [InlineData("OPTIONS /lobby/api/v1/diagnostics/ping", "127.0.0.1", "application/json", 404)]
    [InlineData("GET /lobby/api/v1/diagnostics/ping", "127.0.0.1", "application/json", 404)]
    [InlineData("POST /Lobby/api/v1/diagnostics/ping", "127.0.0.1", "application/json", 404)]
    [InlineData("POST /orvell/v1/other", "127.0.0.1", "application/json", 404)]
    [InlineData("GET /assets/00000000000000000000000000000000", "127.0.0.1", null, 404)]
    [InlineData("GET /assets/..%2Fsecrets.key", "127.0.0.1", null, 404)]
    public async Task Only_JSON_sent_to_this_machine_by_its_name_gets_in(string call, string host, string? contentType, int status)
    {
        await Start();
        using var message = new HttpRequestMessage(new(call.Split(' ')[0]), call.Split(' ')[1]) { Content = new ByteArrayContent("{}"u8.ToArray()) };
        message.Headers.TryAddWithoutValidation("Host", host);
        message.Headers.Add("Origin", "https://evil.example");
        if (contentType is not null)
            message.Content.Headers.TryAddWithoutValidation("Content-Type", contentType);

        using var answer = await Player.Http.SendAsync(message);
        Assert.Equal(status, (int)answer.StatusCode);
        Assert.DoesNotContain(answer.Headers, header => header.Key.StartsWith("Access-Control") || header.Key == ServerHeaders.Maintenance);
        AssertAbout(Now, new DateTime(long.Parse(answer.Headers.GetValues("X-Server-Ticks-Utc").Single())));
    }

    [Theory]
    [InlineData("cross-site", "no-cors", 403)]
    [InlineData("cross-site", "navigate", 200)]
    [InlineData("none", "navigate", 200)]
    public async Task A_foreign_page_shows_no_picture_of_the_server_but_may_link_to_its_pages(string site, string mode, int status)
    {
        await Start();
        Player.Http.DefaultRequestHeaders.Add("Sec-Fetch-Site", site);
        Player.Http.DefaultRequestHeaders.Add("Sec-Fetch-Mode", mode);
        using var answer = await Player.Http.GetAsync("/orvell/icons/tolvane.png");
        Assert.Equal(status, (int)answer.StatusCode);
        Player.Http.DefaultRequestHeaders.Clear();
    }

    [Fact]
    public async Task Listens_on_the_loopback_address_only()
    {
        await Start();
        Assert.StartsWith("http://127.0.0.1:", Host.Address);
        if (!OperatingSystem.IsLinux())
            return;

        // Here this is another address of the machine, and a server that listens on all would answer at it.
        using var caller = new TcpClient();
        await Assert.ThrowsAsync<SocketException>(() => caller.ConnectAsync("127.0.0.2", new Uri(Host.Address).Port));
    }

    [Fact]
    public async Task What_cannot_be_read_is_refused()
    {
        await Start();
        var items = string.Join(',', Enumerable.Repeat(ProtocolJson.Write(ObjectId.Empty), 1001));
        string[] bodies =
        [
            "", "null", "[", "7", "{}{}", """{"ItemIds":["x"]}""", """{"ItemIds":[null]}""", $$"""{"ItemIds":[{{items}}]}""",
            """{"$type":"System.IO.FileInfo, System.Runtime"}""", """{"$type":"Shared.Types.Dtos.ResourceItemDto, Protocol"}""",
            """{"$type":null}""", $$"""{"Deep":{{new string('[', 100)}}{{new string(']', 100)}}}""",
        ];
        foreach (var body in bodies)
            Assert.Equal((400, RefusedPlainly), await Player.Post(Caller.AddressOf(typeof(FuseEquipmentRequest)), body));

        // Asking first, as the server doesn't wait for the end of a body that is too large.
        Player.Http.DefaultRequestHeaders.ExpectContinue = true;
        Assert.Equal((400, RefusedPlainly), await Player.Post(new MetadataRequest { Version = new('1', 1 << 20) }));
    }

    [Fact]
    public async Task No_value_in_any_field_makes_the_server_fail()
    {
        await Start();
        await Ask(new BattleBeginRequest { Chapter = 1, Mission = 1 });
        string[] values =
        [
            "null", "-2147483648", "2147483647", "99999999999999999999999", "1e400", "true",
            "\"\"", "\"\\ud800\"", "\"-10675199.02:48:05\"", "{}", "[null]", "[{}]",
        ];
        foreach (var request in Requests)
            foreach (var field in request.GetProperties())
                foreach (var value in values)
                {
                    var (path, body) = (Caller.AddressOf(request), $$"""{"Chapter":1,"Mission":1,"{{field.Name}}":{{value}}}""");
                    Assert.True((await Player.Post(path, body)).Status is 200 or 400 or 401 or 404, $"{path} {body}");
                }

        await ResetMirror();
    }

    [Fact]
    public async Task The_things_of_another_account_are_unknown()
    {
        await Start();
        using var other = await Caller.Join(Host.Address, "another device");
        var theirs = Equipment((await other.Profile()).Inventory.Items)[0];
        await Refused(ErrorCode.InventoryItemNotFound, new ResolveItemRequest { ItemId = theirs.Id });

        await Fight(new() { GainedItems = [theirs] });
        await Ask(new ResolveItemRequest { ItemId = theirs.Id });
        Assert.Equivalent(theirs, Equipment((await other.Profile()).Inventory.Items)[0]);
    }

    [Theory]
    [InlineData(null, 24 * 60)]
    [InlineData("00:10:00", 10)]
    public async Task A_token_lasts_its_time_whatever_sign_ins_follow(string? lifetime, int minutes)
    {
        await Start();
        void SetClock(int later) => Folder.Switch(new { TokenLifetime = lifetime, ClockOffset = TimeSpan.FromMinutes(later) });
        SetClock(0);
        using var early = await Caller.Join(Host.Address, "another device");
        SetClock(minutes - 2);
        using var late = await Caller.Join(Host.Address, "another device");
        await early.Profile();

        SetClock(minutes);
        Assert.Equal((401, 200), ((await early.Post(new ProfileRequest())).Status, (await late.Post(new ProfileRequest())).Status));
        SwitchFaults();
    }

    [Fact]
    public async Task A_token_whose_character_is_gone_is_told_so()
    {
        await Start();
        using var other = await Caller.Join(Host.Address, "another device");
        Sql.Run(Folder.DatabaseFile, $"DELETE FROM accounts WHERE id = '{other.Account.AccountId}'");
        Assert.Equal((400, """{"Code":56}"""), await other.Post(new ProfileRequest()));
    }

    [Fact]
    public async Task No_file_holds_a_token_a_secret_or_a_device_id_and_the_key_is_the_owners_alone()
    {
        await Start();
        await Player.Post(Host.AccountServiceAddress + "v1/init", """{"deviceId":"a device"}""");
        await Start();
        await Win(1);
        foreach (var file in Folder.Files)
        {
            var text = ServerFolder.ReadRaw(file);
            Assert.False(text.Contains("a device"), file);
            foreach (var secret in new[] { Player.Token!, Player.Account.Secret })
                Assert.False(text.Contains(secret) || text.Contains(Encoding.Latin1.GetString(Convert.FromHexString(secret))), file);
        }

        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(Folder.Data, "secrets.key")));
    }
}
