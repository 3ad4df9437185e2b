/*
 * Damages what the device has stored, or what the server sends, and checks that the game still
 * starts with sensible state. Stored texts are spoilt between two starts, the server's records
 * before the first one. What the server knows has to come back from it, and what only the device
 * knew falls back to an empty or first value.
 */
using Kalvo.Engine.Descriptions.Chapters;
using Platform;
using Shared.Types;

namespace Journeys.Tests.State;

public class DamageJourneys : StateJourney
{
    static readonly string[] StoredTexts =
    [
        "/UserEquipmentModel", "/UserSlotsModel", "/UserTalentModel", "/UserChapterModel", "/UserChestMaterialModel", "/UserPassiveAbilityModel",
        "/UserCacheDataModel", "/UserClanModel", "/RandomAbilityModel", "/GameSessionModel/GameSession", "/StageSummary/_summary",
        "/SessionResultStorage",
    ];

    /// <summary>
    /// The texts go from broken JSON and no text at all, through valid JSON of the wrong shape, to
    /// records of the right shape with impossible values or types. Each is written under all the
    /// keys at once.
    /// </summary>
    [Theory]
    [InlineData("[{\"Id\":")]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("[null]")]
    [InlineData("17")]
    [InlineData("[{\"SlotId\":9,\"ObjectId\":\"00000000000000000000000000000001\",\"Type\":77}]")]
    [InlineData("[{\"Id\":\"no id\",\"ObjectId\":5}]")]
    public void A_damaged_stored_text_never_costs_the_start(string text)
    {
        Start();
        foreach (var key in StoredTexts)
            Preferences.Plain.Set(key, text);
        Player.Expect("can't be read");
        Player.Kill();
        Start();

        // The equipment is whole again because it is compared with the server's inventory; the
        // session, summary, clan and cached gold below are back at their defaults.
        Assert.Equal(Player.OnServer.Inventory.Items.OfType<EquipmentItemDto>().Count(), Equipment.EquipmentsWithNotifs.Count);
        Assert.True(Equipment.Weapon.HasItem);
        Assert.Equal(ChapterId.Chapter1, Player.Service<GameSessionModel>().Session.CurrentMissionLevel.Chapter.Id);
        Assert.Empty(Player.Service<StageSummaryModel>().Summary.WeaponsId);
        Assert.Null(Player.Service<UserClanModel>().Clan);
        Assert.Equal(0, Player.Service<UserCachDataController>().Data.Gold);
    }

    [Fact]
    public void A_record_of_the_server_that_does_not_fit_is_left_out()
    {
        Player.Expect("does not fit", "The settings have no");
        Start(Account.Ready.With(character =>
        {
            // Claims a pet's slot for the armour, so neither the armour nor the pet slot may be
            // filled afterwards.
            character.Inventory.Items.OfType<EquipmentItemDto>().Single(item => item.SlotType == SlotType.Armor).SlotType = SlotType.LeftPet;
            character.Inventory.Items.Add(new EquipmentItemDto { Id = ObjectId.New(), DescriptorId = 99999, SlotType = SlotType.LeftTotem });
            character.Talents.Items.Add(new TalentDto { DescriptorId = 99999, Level = 1 });
            character.QuestsData.Quests[0].Tasks.Add(new QuestTaskDto { TaskId = 99999 });
        }));

        Assert.Equal([SlotType.Weapon], Equipment.GetAllSlots().Where(slot => slot.HasItem).Select(slot => slot.SlotType));
        // Only the item with the unknown descriptor is missing. The misplaced armour loses its
        // slot but stays in the list.
        Assert.Equal(Player.OnServer.Inventory.Items.OfType<EquipmentItemDto>().Count() - 1, Equipment.Equipments.Count);
        Assert.Empty(Talents.Talents);
        Assert.False(Quests.HaveUnclaimedQuests);
    }

    [Theory]
    [InlineData(500)]
    [InlineData(503)]
    public void A_first_profile_that_fails_offers_a_new_start(int status)
    {
        // A single failing call, so that the start after the tap gets its profile.
        Server.SetFaults(new { Path = "*/character/profile", Status = status, Calls = 1 });
        Player.Expect(status.ToString(), "/character/profile");
        Player.Launch();

        // The button depends on the status: 503 offers to reconnect, 500 shows the offline text.
        Player.Tap(status == 503 ? ScriptLocalization.reconnect : ScriptLocalization.offline_re);

        Player.Until(() => Root.Context.UserContext?.Resolve<UserProfileController>()?.Character != null);
    }
}
