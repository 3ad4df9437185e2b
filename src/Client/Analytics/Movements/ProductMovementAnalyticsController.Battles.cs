/*
 * Turns the events of a run into product movements: energy at the start, wheel prizes, crystals
 * for a revival, then drops and level-ups at the end. Each handler builds a cause with Received or
 * Spent and passes it with the amounts to Send, which skips zeros, drops the sign and adds the
 * balance. The handlers store nothing; what they need beyond their arguments is read from the
 * session.
 */
using Game.Sessions;
using Kalvo.Engine.Descriptions.Roulette;
using Shared.Protocol.Lobby;
using Shared.Types.Dtos;
using static Game.Analytics.AnProductType;

namespace Game.Analytics;

// What a run costs and yields.
public sealed partial class ProductMovementAnalyticsController
{
    [Inject] readonly GameSessionController session = null!;

    int RunNumber => AnalyticsPrefs.GetRunCountInWorld(session.ChapterMission.Chapter, session.ChapterMission.Mission);

    public void OnBattleBegin(int worldId, int missionId, int roomNumber, int runNumber)
    {
        var cost = session.HaveBuddy ? settings.Constants.EnergyForBattleWithSnapshot : settings.Constants.EnergyForBattle;
        Send(Energy, cost, Spent(SpendTriggerSourceId.gameplay, $"W{worldId}_M{missionId}_R{roomNumber}_N{runNumber}"));
    }

    public void OnWheelReward(StageSummary prize, RouletteRewardItemData reward)
    {
        // A doubled reward counts as an advert's whatever the wheel, so AdDouble is tested before
        // the wheel type.
        var source = reward.AdDouble ? ReceiveTriggerSourceId.ads_fortune : reward.RouletteType switch
        {
            RouletteType.Start => ReceiveTriggerSourceId.lucky_wheel,
            RouletteType.Boss => ReceiveTriggerSourceId.boss_wheel,
            RouletteType.Advertising => ReceiveTriggerSourceId.ads_wheel,
            _ => ReceiveTriggerSourceId.ads,
        };
        (AnProductType Product, int Amount)[] gains =
        [
            (Gold, prize.Gold), (Gems, prize.Crystal), (Common_key, prize.CommonKeys), (Uncommon_key, prize.UncommonKeys), (Rare_key, prize.RareKeys),
            (Epic_key, prize.EpicKeys), (Legendary_key, prize.LegendaryKeys), (Mythic_key, prize.MythicKeys),
        ];
        foreach (var (product, amount) in gains.Where(gain => gain.Amount > 0))
            Send(product, amount, Received(source, session.GetSessionDataForAnalytic));
    }

    void OnRevive(InventoryDeltaDto delta, RevivalRequest request)
    {
        // A revival not paid in crystals sends nothing. The delta of a payment may be negative, as
        // Send reports the absolute amount.
        if (request.RevivalForCrystal)
            Send(Gems, delta.Crystal, Spent(SpendTriggerSourceId.revive, session.GetSessionDataForAnalytic));
    }

    /// <summary>The wheels have reported their gold themselves. Of each kind of resource, the number of entries is reported, not their counts.</summary>
    void OnBattleComplete(BattleCompleteResponse answer, SessionResult result)
    {
        var drop = Received(ReceiveTriggerSourceId.mob_drop, values.GetValue(AnalyticsConstants.BATTLE_COMPLETE_EQUIPMENT_DROP));
        Send(Gold, result.Gold - result.WheelGold, drop);
        // Two entries of one type with counts 1 and 5 are reported as 2. Only created entries are
        // looked at, not updated ones.
        foreach (var (type, entries) in Resources(answer.InventoryDelta?.Created).CountBy(item => item.ItemType))
            Send(ProductOf(type), entries, drop);
        // Each level gained is a cause of its own, with that level as trigger id.
        foreach (var levelUp in answer.Levelups ?? [])
            SendGains(levelUp.InventoryDelta, Received(ReceiveTriggerSourceId.level_up, levelUp.GainedLevel));
    }
}
