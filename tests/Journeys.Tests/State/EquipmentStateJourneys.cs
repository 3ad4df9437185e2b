/*
 * Checks the equipment, keys, talents and stage records that a started game holds, mostly by
 * calling the controllers directly and comparing their signals, lists and stored texts. Items made
 * by NewItem let a journey build the exact mix of rarity, level and type it needs, while requests
 * such as equipping, fusing and upgrading go to the server and are awaited. The journeys on
 * ordering and marking depend on the sequence of their calls, since each step changes what the
 * next one finds.
 */
using Game.Descriptions;
using Kalvo.Engine.Descriptions;
using Newtonsoft.Json;
using Platform;
using Shared.Protocol.Lobby;
using static Shared.Types.Enums.EquipmentItemRarity;

namespace Journeys.Tests.State;

public class EquipmentStateJourneys : StateJourney
{
    /// <summary>
    /// The subscribers append here as they are called, so the list holds the order across different
    /// signals.
    /// </summary>
    readonly List<string> heard = [];

    [Fact]
    public void Signals_come_in_their_order()
    {
        Start();
        var lifetime = Root.Context.Lifetime;
        Equipment.OnSlotChange.Subscribe(lifetime, slot => heard.Add(slot.HasItem ? "filled" : "emptied"));
        Equipment.OnEquipItem.Subscribe(lifetime, _ => heard.Add("equipped"));
        Equipment.OnRemoveEquipment.Subscribe(lifetime, _ => heard.Add("removed"));
        Equipment.OnEquipmentsChange.Subscribe(lifetime, () => heard.Add("stored"));
        var bow = Equipment.GetEquipmentData(Equipment.Weapon.EquipmentId)!;

        var call = Equipment.EquipItemRequest(Equipment.Weapon, bow);
        // Subscribed after the request was made but before it is awaited, so the caller has to
        // hear of it after the equipment's own signals.
        call.Subscribe(_ => heard.Add("caller"));
        Player.Await(call);
        Equipment.AddEquipment([bow]);
        Equipment.RemoveEquipment([bow]);
        Equipment.RemoveEquipment([bow]);

        // The first three signals and the caller belong to equipping. Of the rest, "emptied" and
        // "removed" occur once although the bow is removed twice: the second removal finds nothing
        // to take off.
        Assert.Equal(["emptied", "filled", "equipped", "caller", "emptied", "removed", "stored", "stored"], heard);
        // With the bow gone, the weapon type still has to give exactly one item, of level 0, while
        // the totem type gives none.
        Assert.Equal(0, Assert.Single(Equipment.GetEquipmentDataForSlot(EquipmentType.Weapon)).Level);
        Assert.Empty(Equipment.GetEquipmentDataForSlot(EquipmentType.Totem));
    }

    [Fact]
    public void Entries_keep_their_order_and_their_marks()
    {
        Start();
        Equipment.SetEquipment([]);
        EquipmentData Pet(int level) => NewItem(EquipmentItemType.Pet, Common, level);
        EquipmentData[] pets = [Pet(1), Pet(3), Pet(2)];
        // Three alike would be enough for a fusion, but these have the highest rarity already.
        // They stay in the list to the end, where CanFuse must still be false.
        EquipmentData[] finest = [.. Enumerable.Range(0, 3).Select(_ => NewItem(EquipmentItemType.Totem, Server.Settings.Constants.MaxFuseRarity))];
        var bow = NewItem(EquipmentItemType.Weapon, Common);
        // Reads the dictionary anew at each call, so the marks can be compared before and after a
        // change.
        IEnumerable<EquipmentNotifKind> Marks() => Equipment.EquipmentsDictionary[EquipmentType.Pet].Select(entry => entry.NotifKind);

        Equipment.AddEquipment([.. pets, bow, .. finest]);
        // The finest come first, then the bow, then the pets by falling level: 3, 2, 1. The order
        // in which they were added does not decide this.
        Assert.Equal([.. finest, bow, pets[1], pets[2], pets[0]], Equipment.EquipmentsWithNotifs.Select(entry => entry.Data));

        Equipment.Equip(SlotType.LeftPet, pets[1].ObjectId);
        Equipment.RegisterNewEquipment(pets[2]);
        // In list order: level 3 is worn, level 2 has been registered and so shows that it can
        // fuse, and level 1 is still new, which goes before the fusion mark.
        Assert.Equal([EquipmentNotifKind.InSlot, EquipmentNotifKind.CanFuse, EquipmentNotifKind.New], Marks());
        Assert.True(Equipment.CanFuse);

        Equipment.RemoveEquipment([pets[0]]);
        // Two pets are one too few for a fusion, so the mark of the level 2 pet goes as well.
        Assert.Equal([EquipmentNotifKind.InSlot, EquipmentNotifKind.None], Marks());
        Assert.False(Equipment.CanFuse);
    }

    [Fact]
    public void What_a_filter_hides_and_what_comes_during_the_marking_is_not_lost()
    {
        // The hero page takes back a badge whose items the filter hides.
        Player.Expect("HaveNewItem cant be true");
        Start();
        var model = Player.Service<UserEquipmentModel>();
        Equipment.AddEquipment([.. Enumerable.Range(0, 120).Select(_ => NewItem(EquipmentItemType.Pet, Rare))]);
        var count = model.Equipments.Length;
        // Shows a single item from here on; the count above was taken before, over everything.
        model.Filter = items => items[..1];

        // The marking is an enumerator that is moved by hand. It pauses after its first step, and
        // the late item is added in that gap, before the marking has finished.
        var marking = Equipment.RegisterNewEquipment(Equipment.EquipmentsWithNotifs.Where(entry => entry.Data.IsNew));
        Assert.True(marking.MoveNext());
        var late = NewItem(EquipmentItemType.Armor, Epic);
        Equipment.AddEquipment([late]);
        Assert.True(marking.MoveNext());
        Assert.False(marking.MoveNext());

        var stored = JsonConvert.DeserializeObject<EquipmentData[]>(Preferences.Plain.GetText("/UserEquipmentModel"))!;
        // The stored text must hold the hidden items as well as the late one, and only the late
        // one may still be new.
        Assert.Equal(count + 1, stored.Length);
        Assert.Equal(late.ObjectId, Assert.Single(stored, item => item.IsNew).ObjectId);
    }

    [Fact]
    public void A_fused_item_takes_the_slot_of_a_worn_one_and_is_seen()
    {
        // One worn and two in the bag make the three that a fusion needs.
        Start(Account.Ready.Wearing(SlotType.RightPet, Uncommon, level: 99).Items(EquipmentItemType.Pet, Uncommon, count: 2));
        Assert.True(Equipment.CanFuse);

        Player.Await(Equipment.FuseEquipment(Equipment.EquipmentsWithNotifs.Where(entry => entry.CanFuse).Select(entry => entry.Data)));

        // Looks the result up by what the right pet's slot now holds, which proves that the fused
        // item took the place of the worn one.
        var fused = Equipment.EquipmentsWithNotifs.Single(entry => entry.Data.ObjectId == Equipment.Pet2.EquipmentId);
        Assert.Equal((RarityKind.Rare, EquipmentNotifKind.InSlot, false, true), (fused.Rarity, fused.NotifKind, fused.Data.IsNew, fused.Data.HasCompensation));
    }

    [Fact]
    public void An_advert_is_reported_only_for_an_upgrade_that_was_accepted()
    {
        Start();
        // The frames after the awaited upgrade leave time for a report that is sent only once the
        // answer is in.
        int Reports(EquipmentData item) => Player.CallsDuring(() =>
        {
            Player.Await(Equipment.UpgradeEquipment(item, isAds: true));
            Player.Frames(5);
        }).Count(call => call.EndsWith("/ad/apply"));

        // This item exists only here, so the server cannot accept its upgrade; the second one is
        // from the player's own equipment.
        Assert.Equal(0, Reports(NewItem(EquipmentItemType.Pet, Rare)));
        Assert.Equal(1, Reports(Equipment.Equipments[0]));
    }

    [Fact]
    public void Keys_are_set_added_and_zeroed_and_what_the_server_ignored_is_given_back()
    {
        Start();
        var descriptor = Server.Settings.Items[0];
        var item = new EquipmentItemDto { Id = Shared.Types.ObjectId.New(), DescriptorId = descriptor.Id, ItemType = descriptor.Type, Level = 1 };
        ResourceItemDto Three(ResourceItemType key) => new() { ItemType = key, Count = 3 };
        // An equal start of 5 tells the rules apart: created sets the count to 3, updated adds to
        // 8, deleted leaves 0, and an ignored key stays at 5.
        foreach (var keys in User.Keys)
            keys.Current = 5;

        Player.Service<InventoryDeltaController>().RegistrateInventoryUpdate(new BattleCompleteResponse
        {
            InventoryDelta = new()
            {
                Created = [Three(ResourceItemType.CommonKey), item],
                Updated = [Three(ResourceItemType.UncommonKey)],
                Deleted = [Three(ResourceItemType.RareKey)],
            },
            IgnoredItems = [item, Three(ResourceItemType.EpicKey)],
        });

        Assert.Equal([3, 8, 0, 5, 5, 5], User.Keys.Select(keys => keys.Current));
        // The item was both created and ignored in the same response, and being ignored has to
        // win.
        Assert.Null(Equipment.GetEquipmentData(item.Id));
    }

    [Fact]
    public void Stat_lines_are_sorted_named_and_free_of_rounding_noise()
    {
        Start();
        // As floats, 0.15 less 0.1 is slightly more than 0.05, and that rest may not show in
        // either text. The short form has a minus, since this parameter is a decrease.
        var line = UserEquipmentController.ItemLevelData.CreateItem("DecreaseDamagePercent", 0.1f, 0.15f, 0);
        Assert.EndsWith(" (-0.05%)", line.GetShortStats());
        Assert.Equal("<color=white>10%</color><color=lime> +0.05</color>", line.GetFullValue());

        foreach (var descriptor in Server.Settings.Items.OfType<Settings.Game.Entity.EquipmentDescriptor>())
        {
            // Goes from the server's type to the client's by name, so a type without a namesake
            // throws and fails the journey.
            var type = Enum.Parse<EquipmentType>(descriptor.Type.ToString());
            var lines = Equipment.GetLevelData(new EquipmentData { Id = descriptor.ClientId, Type = type, Level = 1 });
            Assert.NotEmpty(lines);
            Assert.All(lines, one => Assert.DoesNotContain("!!", one.GetFullStats(20, 30)));
            if (type == EquipmentType.Weapon)
                Assert.Equal("BaseDps", lines[0].ParameterName);
        }
    }

    [Fact]
    public void The_stored_forms_stay_as_they_are()
    {
        // Compares the exact text, so a renamed, reordered or added property fails here before it
        // can make stored data unreadable.
        Assert.Equal(
            """{"ObjectId":"00000000000000000000000000000000","UniqueId":{"Id":"00000000-0000-0000-0000-000000000000"},"Id":7,"Level":0,"Type":4,"Gold":0,"IsNew":false,"HasCompensation":false}""",
            JsonConvert.SerializeObject(new EquipmentData { Id = 7, Type = EquipmentType.Pet }));
        Assert.Equal("""{"Id":1,"Type":1,"Level":2,"LevelMax":2,"IsMaxed":true}""", JsonConvert.SerializeObject(new TalentData(1, 2, 2)));

        var session = new GameSession { CurrentMissionLevel = MissionLevel.Default, IsRestoring = true };
        var read = JsonConvert.DeserializeObject<GameSession>(JsonConvert.SerializeObject(session))!;
        // IsRestoring goes in as true and comes back false, so it is not kept in the text;
        // NextLevelId is -1 when nobody has set it.
        Assert.Equal((MissionLevel.Default, -1, false), (read.CurrentMissionLevel, read.NextLevelId, read.IsRestoring));

        var summary = new StageSummary { PetsId = [3], BattleStatistics = new(1, 2, 3, 4, 5, 6) };
        // Adding a summary to itself joins the lists, [3] to [3, 3], and doubles each statistic;
        // the sum must also survive being stored.
        var sum = JsonConvert.DeserializeObject<StageSummary>(JsonConvert.SerializeObject(summary + summary))!;
        Assert.Equal([3, 3], sum.PetsId);
        Assert.Equal(new BattleStatistics(2, 4, 6, 8, 10, 12), sum.BattleStatistics);
    }
}
