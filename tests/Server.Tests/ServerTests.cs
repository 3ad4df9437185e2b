/*
 * Runs a server on a temporary folder and speaks to it over HTTP, to check repeated calls,
 * sign-in, restarts, damaged data, game rules and load. A test starts the server, connects a
 * Client and compares the answers with the numbers of SmallSettings: a new player has 600 gold and
 * 50 crystals, and the gold pack trades 10 crystals for 100 gold. Post gives the status and body,
 * Ask the content of a good answer, and Refused expects an error code. Faults and the clock are
 * set through the switch file while the server runs, so a short wait comes before the call that
 * relies on them.
 */
using System.Net.Http;
using System.Security.Cryptography;
using Shared.Json;
using Shared.Protocol.Clans;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;
using Shared.Protocol.Notify;

namespace Server.Tests;

public sealed class ServerTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so no two cases share accounts or a database.
    /// The servers are locals of the tests and have ended by the time the folder is deleted.
    /// </summary>
    readonly ServerFolder folder = new();

    public void Dispose() => folder.Dispose();

    /// <summary>
    /// In each case the client sees a failed request and can't tell whether the purchase was
    /// booked. The same request sent again must bring the full answer and be charged once: 50 - 10
    /// = 40 crystals.
    /// </summary>
    [Theory]
    [InlineData("""{"Kind":"DropAfter"}""")]
    [InlineData("""{"Kind":"Half"}""")]
    [InlineData("""{"Kind":"DropBefore"}""")]
    public async Task A_repeated_call_acts_once(string fault)
    {
        await using var server = await folder.Start();
        using var player = await Client.SignIn(server.Address);
        var purchase = new MarketOfferPurchaseRequest { OfferDescriptorId = SmallSettings.GoldPack };

        folder.Switch($$"""{"Faults":[{"Path":"*/offer/purchase",{{fault[1..]}}]}""");
        // Without this pause the purchase could get through before the running server has taken up
        // the fault.
        await Task.Delay(100);
        await Assert.ThrowsAnyAsync<HttpRequestException>(() => player.Post(purchase));

        Assert.Equal((100, -10), await player.Ask(purchase) is { InventoryDelta: { } delta } ? (delta.Gold, delta.Crystal) : default);
        Assert.Equal(40, (await player.Profile()).Inventory.Crystal);
        // The answer has arrived by now, so the same request is a new purchase: 40 - 10 = 30.
        await player.Ask(purchase);
        Assert.Equal(30, (await player.Profile()).Inventory.Crystal);
    }

    /// <summary>
    /// The first lost purchase takes the crystals from 50 to 40, and the restarted server hands out
    /// its answer without charging again. The second loss leaves 30. Then the profile is read,
    /// which already shows that purchase, so the same request buys anew and leaves 20.
    /// </summary>
    [Fact]
    public async Task A_lost_answer_survives_a_restart_but_not_a_new_profile()
    {
        await using var server = await folder.Start();
        using var player = await Client.SignIn(server.Address);
        var purchase = new MarketOfferPurchaseRequest { OfferDescriptorId = SmallSettings.GoldPack };
        async Task LoseAnswer(Client client)
        {
            folder.Switch("""{"Faults":[{"Path":"*/offer/purchase","Kind":"DropAfter"}]}""");
            await Task.Delay(100);
            await Assert.ThrowsAnyAsync<HttpRequestException>(() => client.Post(purchase));
            // Clears the fault, so that the next server starts without one and the repeated
            // purchase gets its answer.
            folder.Switch("{}");
        }

        await LoseAnswer(player);
        // The await using above disposes the server once more at the end, so DisposeAsync has to
        // bear a second call.
        await server.DisposeAsync();

        await using var next = await folder.Start();
        // Carries on with the old token instead of signing in, so the token has to outlast the
        // restart as well.
        using var returned = new Client(next.Address) { Token = player.Token };
        Assert.Equal(100, (await returned.Ask(purchase)).InventoryDelta!.Gold);
        await LoseAnswer(returned);
        Assert.Equal(30, (await returned.Profile()).Inventory.Crystal);
        await returned.Ask(purchase);
        Assert.Equal(20, (await returned.Profile()).Inventory.Crystal);
    }

    [Fact]
    public async Task Only_the_right_token_opens_an_account()
    {
        await using var server = await folder.Start();
        using var player = await Client.SignIn(server.Address);
        using var other = await Client.SignIn(server.Address, "another device");
        Assert.NotEqual(player.Account.AccountId, other.Account.AccountId);

        // The id and the secret are both real, but belong to different accounts.
        var forged = new GuestAuthenticationRequest { AccountId = player.Account.AccountId, Secret = other.Account.Secret };
        Assert.Equal(401, (await other.Post(forged)).Status);
        Assert.Equal(401, (await other.Post(new GuestAuthenticationRequest())).Status);

        var item = (await player.Profile()).Inventory.Items.OfType<EquipmentItemDto>().First();
        // The item exists, but in the inventory of the first player; to anyone else it is simply
        // not found.
        await other.Refused(ErrorCode.InventoryItemNotFound, new ResolveItemRequest { ItemId = item.Id });

        // One second more than a day: the token that fetched the profile above is now too old.
        folder.Switch("""{"ClockOffset":"1.00:00:01"}""");
        await Task.Delay(100);
        Assert.Equal(401, (await player.Post(new ProfileRequest())).Status);
        player.Token = null;
        Assert.Equal(401, (await player.Post(new ProfileRequest())).Status);
        // A ping needs no token, while the same client has just got 401 for its profile.
        Assert.Equal(200, (await player.Post(new PingRequest())).Status);
        // Searches for the token and secret of the second player, as the first one's token has
        // been set to null.
        Assert.DoesNotContain(folder.Lines, line => line.Contains(other.Token!) || line.Contains(other.Account.Secret));
    }

    [Fact]
    public async Task Refuses_what_is_no_call_of_the_client()
    {
        await using var server = await folder.Start();
        using var player = await Client.SignIn(server.Address);
        Assert.Equal(415, (await player.Post(new PingRequest(), "text/plain")).Status);
        // These two are known to the protocol and still get 404, whereas creating a clan is
        // answered with an error code.
        Assert.Equal(404, (await player.Post(new CachedProfileRequest())).Status);
        Assert.Equal(404, (await player.Post(new ClanSearchByTextRequest())).Status);
        await player.Refused(ErrorCode.UnknownError, new ClanCreateRequest());
        // An empty body, an unclosed array, a bare number, a text that is no id and a list of 1001
        // nulls. They all get the same status and body, so the answer doesn't tell what was wrong.
        foreach (var body in new[] { "", "[", "7", """{"ItemIds":["x"]}""", $$"""{"ItemIds":[{{string.Join(',', Enumerable.Repeat("null", 1001))}}]}""" })
            Assert.Equal((400, """{"Code":0}"""), await player.Post(new FuseEquipmentRequest(), body: body));

        using var http = new HttpClient();
        // The request goes to the right address and only its Host header names another machine;
        // that alone brings 403.
        using var page = new HttpRequestMessage(HttpMethod.Get, server.Address + "/settings") { Headers = { Host = "evil.example" } };
        Assert.Equal(403, (int)(await http.SendAsync(page)).StatusCode);
        Assert.Equal(404, (int)(await http.GetAsync(server.Address + "/assets/../settings.json")).StatusCode);
    }

    [Fact]
    public async Task Serves_the_documents_that_it_announces()
    {
        await using var server = await folder.Start();
        // This client never signs in, so the metadata must be open to a caller without a token.
        using var player = new Client(server.Address);
        var metadata = await player.Ask(new MetadataRequest());
        using var http = new HttpClient();
        var settings = GameSettingsJson.Read(await http.GetStringAsync(metadata.SettingsUrl));
        Assert.Equal(metadata.SettingsVersion, settings.Version);

        var bundle = await http.GetByteArrayAsync($"{metadata.AssetsUrl}/{metadata.AssetsHash}");
        // The announced hash is the last part of the bundle's address and also its MD5.
        // ToHexString writes capitals and the comparison heeds case, so a hash in small letters
        // would fail.
        Assert.Equal(metadata.AssetsHash, Convert.ToHexString(MD5.HashData(bundle)));

        using var init = new StringContent("""{"applicationId":3,"deviceId":"a","token":null}""", System.Text.Encoding.UTF8, "application/json");
        // The path is joined on as it stands, so the announced address has to end with a slash.
        var answer = await http.PostAsync(server.AccountServiceAddress + "v1/init", init);
        // The token was sent as null and must come back as a text, hence the opening quote at the
        // end.
        Assert.Contains("\"applicationId\":3,\"token\":\"", await answer.Content.ReadAsStringAsync());
    }

    /// <summary>
    /// Both starts share a folder and a port. The second finds the first one running and passes on
    /// its address with IsOwn false; once the first has ended, the second becomes the owner without
    /// another call.
    /// </summary>
    [Fact]
    public async Task A_second_start_uses_the_running_server_and_takes_over_when_it_ends()
    {
        await using var first = await folder.Start();
        var port = new Uri(first.Address).Port;
        await using var second = await folder.Start(port);
        Assert.Equal((true, false, first.Address), (first.IsOwn, second.IsOwn, second.Address));

        using var player = await Client.SignIn(second.Address);
        await first.DisposeAsync();
        // Waits for at most 100 x 50 ms = 5 s. If the change never comes, the loop ends quietly
        // and the profile call is what fails.
        for (var tries = 0; !second.IsOwn && tries < 100; tries++) await Task.Delay(50);
        // The player signed in while the first server was the owner, so the token and the account
        // must both be good for its successor.
        Assert.Equal(600, (await player.Profile()).Inventory.Gold);
    }

    [Fact]
    public async Task A_port_of_another_program_is_named()
    {
        using var listener = new System.Net.Sockets.TcpListener(System.Net.IPAddress.Loopback, 0);
        // Port 0 lets the system choose, so the number can only be read once the listener has
        // started.
        listener.Start();
        // Accepts one connection and closes it at once, so that a caller finds a program that
        // listens but gives no answer.
        _ = listener.AcceptTcpClientAsync().ContinueWith(accepted => accepted.Result.Dispose(), TaskScheduler.Default);
        var port = ((System.Net.IPEndPoint)listener.LocalEndpoint).Port;
        Assert.Contains($"{port}", (await Assert.ThrowsAsync<ServerException>(() => folder.Start(port))).Message);
    }

    [Fact]
    public async Task A_damaged_database_is_set_aside_and_its_copy_goes_on()
    {
        var server = await folder.Start();
        Assert.Null(server.Notice);
        using var player = await Client.SignIn(server.Address);
        await server.DisposeAsync();

        var file = Path.Combine(folder.Data, "accounts.db");
        // Plain text lacks the header by which SQLite knows its files. The server has been stopped
        // before, so it neither holds the file nor writes to it afterwards.
        File.WriteAllText(file, "This is no database, however long one may look at it. " + new string('x', 5000));
        await using var next = await folder.Start();
        Assert.Contains("damaged", next.Notice);
        Assert.Single(Directory.GetFiles(folder.Data, "accounts.db.damaged-*"));
        // Signs in as the same device as before the damage; the same account id shows that the
        // account was carried over.
        using var returned = await Client.SignIn(next.Address);
        Assert.Equal(player.Account.AccountId, returned.Account.AccountId);
    }

    [Fact]
    public async Task A_database_of_a_newer_version_is_left_alone()
    {
        // One start and stop is enough to create the database that is marked below.
        await (await folder.Start()).DisposeAsync();
        var file = Path.Combine(folder.Data, "accounts.db");
        // Without pooling, closing the connection also lets go of the file; a pooled one could
        // still hold it when the server starts.
        using (var database = new Microsoft.Data.Sqlite.SqliteConnection($"Data Source={file};Pooling=False"))
        {
            database.Open();
            using var command = database.CreateCommand();
            // SQLite keeps this number for the application's own use, and the server takes 99 as
            // newer than it knows.
            command.CommandText = "PRAGMA user_version = 99";
            command.ExecuteNonQuery();
        }

        Assert.Contains("newer version", (await Assert.ThrowsAsync<ServerException>(() => folder.Start())).Message);
        Assert.True(File.Exists(file));
    }

    /// <summary>
    /// Beginning a battle can be refused, but its result can't: whatever isn't credited is left out
    /// or comes back in the ignored fields, and the call still succeeds.
    /// </summary>
    [Fact]
    public async Task A_battle_result_is_never_refused_and_counts_once()
    {
        await using var server = await folder.Start();
        using var player = await Client.SignIn(server.Address);
        var mine = (await player.Profile()).Inventory.Items.OfType<EquipmentItemDto>().First();
        await player.Refused(ErrorCode.CampaignMissionClosed, new BattleBeginRequest { Chapter = 1, Mission = 2 });
        await player.Refused(ErrorCode.UnknownCampaignMission, new BattleBeginRequest { Chapter = 9, Mission = 9 });

        // No battle with this id was ever begun, so the 7 gold and the item are all reported as
        // ignored.
        var unknown = await player.Ask(new BattleCompleteRequest { BattleId = ObjectId.New(), Chapter = 1, Mission = 1, Level = 5, GainedGold = 7, GainedItems = [new EquipmentItemDto { Id = ObjectId.New() }] });
        Assert.Equal((0, 7, 1), (unknown.InventoryDelta!.Gold, unknown.IgnoredGold, unknown.IgnoredItems!.Count));

        // Each value tests a limit: -50 gold counts as 0, and the experience is cut to 999,999.
        // The item that the player already owns is neither created nor ignored, and the one with
        // the unknown descriptor 99 is the only one ignored.
        var result = new BattleCompleteRequest { Level = 2, GainedGold = -50, GainedXp = int.MaxValue, GainedItems = [mine, new EquipmentItemDto { Id = ObjectId.New(), DescriptorId = 99 }] };
        var answer = await player.Win(1, 1, result);
        Assert.Equal((0, 999_999), (answer.InventoryDelta!.Gold, answer.InventoryDelta.Xp));
        Assert.Equal(99, Assert.IsType<EquipmentItemDto>(Assert.Single(answer.IgnoredItems!)).DescriptorId);
        Assert.Empty(answer.InventoryDelta.Created!);

        // The changed gold makes this body differ from the last one, so it is the finished battle,
        // not an equal body, that marks it as a repeat.
        result.GainedGold = 1000;
        var repeated = await player.Ask(result);
        Assert.Null(repeated.InventoryDelta);
        Assert.Empty(repeated.IgnoredItems!);

        // A later win at level 1 doesn't lower the best level of 2.
        Assert.Equal(2, (await player.Win(1, 1, new() { Level = 1 })).Campaign.Missions[0].Level);
    }

    [Fact]
    public async Task Time_brings_energy_quests_and_calendar_days()
    {
        await using var server = await folder.Start();
        using var player = await Client.SignIn(server.Address);
        // Six battles use up the energy, so the seventh can't begin.
        for (var i = 0; i < 6; i++) await player.Win(1, 1, new() { Level = 1 });
        await player.Refused(ErrorCode.NotEnoughEnergy, new BattleBeginRequest { Chapter = 1, Mission = 1 });
        await player.Refused(ErrorCode.InvalidRewardDescriptor, new OnlineTimeRewardClaimRequest { RewardNumber = 2 });
        await player.Ask(new OnlineTimeRewardClaimRequest { RewardNumber = 1 });
        await player.Refused(ErrorCode.RewardAlreadyClaimed, new OnlineTimeRewardClaimRequest { RewardNumber = 1 });
        var offer = (await player.Ask(new SpecialOfferEnableRequest())).SpecialOfferData;
        // Enabling the offer again must not renew it; the two answers are compared as JSON, end
        // time included.
        Assert.Equal((2, ProtocolJson.Write(offer)), (offer.OfferId, ProtocolJson.Write((await player.Ask(new SpecialOfferEnableRequest())).SpecialOfferData)));

        folder.Switch("""{"ClockOffset":"00:20:00"}""");
        await Task.Delay(100);
        var energy = await player.Ask(new EnergyRequest());
        var now = (await player.Ask(new TimeRequest())).Time;
        Assert.Equal(2, energy.Energy);
        // The timestamp is when the last point came, not when energy was last asked for. With a
        // point every 8 minutes, 20 minutes bring 2 points and leave 4 minutes over, plus the
        // seconds that the test itself takes.
        Assert.InRange(now - energy.EnergyRegenTimestamp, TimeSpan.FromMinutes(4), TimeSpan.FromMinutes(5));

        // Replaces the offset of 20 minutes instead of adding to it. Eight days are also more than
        // a token lasts, so the player has to sign in again.
        folder.Switch("""{"ClockOffset":"8.00:00:00"}""");
        await Task.Delay(100);
        using var returned = await Client.SignIn(server.Address);
        var character = await returned.Profile();
        Assert.Equal(30, character.Inventory.Energy);
        Assert.All(character.QuestsData.Quests[0].Tasks, task => Assert.Equal(0, task.Count));
        // The value of now was taken at the offset of 20 minutes, so the new date must lie beyond
        // the eighth day and not just be the old one.
        Assert.True(character.QuestsData.NextQuestUpdateTimeUtc > now.AddDays(7));
        Assert.Empty(character.OnlineTimeRewardsClaimedNumbers);
        Assert.Equal([1, 2], character.CalendarRewards[0].UnclaimedDays);
        Assert.Equal(1, (await returned.Ask(new SpecialOfferDataRequest())).SpecialOfferData.OfferId);

        await returned.Ask(new CalendarRewardClaimAllRequest { CalendarId = 1 });
        Assert.False((await returned.Ask(new CalendarRewardGetCalendarsRequest())).CalendarRewards[0].IsActive);
        Assert.True(character.ReturnRewardAvailable);
        Assert.Equal(100, (await returned.Ask(new ClaimReturnRewardRequest { IsRewardClaimed = true })).InventoryDelta!.Gold);
        Assert.Null((await returned.Ask(new ClaimReturnRewardRequest { IsRewardClaimed = false })).InventoryDelta);
    }

    [Fact]
    public async Task Adverts_are_counted_where_they_pay()
    {
        await using var server = await folder.Start();
        using var player = await Client.SignIn(server.Address);
        var counts = (await player.Ask(new AdCountAvailabilityRequest())).AvailableCount;
        Assert.Equal((Enum.GetValues<AdAction>().Length, 2, 0), (counts.Count, counts[AdAction.GetEnergy], counts[AdAction.SpinWheel]));

        Assert.Equal(5, (await player.Ask(new EnergyOfferPurchaseRequest { OfferDescriptorId = SmallSettings.AdvertEnergy })).InventoryDelta!.Energy);
        // The purchase has already used the advert. Telling the server of it afterwards must not
        // count it twice, so one of two is left.
        await player.Ask(new AdApplyRequest { AdAction = AdAction.GetEnergy });
        Assert.Equal(1, (await player.Ask(new AdCountAvailabilityRequest())).AvailableCount[AdAction.GetEnergy]);
        await player.Refused(ErrorCode.AdAlreadyUsedNeedWaitRefresh, new EnergyOfferPurchaseRequest { OfferDescriptorId = SmallSettings.AdvertEnergy });
        // The pause of ten minutes has only just begun.
        Assert.InRange((await player.Ask(new AdOfferAvailabilityTimeDeltaRequest { OfferDescriptorId = SmallSettings.AdvertEnergy })).Delta, TimeSpan.FromMinutes(9), TimeSpan.FromMinutes(10));
        await player.Refused(ErrorCode.InvalidAdAction, new AdApplyRequest { AdAction = AdAction.SpinWheel });

        // Three keys, then the advert, then crystals.
        for (var i = 0; i < 4; i++) Assert.Equal(0, (await player.Ask(new ChestOfferPurchaseRequest { OfferDescriptorId = SmallSettings.CommonChest })).InventoryDelta!.Crystal);
        Assert.Equal(-20, (await player.Ask(new ChestOfferPurchaseRequest { OfferDescriptorId = SmallSettings.CommonChest })).InventoryDelta!.Crystal);
    }

    [Fact]
    public async Task Missing_gold_is_bought_at_the_rate_of_the_cheapest_pack()
    {
        await using var server = await folder.Start();
        using var player = await Client.SignIn(server.Address);
        await player.Win(1, 1, new() { Level = 5, GainedXp = 50 });
        await player.Ask(new TalentRollRequest());
        await player.Ask(new TalentConfirmLevelupRequest());
        await player.Ask(new TalentRollRequest());
        await player.Ask(new TalentConfirmLevelupRequest());
        // Both ways of paying fail: first the gold alone is too little, then the crystals can't
        // make up the rest.
        await player.Refused(ErrorCode.NotEnoughGold, new TalentRollRequest());
        await player.Refused(ErrorCode.NotEnoughCrystal, new TalentRollRequest { ExchangeCrystals = true });
        // Neither refusal took anything, not even the gold that was there.
        Assert.Equal(410, (await player.Profile()).Inventory.Gold);
    }

    [Fact]
    public async Task Polling_for_changes_from_many_accounts_at_once_loses_nothing()
    {
        await using var server = await folder.Start();
        // Each device name gives an account of its own, so ten inventories change side by side.
        var players = await Task.WhenAll(Enumerable.Range(0, 10).Select(number => Client.SignIn(server.Address, $"device {number}")));
        await Task.WhenAll(players.Select(async player =>
        {
            for (var i = 0; i < 5; i++)
            {
                await player.Ask(new MarketOfferPurchaseRequest { OfferDescriptorId = SmallSettings.GoldPack });
                await player.Ask(new ChangesRequest());
            }
        }));
        foreach (var player in players)
        {
            var inventory = (await player.Profile()).Inventory;
            // Five packs each: 600 + 5 x 100 = 1100 gold and 50 - 5 x 10 = 0 crystals. A lost or
            // doubled purchase would show in either number.
            Assert.Equal((1100, 0), (inventory.Gold, inventory.Crystal));
            player.Dispose();
        }
    }
}
