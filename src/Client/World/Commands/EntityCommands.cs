using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Outputs;

namespace Game.Worlds;

// Entities come and go.

sealed class WorldSpawnEnemyCommand : WorldCommand<SpawnEnemyOutput>
{
    protected override void Execute(WorldViewController view, SpawnEnemyOutput output) =>
        view.AddEnemy(output.UniqueId, output.Id, output.Level, output.Position, output.Health, output.TotalHealth, default);
}

sealed class WorldDeleteCommand : WorldCommand<DeleteOutput>
{
    protected override void Execute(WorldViewController view, DeleteOutput output)
    {
        if (view.Actors.TryGet(output.UniqueId, out var actor) && actor is EnemyActor)
            RelayIfLive(output);
        view.Delete(output);
    }
}

sealed class WorldSpawnBulletCommand : WorldCommand<SpawnBulletOutput>
{
    [Inject] readonly WorldAnalyticController analytics = null!;

    protected override void Execute(WorldViewController view, SpawnBulletOutput output)
    {
        var bullet = view.ActorsFactory.BulletActor.Pop();
        bullet.UniqueId = output.Id;
        bullet.BulletId = output.BulletId;
        bullet.Position = output.Position;
        bullet.ExactTargetPosition = output.ExactTargetPosition;
        bullet.TargetPosition = output.TargetPosition;
        bullet.IsFire = output.IsFire;
        bullet.IsFreeze = output.IsFreeze;
        bullet.IsLightning = output.IsLightning;
        bullet.IsPoison = output.IsPoison;
        view.AddPooled(bullet);
        if (view.Actors.TryGet(output.Attacker, out var attacker))
            (attacker as EnemyActor)?.HasShot();
        if (attacker is PetActor { Beak: { } beak } pet)
        {
            pet.Peck(output.ExactTargetPosition, output.Tick);
            bullet.LaunchFrom(beak);
        }
        else if (attacker is EnemyActor && World.State.Has(PlayerPassiveAbility.SlowProjectile))
            bullet.ShowSlowed();
        analytics.Bullet(output.Attacker, output.AnalyticDamage);
    }
}

sealed class WorldLineAttackCommand : WorldCommand<LineAttackOutput>
{
    [Inject] readonly WorldAnalyticController analytics = null!;

    protected override void Execute(WorldViewController view, LineAttackOutput output)
    {
        if (!view.Actors.Contains(output.UniqueId))
        {
            view.EndAim(output.Start, output.Target);
            var attack = view.ActorsFactory.LineAttackActor.Pop();
            attack.UniqueId = output.UniqueId;
            attack.BulletId = output.BulletId;
            attack.Position = output.Start;
            attack.Width = output.Width;
            attack.Length = output.Length;
            attack.Target = output.Target;
            attack.Delay = output.Delay;
            view.AddPooled(attack);
        }

        analytics.Bullet(output.UniqueId, output.AnalyticDamage);
    }
}

sealed class TrajectoryLineCommand : WorldCommand<TrajectoryLineOutput>
{
    protected override void Execute(WorldViewController view, TrajectoryLineOutput output)
    {
        if (!view.Actors.TryGet(output.Owner, out var owner))
            return;
        if (!view.Actors.Contains(output.UniqueId))
        {
            var line = view.ActorsFactory.LineActor.Pop();
            line.UniqueId = output.UniqueId;
            line.Owner = owner;
            line.ParentTransform = owner.Position;
            line.TrajectoryLineId = output.TrajectoryLineId;
            view.AddPooled(line);
        }

        ((LineActor)view.Actors[output.UniqueId]).Update(output.From, output.To);
    }
}

sealed class WorldSpawnLootCommand : WorldCommand<SpawnLootOutput>
{
    protected override void Execute(WorldViewController view, SpawnLootOutput output)
    {
        view.Add(new LootActor
        {
            UniqueId = output.UniqueId,
            LootType = output.LootType,
            LootId = output.LootId,
            Count = output.Count,
            Position = output.SourcePosition,
            TargetPoint = output.Position,
        });
        Relay.Execute(output);
    }
}

/// <summary>A revived hero is a new entity; her full health follows in an output of its own.</summary>
sealed class WorldPlayerReviveCommand : WorldCommand<PlayerReviveOutput>
{
    [Inject] readonly SessionHealthController health = null!;

    protected override void Execute(WorldViewController view, PlayerReviveOutput output)
    {
        RelayIfLive(output);
        view.HideShots(false);
        view.GiveUpAims();
        var hero = output.Description!;
        var revived = new PlayerOutput
        {
            UniqueId = output.Target,
            Position = output.Position,
            PlayerIndex = hero.PlayerIndex,
            Health = hero.Health,
            TotalHealth = hero.TotalHealth,
            UserId = hero.UserId,
            Weapon = hero.Weapon,
            Armors = hero.Armors,
            Totems = hero.Totems,
            Pets = hero.Pets,
        };
        view.AddPlayer(revived, health.BaseHealth).ShowReviveEffect();
    }
}
