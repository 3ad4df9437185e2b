/*
 * Checks that a call sent again under the same CallId acts once, whether its answer was lost or
 * the server was killed or stopped in between. SwitchFaults makes chosen paths fail, Lose sends a
 * call and expects the failure, and Purchases reads from the crystals how many purchases really
 * happened. That count works because the constructor sets the price to one crystal. Most tests
 * talk to the Host of the test itself; those that kill or stop the server run it as a separate
 * process with StartAlone.
 */
using System.Diagnostics;
using System.Net.Http;
using Server.Storage;
using Shared.Protocol.Notify;
using Xunit.Abstractions;

namespace Server.Tests;

/// <summary>Answers that get lost and calls that come again, and the switches that make it happen.</summary>
public sealed class FaultTests : ServerTest
{
    readonly MarketOfferPurchaseRequest purchase;
    readonly ITestOutputHelper output;

    public FaultTests(ITestOutputHelper output)
    {
        this.output = output;
        var pack = GoldPack;
        pack.Cost = 1;
        // Has to be set before the account is made, as Purchases measures from this value. Tests
        // that need another amount replace it before they start the server.
        Constants.InitialCrystal = 1000;
        purchase = new() { OfferDescriptorId = pack.Id };
    }

    /// <summary>
    /// Whichever way the answer is lost, the caller sees the same exception and cannot tell whether
    /// the purchase was made. The outcome has to be the same for all three.
    /// </summary>
    [Theory]
    [InlineData("DropBefore")]
    [InlineData("DropAfter")]
    [InlineData("Half")]
    public async Task A_call_whose_answer_was_lost_acts_once_however_often_it_comes(string kind)
    {
        await Start();
        Player.CallId = "run-1";
        await Lose(purchase, kind);
        await Lose(purchase, kind);
        // A new sign-in comes between the attempts, and the purchase must still be recognised as
        // the same call.
        await Player.SignIn();
        // The resend has to carry the full delta, even if an earlier attempt already made the
        // charge.
        Assert.Equal(-1, (await Delta(purchase)).Crystal);

        // Without an id the same request is a new purchase, so the total becomes 2.
        Player.CallId = null;
        await Ask(purchase);
        Assert.Equal(2, await Purchases(Player));
    }

    /// <summary>
    /// The same id makes one purchase and a different id makes two. An empty id counts as none: in
    /// the last row both calls carry it, and both are carried out.
    /// </summary>
    [Theory]
    [InlineData("run-1", 1)]
    [InlineData("run-2", 2)]
    [InlineData("", 2)]
    public async Task Only_the_id_makes_a_resend_whatever_came_between(string secondId, int purchases)
    {
        await Start();
        Player.CallId = secondId == "" ? "" : "run-1";
        await Lose(purchase, "DropAfter");

        Player.CallId = null;
        // Post does not insist on success, so this call may be refused. It only has to come
        // between the two attempts, like the fight and the profile.
        await Player.Post(new RenameRequest());
        await Win(1);
        await Profile();

        Player.CallId = secondId;
        await Ask(purchase);
        Assert.Equal(purchases, await Purchases(Player));
        // Where two purchases were made, the answer to the first never arrived. Its change cannot
        // be summed from answers and is read from the server instead.
        await ResetMirror();
    }

    [Fact]
    public async Task An_id_counts_for_its_account_only_and_not_after_a_refusal()
    {
        Constants.InitialCrystal = 0;
        await Start();
        using var other = await Caller.Join(Host.Address, "another device");
        // Both accounts use the same id, with 64 characters, the greatest length that is accepted.
        Player.CallId = other.CallId = new string('x', 64);
        await Refused(ErrorCode.NotEnoughCrystal, purchase);
        await Fight(new() { GainedCrystal = 1 });
        // The id was refused a moment ago for lack of crystals. With one crystal gained it must go
        // through, so a refusal is not kept as the answer to an id.
        await Ask(purchase);
        // The other account has no crystals. It must get its own refusal, not the stored answer of
        // the first account.
        Assert.Equal(400, (await other.Post(purchase)).Status);

        // One more character makes 65, and the call is refused before any purchase.
        Player.CallId += "x";
        await Refused(ErrorCode.UnknownError, purchase);
        Player.CallId = null;
    }

    [Fact]
    public async Task Only_the_last_answers_that_changed_something_are_stored()
    {
        await Start();
        // Five more purchases than are kept, so the oldest five answers have to go.
        for (var i = 0; i < CallAnswers.KeptPerAccount + 5; i++)
            await Ask(purchase);
        const string count = "SELECT count(*) FROM call_answers WHERE call LIKE '%/purchase'";
        Assert.Equal((long)CallAnswers.KeptPerAccount, Sql.Run(Folder.DatabaseFile, count));

        // On a slow machine one of these may renew the time of the last activity.
        for (var i = 0; i < 10; i++)
            await Profile();
        // Reading a profile normally changes nothing and is not stored. If one of the ten does
        // renew the time, its answer pushes out one purchase, hence the lower bound.
        Assert.InRange((long)Sql.Run(Folder.DatabaseFile, count)!, CallAnswers.KeptPerAccount - 1, CallAnswers.KeptPerAccount);
    }

    [Fact]
    public async Task Flags_whose_answer_was_lost_come_with_the_resend_and_newer_ones_after_it()
    {
        await Start();
        Player.CallId = "run-1";
        await Lose(new ChangesRequest(), "DropAfter");
        // These flags are set after the lost answer was made. long.MinValue sets the top bit
        // alone, which shows that a flag in the sign bit survives too.
        Host.EditPlayer("a device", player => player.Notify(NotifyFlags.QuestsUpdated | (NotifyFlags)long.MinValue));
        // Still under run-1, so the old answer comes back: NewMail is in it and the new top bit is
        // not.
        Assert.Equal(NotifyFlags.NewMail | NotifyFlags.QuestsUpdated, await Changes());

        Player.CallId = null;
        // The order of the two calls matters. The first one without an id fetches the newer flags
        // and clears them, so the second finds none.
        Assert.Equal((NotifyFlags.QuestsUpdated | (NotifyFlags)long.MinValue, NotifyFlags.None), (await Changes(), await Changes()));
    }

    [Fact]
    public async Task A_resent_sign_in_counts_once_and_still_needs_the_secret()
    {
        await Start();
        await Player.SignIn();
        Player.CallId = "run-1";
        // Start made the first sign-in and the line above the id the second. This is the third,
        // sent twice, so both answers report the third session.
        var (first, second) = (await Player.SignIn(), await Player.SignIn());
        Assert.All([first, second], answer => Assert.Equal([AnalyticsEvent.InstallDaySession3], answer.AnalyticsDelta!.Events));
        // The id is still run-1, yet without the secret the stored answer is not given out.
        Assert.Equal(401, (await Player.Post(new Shared.Protocol.Identity.GuestAuthenticationRequest { AccountId = Player.Account.AccountId })).Status);
        // Four sign-ins succeeded, but the resent one counts once, which leaves 3.
        Host.EditPlayer("a device", player => Assert.Equal(3, player.State.SignIns));
    }

    /// <summary>The variable TOLVANE_KILLS makes it a long run.</summary>
    [Fact]
    public async Task A_server_that_is_killed_again_and_again_charges_and_grants_each_purchase_once()
    {
        var kills = int.Parse(Environment.GetEnvironmentVariable("TOLVANE_KILLS") ?? "5");
        Constants.InitialCrystal = 1_000_000;
        GoldPack.BundleGroup = Reward(Some(LootItemType.Gold, 10));
        var (process, address) = await Folder.StartAlone();
        using var first = await Caller.Join(address);

        // The first two hold what the answers received so far add up to. The last counts kills
        // that struck after a purchase was saved but before its answer arrived.
        var (acknowledged, gold, resendsOfDone) = (0, Constants.InitialGold, 0);
        for (var kill = 0; ; kill++)
        {
            // The token from before the first kill is used throughout, so sessions have to outlive
            // the process.
            using var client = new Caller(address) { Token = first.Token };
            if (await Purchases(client) > acknowledged)
                resendsOfDone++;

            // The first one is the resend of the call that the kill has cut off.
            await Buy(client);
            var inventory = (await client.Profile()).Inventory;
            // Checked after the resend, when server and client must agree again. A purchase made
            // twice would show as a missing crystal and extra gold.
            Assert.Equal((Constants.InitialCrystal - acknowledged, gold), (inventory.Crystal, inventory.Gold));
            // Leaves after the check and before another kill, so the state after the last kill is
            // checked too.
            if (kill == kills)
                break;

            // A random wait of up to 59 milliseconds lets the kill strike at different points of a
            // purchase.
            var killing = Task.Delay(Random.Shared.Next(60)).ContinueWith(_ => process.Kill());
            // The loop has no end of its own: it stops when the killed server makes a call fail.
            await Assert.ThrowsAnyAsync<Exception>(async () =>
            {
                while (true)
                    await Buy(client);
            });
            await killing;
            // The old process must be gone before the next one opens the same folder.
            await process.WaitForExitAsync();
            (process, address) = await Folder.StartAlone();
        }

        output.WriteLine($"{kills} kills, {acknowledged} purchases; {resendsOfDone} resends found their purchase made.");

        // The counter moves on only after an answer. A purchase that was cut off therefore keeps
        // its number, and the next round sends it again under the same id.
        async Task Buy(Caller client)
        {
            client.CallId = $"run-{acknowledged}";
            gold += (await client.Ask(purchase)).InventoryDelta!.Gold;
            acknowledged++;
            client.CallId = null;
        }
    }

    [Fact]
    public async Task A_server_that_stood_still_acts_once_on_all_attempts_of_a_call()
    {
        // The signals and /proc used below are those of Linux; elsewhere the test ends here
        // without checking anything.
        if (!OperatingSystem.IsLinux())
            return;

        var (process, address) = await Folder.StartAlone();
        using var player = await Caller.Join(address);

        player.CallId = "run-1";
        await Process.Start("sh", ["-c", $"kill -STOP {process.Id}"]).WaitForExitAsync();

        // On a busy machine the signal takes a while; it has reached all threads when the first one stands.
        while (!File.ReadAllText($"/proc/{process.Id}/status").Contains("(stopped)"))
            await Task.Delay(10);
        // The system still accepts connections for a stopped process, so both attempts can wait
        // there although their callers have given up.
        for (var attempt = 0; attempt < 2; attempt++)
        {
            using var impatient = new Caller(address) { Token = player.Token, CallId = player.CallId };
            impatient.Http.Timeout = TimeSpan.FromSeconds(0.3);
            await Assert.ThrowsAnyAsync<OperationCanceledException>(() => impatient.Post(purchase));
        }

        // Sent while the server still stands and awaited only after it runs again; awaiting it
        // here would block.
        var last = player.Ask(purchase);
        await Process.Start("sh", ["-c", $"kill -CONT {process.Id}"]).WaitForExitAsync();
        await last;
        Assert.Equal(1, await Purchases(player));
    }

    [Fact]
    public async Task Calls_of_one_account_at_once_spend_no_more_than_there_is()
    {
        Constants.InitialCrystal = 10;
        await Start();
        var answers = await Task.WhenAll(Enumerable.Range(0, 30).Select(_ => Player.Post(purchase)));
        // Thirty calls compete for ten crystals, so exactly ten may succeed and the other twenty
        // are refused.
        Assert.Equal((10, 20), (answers.Count(answer => answer.Status == 200), answers.Count(answer => answer.Body == """{"Code":3}""")));
        Assert.Equal(0, (await ResetMirror()).Inventory.Crystal);
    }

    /// <summary>
    /// A status alone comes with an empty body, a code alone comes as status 400 with the code in
    /// the body, and Nonsense is a success whose body is no valid answer.
    /// </summary>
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
        // Nothing was bought, as the switched answer replaces the call. Reading the profile uses
        // another path and does not use up one of the two faults.
        Assert.Equal(0, await Purchases(Player));
        Assert.Equal((thenStatus, thenBody), await Player.Post(purchase));
        // Two calls have failed, so the third reaches the real purchase.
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

    /// <summary>
    /// In turn: broken JSON, an empty entry, a misspelt name, and an offset that fits a TimeSpan
    /// but would lead past the last date a DateTime can hold.
    /// </summary>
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
        // Takes the oldest line of the log, so this also fails if something else was logged
        // before.
        Assert.True(Folder.Logged.TryDequeue(out var line) && line.Contains("switches.json"));
    }

    /// <summary>
    /// Sets a fault for the path of this request and uses it up with one call. Callers rely on the
    /// next call to that path getting through.
    /// </summary>
    async Task Lose(object request, string kind)
    {
        SwitchFaults(new { Path = Caller.AddressOf(request.GetType()), Kind = kind });
        await Assert.ThrowsAsync<HttpRequestException>(() => Player.Post(request));
    }

    /// <summary>
    /// Right only while a purchase costs one crystal and nothing else changes the caller's
    /// crystals.
    /// </summary>
    async Task<int> Purchases(Caller caller) => Constants.InitialCrystal - (await caller.Profile()).Inventory.Crystal;
}
