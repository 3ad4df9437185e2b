using Server.Features.Competitions;
using Server.Players;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;

namespace Server.Features;

/// <summary>A roll is paid once: until it is confirmed, every further roll returns the same talent, or another one for an advert.</summary>
static class Talents
{
    const double MinWeight = 0.05;

    public static TalentRollResponse Answer(Player player, TalentRollRequest request)
    {
        var talents = player.Character.Talents;
        if (request.AdMode)
        {
            if (talents.RolledId is not { } pending)
                throw new Refusal(ErrorCode.TalentWasNotCapturedYet);

            player.UseAdvert(AdAction.ReRollTalent);
            talents.RolledId = Draw(player, except: pending)?.Id ?? pending;
        }
        else if (talents.RolledId is null)
        {
            var reached = player.Settings.Talents.Sum(row => LevelOf(player, row));
            var roll = player.Settings.TalentLevelupInfo.Find(row => row.Level == reached + 1);
            var talent = Draw(player);
            if (roll is null || talent is null)
                throw new Refusal(ErrorCode.MaxLevelWasAlreadyReached);
            if (player.Character.Level < roll.Gate)
                throw new Refusal(ErrorCode.LevelGateBlockTalentLevelup);

            player.Inventory.TakeGold(roll.Price, request.ExchangeCrystals);
            talents.RolledId = talent.Id;
        }

        return new() { TalentId = talents.RolledId.Value, TalentsWithoutCaptured = talents };
    }

    public static TalentConfirmLevelupResponse Answer(Player player, TalentConfirmLevelupRequest request)
    {
        var talents = player.Character.Talents;
        if (talents.RolledId is not { } rolled)
            throw new Refusal(ErrorCode.TalentWasNotCapturedYet);

        var talent = talents.Items.Find(it => it.DescriptorId == rolled);
        if (talent is null)
            talents.Items.Add(talent = new TalentDto { DescriptorId = rolled });
        talent.Level++;
        talents.SumTalentLevel++;
        talents.RolledId = null;
        player.Score(CompetitionTaskType.TalentLevelUp, 1);
        return new() { TalentsWithConfirmed = talents };
    }

    /// <summary>
    /// An update of the game may have taken away the talent that was rolled, or the level that it was to reach. The roll is paid for, so another comes in its
    /// place.
    /// </summary>
    public static void ReplaceLostRoll(Player player)
    {
        var talents = player.Character.Talents;
        if (talents.RolledId is { } rolled && !player.Settings.Talents.Exists(row => row.Id == rolled && LevelOf(player, row) < row.MaxLevel))
            talents.RolledId = Draw(player)?.Id;
    }

    /// <summary>The first roll of all is fixed. Later, a talent comes more rarely the higher its level is, and never at its maximum.</summary>
    static TalentDescriptor? Draw(Player player, int? except = null)
    {
        var constants = player.Settings.Constants;
        var open = player.Settings.Talents.Where(row => row.Id != except && LevelOf(player, row) < row.MaxLevel).ToArray();
        var isFirstRoll = player.Character.Talents.SumTalentLevel == 0 && except is null;
        return isFirstRoll && Array.Find(open, row => row.Id == constants.FirstTalentToUpgradeId) is { } first
            ? first
            : RandomChoice.Choose(open, row => Math.Max(1 - constants.TalentWeightDecrease * LevelOf(player, row), MinWeight));
    }

    /// <summary>Counted as the client does, since the client shows the price of the next roll: an update may have lowered the highest level.</summary>
    static int LevelOf(Player player, TalentDescriptor row) =>
        Math.Min(player.Character.Talents.Items.Find(it => it.DescriptorId == row.Id)?.Level ?? 0, row.MaxLevel);
}
