using System.Diagnostics;
using System.Net.Http;
using Shared.Protocol.Notify;

namespace Server.Tests;

/// <summary>Answers that get lost and calls that come again, and the switches that make it happen.</summary>
public sealed class FaultTests : ServerTest
{
    readonly MarketOfferPurchaseRequest purchase;

    public FaultTests()
    {
        var pack = GoldPack;
        (pack.Cost, Constants.InitialCrystal) = (1, 1000);
        purchase = new() { OfferDescriptorId = pack.Id };
    }

    [Theory]
    [InlineData("DropBefore")]
    [InlineData("DropAfter")]
    [InlineData("Half")]
    public async Task A_call_whose_answer_was_lost_acts_once_however_often_it_comes(string kind)
    {
        await Start();
        await Lose(purchase, kind);
        await Lose(purchase, kind);
        await Player.SignIn();
        Assert.Equal(-1, (await Delta(purchase)).Crystal);

        // This time the answer has arrived, so the player wants another.
        await Ask(purchase);
        Assert.Equal(2, await Purchases(Player));
    }

    [Theory]
    [InlineData("the profile")]
    [InlineData("a question")]
    [InlineData("a refused call")]
    public async Task After_any_other_call_the_same_one_is_a_new_one(string between)
    {
        await Start();
        await Lose(purchase, "DropAfter");
        await Player.Post(between switch { "the profile" => new ProfileRequest(), "a question" => new CampaignRequest(), _ => new RenameRequest() });
        await Ask(purchase);
        Assert.Equal(2, await Purchases(Player));
        await ResetMirror();
    }

    [Fact]
    public async Task Flags_are_cleared_only_by_an_answer_that_has_gone_out()
    {
        await Start();
        await Lose(new ChangesRequest(), "DropAfter");
        await Profile();
        Assert.Equal((NotifyFlags.QuestsUpdated, NotifyFlags.None), (await Changes(), await Changes()));
    }

    [Fact]
    public async Task A_lost_answer_outlives_a_killed_server()
    {
        SwitchFaults();
        var (process, address) = await Folder.StartAlone();
        using var player = await Caller.Join(address);
        await Lose(purchase, "DropAfter", player);
        process.Kill();
        await process.WaitForExitAsync();

        SwitchFaults();
        using var returned = new Caller((await Folder.StartAlone()).Address) { Token = player.Token };
        Assert.Equal(-1, (await returned.Ask(purchase)).InventoryDelta!.Crystal);
        Assert.Equal(1, await Purchases(returned));
    }

    [Fact]
    public async Task A_server_that_stood_still_acts_on_none_of_the_attempts_that_were_given_up()
    {
        if (!OperatingSystem.IsLinux()) return;

        var (process, address) = await Folder.StartAlone();
        using var player = await Caller.Join(address);

        // A first call is slow, which would give the server time to hear of the closed connections.
        await player.Ask(purchase);
        await player.Profile();
        await Process.Start("sh", ["-c", $"kill -STOP {process.Id}"]).WaitForExitAsync();

        // On a busy machine the signal takes a while; it has reached all threads when the first one stands.
        while (!File.ReadAllText($"/proc/{process.Id}/status").Contains("(stopped)")) await Task.Delay(10);
        for (var attempt = 0; attempt < 2; attempt++)
        {
            using var impatient = new Caller(address) { Token = player.Token };
            impatient.Http.Timeout = TimeSpan.FromSeconds(0.3);
            await Assert.ThrowsAnyAsync<OperationCanceledException>(() => impatient.Post(purchase));
        }

        var last = player.Ask(purchase);
        await Process.Start("sh", ["-c", $"kill -CONT {process.Id}"]).WaitForExitAsync();
        await last;
        Assert.Equal(2, await Purchases(player));
    }

    [Fact]
    public async Task Calls_of_one_account_at_once_spend_no_more_than_there_is()
    {
        Constants.InitialCrystal = 10;
        await Start();
        var answers = await Task.WhenAll(Enumerable.Range(0, 30).Select(_ => Player.Post(purchase)));
        Assert.Equal((10, 20), (answers.Count(answer => answer.Status == 200), answers.Count(answer => answer.Body == """{"Code":3}""")));
        Assert.Equal(0, (await ResetMirror()).Inventory.Crystal);
    }

    [Theory]
    [InlineData("Status", 401, null, 401, "")]
    [InlineData("Status", 409, null, 409, "")]
    [InlineData("Status", 500, null, 500, "")]
    [InlineData("Status", 503, null, 503, "")]
    [InlineData("Status", 504, null, 504, "")]
    [InlineData("Status", null, 127, 400, """{"Code":127}""")]
    [InlineData("Nonsense", null, null, 200, "<html>Welcome!</html>")]
    public async Task A_switched_answer_takes_the_place_of_so_many_calls_to_its_path(string kind, int? status, int? code, int thenStatus, string thenBody)
    {
        await Start();
        SwitchFaults(new { Path = "/lobby/*/offer/*", Calls = 2, Kind = kind, Status = status, Code = code });
        Assert.Equal((thenStatus, thenBody), await Player.Post(purchase));
        Assert.Equal(0, await Purchases(Player));
        Assert.Equal((thenStatus, thenBody), await Player.Post(purchase));
        await Ask(purchase);
    }

    [Fact]
    public async Task Downloads_and_the_account_service_can_fail_too()
    {
        await Start();
        SwitchFaults(new { Path = "/settings", Status = 503 }, new { Path = "*/init", Kind = "Half" });
        Assert.Equal(503, (int)(await Player.Http.GetAsync("/settings")).StatusCode);
        await Assert.ThrowsAsync<HttpRequestException>(() => Player.Post(Host.AccountServiceAddress + "v1/init", "{}"));
    }

    [Theory]
    [InlineData("""{"Faults":[""")]
    [InlineData("""{"Faults":[null]}""")]
    [InlineData("""{"ClockOfset":"01:00:00"}""")]
    [InlineData("""{"ClockOffset":"9999999.00:00:00"}""")]
    public async Task A_mistake_in_the_switches_is_logged_and_changes_nothing(string text)
    {
        await Start();
        Folder.Switch(text);
        AssertAbout(Now, (await Ask(new TimeRequest())).Time);
        Assert.True(Folder.Logged.TryDequeue(out var line) && line.Contains("switches.json"));
    }

    async Task Lose(object request, string kind, Caller? caller = null)
    {
        SwitchFaults(new { Path = Caller.AddressOf(request.GetType()), Kind = kind });
        await Assert.ThrowsAsync<HttpRequestException>(() => (caller ?? Player).Post(request));
    }

    async Task<int> Purchases(Caller caller) => Constants.InitialCrystal - (await caller.Profile()).Inventory.Crystal;
}
