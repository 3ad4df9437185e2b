/*
 * Follows a game client from the served documents through registration and sign-in to the
 * character's settings, and ends with the guests of the account service. Tests change Rules and
 * Constants before Start, so that the values are in place when the server and its first account
 * come up. Requests then go out through Player, while Caller.Join brings in a second device. Start
 * already counts as a sign-in, and the expected day and session counts rely on that.
 */
using System.Security.Cryptography;
using Newtonsoft.Json.Linq;
using Shared.Protocol.Identity;

namespace Server.Tests;

/// <summary>Registration and sign-in, and what the player sets for the character.</summary>
public sealed class AccountTests : ServerTest
{
    [Fact]
    public async Task The_documents_are_served_exactly_as_they_are_announced()
    {
        Rules.Version = new Version(1, 2);
        // A list that is null in the rules must still be served as a JSON array. The check below
        // walks over the generic properties of GameSettings, so a list added later is covered
        // without a change here.
        Rules.Products = null!;
        await Start();
        var metadata = await Ask(new MetadataRequest());
        Assert.Equal((Host.Address, UpdateRequirement.Ok), (metadata.ApiUrl, metadata.UpdateRequirement));
        // The hash is joined on with a slash of its own, so one at the end of the address would be
        // doubled.
        Assert.DoesNotMatch("/$", metadata.AssetsUrl);

        var settings = JObject.Parse(await Player.Http.GetStringAsync(metadata.SettingsUrl));
        Assert.Equal(("1.2", "1.2"), (metadata.SettingsVersion.ToString(), (string?)settings["Version"]));
        Assert.All(typeof(GameSettings).GetProperties().Where(list => list.PropertyType.IsGenericType), list => Assert.IsType<JArray>(settings[list.Name]));

        var bundle = await Player.Http.GetByteArrayAsync($"{metadata.AssetsUrl}/{metadata.AssetsHash}");
        Assert.Equal(File.ReadAllBytes(ServerOptions.ShippedBundle), bundle);
        // The hash is both the name and the checksum of the bundle. ToHexString writes capitals
        // and the comparison respects case.
        Assert.Equal(Convert.ToHexString(MD5.HashData(bundle)), metadata.AssetsHash);
    }

    /// <summary>
    /// A known key is kept, and an unknown or missing one becomes the default group. Without a
    /// default the answer is an empty text, so null gives "main" in the third case and "" in the
    /// fourth.
    /// </summary>
    [Theory]
    [InlineData("other", true, "other")]
    [InlineData("unknown", true, "main")]
    [InlineData(null, true, "main")]
    [InlineData(null, false, "")]
    public async Task The_test_group_is_validated_and_comes_back_from_the_sign_in(string? sent, bool hasDefault, string validated)
    {
        Rules.AbTestGroupKeys = [new() { Key = "other" }, new() { Key = "main", IsDefaultGroup = hasDefault }];
        await Start();
        Assert.Equal(validated, (await Ask(new MetadataRequest { AbTestId = sent })).ValidatedAbTestGroup);
        Assert.Equal(validated, (await Player.SignIn(new() { AbTestGroup = validated })).AbTestGroup);
        // The group is only echoed: a sign-in that sends none gets null, not the one sent before.
        Assert.Null((await Player.SignIn()).AbTestGroup);
    }

    [Fact]
    public async Task A_device_keeps_its_account_and_any_device_may_use_one_with_its_secret()
    {
        var character = await Start();
        Assert.Equivalent(Player.Account, await Ask(new RegistrationRequest { DeviceId = "a device" }));

        using var other = await Caller.Join(Host.Address, new string('x', 128));
        Assert.NotEqual(Player.Account.AnalyticsId, other.Account.AnalyticsId);
        // A valid secret of another account is refused just like an empty or missing one.
        foreach (var secret in new[] { other.Account.Secret, "", null })
            Assert.Equal(401, (await other.Post(new GuestAuthenticationRequest { AccountId = Player.Account.AccountId, Secret = secret! })).Status);

        var restored = await other.Ask(new GuestAuthenticationRequest { AccountId = Player.Account.AccountId, Secret = Player.Account.Secret });
        Assert.Equal((character.Id, Player.Account.AnalyticsId), (restored.CharacterId, restored.AnalyticsId));
        Assert.Matches("^[0-9a-f]{64}$", restored.AccessToken);
    }

    [Fact]
    public async Task An_account_can_be_prepared_before_its_device_registers()
    {
        await Start();
        // EditPlayer accepts a device that has not registered yet and returns the ID of the
        // account it prepares, which the second edit uses in place of the device. Join must then
        // find this account and not make a new one.
        var id = Host.EditPlayer("another device", player => player.Inventory.AddXp(XpFor(3)));
        Host.EditPlayer(id, player => player.Character.Name = "Robin");

        using var other = await Caller.Join(Host.Address, "another device");
        var character = await other.Profile();
        Assert.Equal((id, "Robin", 3), (character.Id, character.Name, character.Level));
    }

    /// <summary>
    /// An offset out of range is moved by a whole day: -21 + 24 = 3 and 19 - 24 = -5. The last
    /// three cases mark the edges: 13 stays, -11 becomes 13 and 14 becomes -10.
    /// </summary>
    [Theory]
    [InlineData(3, 3)]
    [InlineData(-21, 3)]
    [InlineData(19, -5)]
    [InlineData(13, 13)]
    [InlineData(-11, 13)]
    [InlineData(14, -10)]
    public async Task A_sign_in_keeps_language_time_zone_and_days(int sentHours, int zoneHours)
    {
        await Start();
        await Ask(new NotifyTokenLinkRequest { Token = "push" });
        // Both sign-ins fall on one day and the day between is skipped, so together with the day
        // of Start the count is 2.
        await TravelTo(Noon.AddDays(2));
        await Player.SignIn();
        await Player.SignIn(new() { Localization = Language.Thai, TimeZoneUtcOffset = TimeSpan.FromHours(sentHours) });

        // Reads the state straight from the database. The query needs no condition, because the
        // test makes a single account.
        var state = Storage.StoredJson.Read<Players.PlayerState>((string)Sql.Run(Folder.DatabaseFile, "SELECT state FROM accounts")!);
        Assert.Equal((Language.Thai, TimeSpan.FromHours(zoneHours), 2, "push"), (state.Language, state.TimeZone, state.SignInDays, state.PushToken));
    }

    [Fact]
    public async Task Each_milestone_is_told_once()
    {
        await Start();
        // Start was the first session of the day and this is the second, so the event for the
        // third comes with the next call.
        Assert.Empty((await Player.SignIn()).AnalyticsDelta!.Events!);
        Assert.Equal([AnalyticsEvent.InstallDaySession3], (await Player.SignIn()).AnalyticsDelta!.Events);
        Assert.Equal([AnalyticsEvent.TutorialComplete], (await Ask(new FinishTutorRequest())).AnalyticsDelta!.Events);
        Assert.Empty((await Ask(new FinishTutorRequest())).AnalyticsDelta!.Events!);

        await TravelTo(Noon.AddDays(3));
        Assert.Equal([AnalyticsEvent.Retention3], (await Player.SignIn()).AnalyticsDelta!.Events);
        Assert.Empty((await Player.SignIn()).AnalyticsDelta!.Events!);
    }

    [Fact]
    public async Task The_first_new_name_is_free()
    {
        // Enough for exactly one paid name. The second name holds a quote, SQL signs and Cyrillic
        // letters, and must come back unchanged.
        Constants.InitialCrystal = Constants.PlayerRenameCrystalCost;
        await Start();
        Assert.Equal(0, (await Delta(new RenameRequest { Name = "Robin" })).Crystal);
        Assert.Equal(-Constants.PlayerRenameCrystalCost, (await Delta(new RenameRequest { Name = "Ярл'); --" })).Crystal);
        var character = await Profile();
        Assert.Equal(("Ярл'); --", false), (character.Name, character.FreeRenameAvailable));
    }

    [Fact]
    public async Task The_tutorial_only_goes_forward_and_the_push_list_is_replaced()
    {
        await Start();
        await Ask(new SetTutorStageRequest { StageNumber = 10099 });
        await Ask(new FinishTutorRequest());
        // Going back to stage 0 is answered without an error but changes nothing.
        await Ask(new SetTutorStageRequest { StageNumber = 0 });
        await Ask(new SetPushNotificationSettingsRequest { DisabledPushSettings = [PushNotificationSettingType.Night] });
        await Ask(new SetPushNotificationSettingsRequest { DisabledPushSettings = [PushNotificationSettingType.Clan] });

        var character = await Profile();
        Assert.Equal((10099, true), (character.TutorProgress.CurrentStage, character.TutorProgress.IsFinished));
        Assert.Equal([PushNotificationSettingType.Clan], character.Settings.DisabledPushNotifications);
    }

    [Fact]
    public async Task A_free_avatar_can_be_shown_at_once_and_another_when_it_is_bought()
    {
        var offer = AvatarOffer;
        Constants.InitialCrystal = offer.Cost;
        await Start();
        var free = Rules.Avatars.Last(row => row.IsFree).Type;
        Assert.Equal(free, (await Ask(new AvatarSetRequest { AvatarType = free })).Avatar.CurrentAvatar);

        var bought = Assert.Single((await Delta(new MarketOfferPurchaseRequest { OfferDescriptorId = offer.Id })).CreatedAvatars!);
        await Ask(new AvatarSetRequest { AvatarType = bought });
        Assert.Equal(bought, (await Ask(new AvatarGetRequest())).Avatar.CurrentAvatar);
    }

    [Fact]
    public async Task The_account_service_knows_its_guests_and_never_fails()
    {
        await Start();
        // Takes raw text, because some bodies below are not JSON at all, and demands status 200
        // for each.
        async Task<JObject> Init(string body)
        {
            var (status, text) = await Player.Post(Host.AccountServiceAddress + "v1/init", body);
            Assert.Equal(200, status);
            return JObject.Parse(text);
        }

        var guest = await Init("""{"applicationId":3,"deviceId":"a","token":null}""");
        Assert.Equal((3, 3, false), ((int)guest["applicationId"]!, guest["applications"]!.Count(), (bool)guest["isRegistered"]!));
        Assert.Equal(guest, await Init($$"""{"applicationId":3,"deviceId":"a","token":"{{guest["token"]}}"}"""));
        // None of these may fail or reach the first guest: an unknown token, one of the wrong
        // type, a number too large for an integer, an hour 24 that rolls past the last day of
        // DateTime, plain text and an empty body.
        string[] strangers = ["""{"token":"unknown"}""", """{"token":[1]}""", """{"applicationId":1e30}""", """{"x":"9999-12-31T24:00:00"}""", "nonsense", ""];
        foreach (var body in strangers)
            Assert.NotEqual((long)guest["id"]!, (long)(await Init(body))["id"]!);
    }
}
