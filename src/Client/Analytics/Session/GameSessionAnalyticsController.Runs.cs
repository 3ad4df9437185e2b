/*
 * Builds the events of a run from the statistics, the session and the current world. SendStartRun
 * puts its data together by itself; the others go through SendRoomEvent, which adds the room and
 * the player's progress. The main part of the class decides when each is sent, and the order
 * counts there: the statistics must have taken in the finish of a room before its events are
 * built, and the last damage before SendFinishRun.
 */
using Game.Sessions;
using Game.Social;
using Game.Worlds;
using Kalvo.Engine.Descriptions.Enemies;
using Platform;
using static Game.Worlds.WorldAnalyticController;

namespace Game.Analytics;

// The events of a run: its start, three for each won room, and its end.
public sealed partial class GameSessionAnalyticsController
{
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly UserClanController clan = null!;
    [Inject] readonly SessionLevelController levels = null!;
    [Inject] readonly SessionOptionsController options = null!;

    /// <summary>
    /// Without a buddy this is -1, which keeps that case apart from buddies whose power adds up to
    /// 0.
    /// </summary>
    int BuddyPower => session.HaveBuddy ? session.Buddies.Sum(buddy => buddy.Power) : -1;

    /// <summary>
    /// Null counts as 0, so callers can pass world?.PlayerDamages when there is no world.
    /// </summary>
    static int Sum(IEnumerable<EnemyDamage>? damages) => damages?.Sum(entry => entry.Damage) ?? 0;

    void SendStartRun()
    {
        Dictionary<string, object?> data = new()
        {
            ["LocationId"] = $"{WorldId}",
            ["MissionsId"] = $"{MissionId}",
            ["AttackPoint"] = hero.Damage,
            ["HealthPoint"] = hero.MaxHealth,
            ["Runnumber"] = RunNumber,
        };
        // Each slot gets a key, also an empty one: if its equipment id leads to no item, the text
        // is empty instead of the key missing.
        foreach (var slot in equipment.GetAllSlots())
            data[$"{slot.SlotType}Slot"] = equipment.GetEquipmentData(slot.EquipmentId) is { } item
                ? AnalyticsHelper.GetEquipmentStr(item, equipment, descriptions)
                : "";
        // The data is copied and the rest added to the copy. This event doesn't pass through
        // WithPlayer, so the three keys of the player's progress are set here by hand.
        analytics.LogBackEndEvent("StartRun", new(data)
        {
            ["ClanID"] = clan.MyClanInfo?.AnalyticsId ?? -1,
            ["AddPower"] = BuddyPower,
            ["Interface"] = (int)options.StartOptions.StartInterface,
            ["AccountLevel"] = AccountLevel,
            ["UserPower"] = UserPower,
            ["TalentsLevelid"] = TalentLevels,
            ["Energy"] = user.Energy.Current,
        });
    }

    /// <summary>
    /// Room and run are mixed here: gold, health and damage count from the start of the room, while
    /// experience and perks belong to the run. The damage is read straight from the world, so
    /// without a world it is sent as 0.
    /// </summary>
    void SendRunRoomInfo() => SendRoomEvent("RunRoomInfo", new()
    {
        ["Runnumber"] = RunNumber,
        ["MaxHealth"] = statistics.MaxHealthOnStart,
        ["HealthPoints"] = statistics.HealthOnStart,
        ["Healing"] = statistics.HealthHealing,
        ["RunLevel"] = levels.AppliedLevel,
        ["RunXp"] = statistics.ExperienceTotal,
        ["RunGold"] = statistics.Gold,
        ["PerksId"] = statistics.Perks,
        ["UserDamage"] = Sum(world?.PlayerDamages),
        ["PetDamage"] = Sum(world?.PetDamages),
        ["AddPower"] = BuddyPower,
        ["RessurectHp"] = statistics.HealthOnRevive,
        ["DmgReceived"] = Sum(world?.DamageToPlayer),
    });

    /// <summary>Sends an event for each kind of enemy that fights.</summary>
    void SendRunMobDamage()
    {
        // There is no world before one was handed over, nor after its lifetime has ended.
        if (world == null)
            return;

        // Enemies are grouped by id: three with id 7 and one with id 9 give two events, with
        // amounts 3 and 1.
        foreach (var (id, amount) in world.GetEnemiesOnLevel().CountBy(enemy => enemy.Id))
        {
            var enemy = descriptions.GetEnemy(id);
            if (enemy == null)
                Log.Write(LogType.Warning, $"{nameof(GameSessionAnalyticsController)} PL_SendRunMobDamage : Cant find enemie with id {id} !!!");
            // An unknown id was logged above and is passed over here, as are chests and types
            // numbered up to Undefined. The loop goes on, so the other kinds are still reported.
            if (enemy is null or { Type: <= EnemyType.Undefined or EnemyType.Chest })
                continue;

            // MissionsId goes out as a number here, since it replaces the text that SendRoomEvent
            // sets under the same key. Both damage sums take only the entries with this enemy's
            // id; DamageSpread is -1 for an enemy with IgnoreToTarget.
            SendRoomEvent("RunMobDamage", new()
            {
                ["MissionsId"] = MissionId,
                ["MobType"] = id,
                ["MobAmount"] = amount,
                ["DamageSpread"] = enemy.IgnoreToTarget ? -1 : Sum(world.TotalDamages.Where(entry => entry.EnemyId == id)),
                ["DamageDealed"] = Sum(world.DamageToPlayer.Where(entry => entry.EnemyId == id)),
                ["PerksId"] = statistics.Perks,
                ["RunNumber"] = RunNumber,
            });
        }
    }

    void SendRunHeal()
    {
        // Reset empties the kinds when a room begins, so the totals are the room's, and a room
        // without any healing sends nothing.
        foreach (var (kind, total) in statistics.HealingKinds)
        {
            SendRoomEvent("RunHeal", new()
            {
                ["HealType"] = kind,
                ["TotalHeal"] = total,
                ["MaxHealth"] = health.TotalHealth - statistics.HealthIncrease,
                ["PerksId"] = statistics.Perks,
                ["RunNumber"] = RunNumber,
            });
        }
    }

    /// <summary>
    /// Sends the run's totals, so AddRoomDamage has to come first. Revivals in rooms 3 and 12 are
    /// sent as 3_12, none as -1. GoldBalance is the gold at the start plus what was earned: 500 and
    /// 120 give 620.
    /// </summary>
    void SendFinishRun() => SendRoomEvent("FinishRun", new()
    {
        ["RunLevel"] = levels.AppliedLevel,
        ["RunXp"] = statistics.ExperienceTotal,
        ["Killedby"] = "",
        ["Runnumber"] = RunNumber,
        ["Perks"] = statistics.Perks,
        ["AngelHealing"] = statistics.AngelHealingTotal,
        ["ResurrectedOnStr"] = statistics.ResurrectedOn == "" ? "-1" : statistics.ResurrectedOn,
        ["GoldAmount"] = statistics.GoldTotal,
        ["GoldBalance"] = statistics.GoldOnStart + statistics.GoldTotal,
        ["Energy"] = user.Energy.Current,
        ["UserDamage"] = statistics.UserDamageTotal,
        ["PetDamage"] = statistics.PetDamageTotal,
        ["AddPower"] = BuddyPower,
        ["IsLeft"] = session.GameTerminatingType is GameTerminatingType.FromMenu or GameTerminatingType.FromRestore ? 1 : 0,
    });

    /// <summary>Adds the room and the player's progress. If the event has its own value for a key of the room, that value is sent.</summary>
    void SendRoomEvent(string name, Dictionary<string, object?> own)
    {
        Dictionary<string, object?> data = new()
        {
            ["WorldId"] = $"{WorldId}",
            ["MissionsId"] = $"{MissionId}",
            ["RoomNumber"] = session.LevelNumberAnalytics,
            ["RoomName"] = roomName,
            ["StageId"] = statistics.CurrentStage,
        };
        foreach (var (key, value) in own)
            data[key] = value;
        // WithPlayer comes last, so its three keys would replace equal ones from the room or from
        // the event itself.
        analytics.LogBackEndEvent(name, WithPlayer(data));
    }
}
