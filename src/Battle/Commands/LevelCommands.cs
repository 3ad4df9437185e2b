using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Components.Damages;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Commands;

/// <summary>Burns, poisons or freezes every enemy that can be targeted.</summary>
public sealed class EngineEffectToAllEnemiesInputCommand : EngineInputCommand<EffectToAllEnemiesInput>
{
    protected override void Execute(EffectToAllEnemiesInput input, EngineContext context, GameState state)
    {
        var enemies = state.Enemies;
        foreach (var enemy in enemies)
        {
            var description = Enemy.Description(state, enemy)!;
            if (description.IgnoreToTarget || description.NpcType == NpcType.Npc)
                continue;

            if ((input.Ability & DamageAbility.Fire) != 0)
                enemies.FireDamage[enemy] = new FireDamageComponent { Ticks = input.Ticks, DelayToDamage = 1, Damage = input.Damage };
            if ((input.Ability & DamageAbility.Poison) != 0)
                enemies.PoisonDamage[enemy] = new PoisonDamageComponent { Ticks = input.Ticks, DelayToDamage = 1, Damage = input.Damage };
            if ((input.Ability & DamageAbility.Freeze) != 0)
                FreezeHelper.FreezeEnemy(state, enemy);
        }
    }
}

/// <summary>Drops a weapon in front of the exit.</summary>
public sealed class EngineAddWeaponCommand : EngineInputCommand<AddWeaponInput>
{
    protected override void Execute(AddWeaponInput input, EngineContext context, GameState state)
    {
        var position = new Point2F(state.Width * 0.5f, state.Height);
        var loot = LootHelper.CreateLoot(state, position, new LootInfo { Id = input.Id, Type = LootType.Weapon, Count = 1 });
        if (!state.Output.IsGenerate)
            return;

        var output = state.Output.Enqueue<SpawnLootOutput>();
        output.UniqueId = loot;
        output.LootId = input.Id;
        output.LootType = LootType.Weapon;
        output.Position = position;
        output.SourcePosition = position;
        output.Count = 1;
    }
}

public sealed class EngineWaitToPlayerReadyToExitCommand : EngineInputCommand<WaitToPlayerReadyToExitInput>
{
    protected override void Execute(WaitToPlayerReadyToExitInput input, EngineContext context, GameState state) =>
        state.StateData.SetFlag(StateFlags.WaitToPlayerReadyToExit);
}

public sealed class EnginePlayerReadyToExitCommand : EngineInputCommand<PlayerReadyToExitInput>
{
    protected override void Execute(PlayerReadyToExitInput input, EngineContext context, GameState state) =>
        state.StateData.SetPlayerReadyToExit();
}

public sealed class EnginePlayerCanExitWithoutEnterDoorCommand : EngineInputCommand<PlayerCanExitWithoutEnterDoorInput>
{
    protected override void Execute(PlayerCanExitWithoutEnterDoorInput input, EngineContext context, GameState state) =>
        state.StateData.SetCanExitWithoutEnterDoor();
}

/// <summary>The client has been asked whether a character comes after the boss; this is its answer.</summary>
public sealed class EngineSpawnNpcAfterBossCommand : EngineInputCommand<SpawnNpcAfterBossInput>
{
    protected override void Execute(SpawnNpcAfterBossInput input, EngineContext context, GameState state)
    {
        if (!input.Spawn)
            state.StateData.SetIsNpcAfterBossGenerated();
    }
}

/// <summary>Recorded runs may hold this input; it does nothing.</summary>
sealed class EngineEnemySpawnCommand : EngineInputCommand<EnemySpawnInput>
{
    protected override void Execute(EnemySpawnInput input, EngineContext context, GameState state) { }
}
