using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>Which perks a hero has, and how a hero is healed.</summary>
public static partial class PlayerHelpers
{
    /// <summary>Whether a hero has the perk; false for other entities and for heroes who are gone.</summary>
    public static bool HasPerk(GameState state, EntityId entity, PlayerPassiveAbility perk) =>
        state.Players.Contains(entity) && state.Players.Abilities[entity].Count(perk) > 0;

    /// <summary>The heal for one kill.</summary>
    public static void BloodThirstHealth(GameState state, EntityId player)
    {
        var bonus = (int)(state.DescriptionsProvider.Constants.BloodThirstPercent * state.Players.PlayerInfos[player].PlayerInfo.TotalHealth);
        var (health, gained) = Heal(state, player, bonus);
        if (!state.Output.IsGenerate)
            return;

        var output = state.Output.Enqueue<BloodThirstHealthOutput>();
        output.UniqueId = player;
        output.IncreaseHealth = gained;
        output.AdditionalHealth = bonus;
        state.Output.ReportHealth(player, health.Health, health.Total);
    }

    /// <summary>Every hero is healed by all the hearts.</summary>
    public static void ApplyHeartsToPlayers(GameState state, int count)
    {
        var constants = state.DescriptionsProvider.Constants;
        foreach (var player in state.Players)
        {
            if (!state.Players.PlayerInfos.TryGet(player, out var component))
                continue;

            var info = component.PlayerInfo;
            var share = constants.HeartIncreaseHpPercent * info.TotalHealth;
            var strongHearts = state.Players.Abilities[player].Count(PlayerPassiveAbility.StrongHeart);
            var extra = share * (info.IncreaseHpRecoveryFromHeartsPercent + constants.StrongHeartPercent * strongHearts);
            var heal = (info.IncreaseHpRecoveryFromHearts + constants.HeartIncreaseHp + (int)(share + extra)) * count;
            var (health, gained) = Heal(state, player, heal);
            if (!state.Output.IsGenerate)
                continue;

            var output = state.Output.Enqueue<IncreaseHealthByHeartsOutput>();
            output.Target = player;
            output.IncreaseHealth = heal;
            output.RealIncreaseHealth = gained;
            state.Output.ReportHealth(player, health.Health, health.Total);
        }
    }

    static (HealthComponent Health, int Gained) Heal(GameState state, EntityId player, int amount)
    {
        var health = state.Players.Healths[player];
        var before = health.Health;
        health.Health = Math.Min(before + amount, health.Total);
        state.Players.Healths[player] = health;
        return (health, health.Health - before);
    }
}
