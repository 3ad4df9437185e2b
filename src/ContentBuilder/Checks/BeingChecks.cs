using ContentBuilder.Battle;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Game.PathFinders;

namespace ContentBuilder.Checks;

/// <summary>Monsters, bosses, hazards, characters and the companion, with what they shoot and what they walk around.</summary>
sealed class BeingChecks(ContentBuild content) : ContentChecks(content)
{
    /// <summary>Without an advert the game takes enemies with these ids out of a level's last wave, so only these types may have them.</summary>
    static readonly (int Id, EnemyType Type)[] advertisers = [(2, EnemyType.Dealer), (3, EnemyType.Demon)];

    public override void Run()
    {
        foreach (var being in Battle.Enemies)
        {
            CheckBody(being);
            if (being.IsFighter)
                CheckFighter(being);
            else
                CheckBystander(being);

            if (being.Graph != null)
                new EnemyGraphChecks(Content, being).Run();
            else if (!being.IsCharacter)
                Refuse(being, $"{being.View} has no graph and would only stand there; write one below");
        }
        foreach (var buddy in Battle.Buddies)
            new GraphChecks(Content, buddy.Graph!).Run();

        foreach (var bullet in Battle.Bullets)
        {
            if (bullet.Radius <= 0)
                Refuse(bullet, "a bullet without a Radius hits nothing; write one above 0");
            if (bullet.Type == BulletType.Splash && bullet.DamageRadius <= 0)
                Refuse(bullet, "a Splash without a DamageRadius hurts nobody; write one above 0");
        }
        if (!Battle.Obstacles.Select(obstacle => (obstacle.Id, obstacle.Type)).Order().SequenceEqual([(1, ObstacleType.Water), (2, ObstacleType.Wall)]))
            Refuse(Battle.Obstacles[0], "the game knows obstacles by their numbers; write 1 Water and 2 Wall, and no others");
    }

    void CheckBody(EnemyDescription being)
    {
        foreach (var (id, type) in advertisers)
        {
            if (being.Id == id && being.Type != type)
                Refuse(being, $"id {id} belongs to the {type}, who leaves a wave when there is no advert; take another id");
            if (being.Id != id && being.Type == type)
                Refuse(being, $"the {type} would stay when there is no advert; give him the id {id}");
        }
        if (being.Size <= 0)
            Refuse(being, nameof(being.Size), $"{being.View} has no body; give it a Size above 0");
        else if (being.ColliderSize <= 0)
            Refuse(being, nameof(being.ColliderSize), $"nothing would touch {being.View}; write a ColliderSize above 0, or none");
    }

    void CheckFighter(EnemyDescription enemy)
    {
        var name = enemy.View;
        if (enemy.Levels[0].Health == 0)
            Refuse(enemy, $"{name} has no health; add \"health …\"");
        if (enemy.IgnoreToTarget)
            Refuse(enemy, nameof(enemy.IgnoreToTarget), $"nobody could beat {name}; IgnoreToTarget is for hazards and characters");
        if (enemy.ColliderType == ColliderType.Square)
            Refuse(enemy, nameof(enemy.ColliderType), $"a square {name} hurts nobody by contact, and circles and swords miss it; leave it round");
        if (enemy is { Weight: <= 0, Moves: true, IsBoss: false })
            Refuse(enemy, nameof(enemy.Weight), $"{name} moves but can't be pushed; give it a Weight of 1 to 5");
        if (enemy is { Size: > PathFinder.MaxRadius, Moves: true, IsBoss: false } && !enemy.MoveAbility.HasFlag(MoveAbility.MoveThroughWalls))
            Refuse(enemy, nameof(enemy.Size), $"ways lead through gaps of one cell, and {name} would stay wedged in them; "
                + $"keep its Size at {PathFinder.MaxRadius} or less, and give it a larger ColliderSize");

        foreach (var others in CallsOf(enemy))
        {
            if (enemy.IsBoss)
                Refuse(others, "whoever dies in a boss room counts as the boss; let the boss fight alone");
            foreach (var other in others.Enemies!.Select(call => Content.Battle.Enemy(call.Id)).Where(other => !other.IsFighter || other.IsBoss))
                Refuse(others, $"{other.View} can't be called; name a monster");
            if (Brings(others, enemy, []))
                Refuse(others, $"{name} brings itself back, and the room would never be clear; name another enemy");
        }
    }

    static IEnumerable<CallEnemyDescription> CallsOf(EnemyDescription enemy) =>
        new[] { enemy.CallAfterDeath, enemy.CallDuringGameplay }.OfType<CallEnemyDescription>();

    bool Brings(CallEnemyDescription others, EnemyDescription wanted, HashSet<int> seen) => others.Enemies!.Any(call =>
        call.Id == wanted.Id || (seen.Add(call.Id) && CallsOf(Content.Battle.Enemy(call.Id)).Any(further => Brings(further, wanted, seen))));

    void CheckBystander(EnemyDescription being)
    {
        if (!being.IgnoreToTarget)
            Refuse(being, $"{being.View} counts as an enemy and keeps the door shut; add IgnoreToTarget");
        if (!being.IgnoreContactDamage)
            Refuse(being, $"{being.View} would count as a monster when the hero touches it; add IgnoreContactDamage");
        if (being.IsCharacter && being.NpcType != NpcType.Npc)
            Refuse(being, $"the hero can't meet {being.View}; add \"NpcType Npc\"");
    }
}
