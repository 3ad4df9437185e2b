using ContentBuilder.Battle;
using ContentBuilder.Campaign;
using ContentBuilder.Graphs;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

namespace ContentBuilder.Checks;

/// <summary>What keeps a room fair with those who fill it in a step: time to arrive, and no enemy that can't be hit, can't come, or is one too many.</summary>
sealed class CastChecks(Cast cast, StepPlan step, ContentBuild content) : ContentChecks(content)
{
    const int FirstDistance = 5, ShotLength = 20, MostAlive = 12, MostObjects = 255;

    readonly Room room = cast.Room;
    readonly List<Part> fighters = cast.Parts.FindAll(part => part.Being.IsFighter);
    readonly HashSet<Cell> heroArea = cast.Room.Reach(Room.Start, (_, to) => cast.Room.IsGround(to));

    public override void Run()
    {
        CheckPurpose();
        foreach (var fighter in fighters)
            CheckFighter(fighter);
        CheckHidingPlaces();
        CheckWaves();
        CheckCrowd();

        foreach (var turret in room.Legends.Values.OfType<Turret>())
        {
            var id = Content.Names.Find("bullet", turret.Bullet, turret.Place);
            var bullet = Battle.Bullets.First(bullet => bullet.Id == id);
            if (bullet.Type == BulletType.Line || bullet.MoveDistancePerSecond <= 0 || bullet.CollisionType.HasFlag(BulletCollisionType.NoBuddyCollision))
                Refuse(turret.Place, $"\"{turret.Bullet}\" doesn't fly, or flies out of the room; give the turret another shot");
        }
    }

    /// <summary>The room holds the boss, the enemies or the character that its kind of step needs.</summary>
    void CheckPurpose()
    {
        var bosses = fighters.Count(fighter => fighter.Being.IsBoss);
        var mistake = step.Kind switch
        {
            StepKind.Boss when bosses == 0 => "has no boss; draw one, and explain its letter",
            StepKind.Boss when fighters.Count > 1 => "has others beside the boss, and whoever dies first counts as the boss; take them out",
            StepKind.Boss when room.Hazards.Any() => "has hazards, so no character would come after the boss; take them out",
            StepKind.Fight when bosses > 0 => "has a boss; make the step a B",
            StepKind.Fight when fighters.Count == 0 => "has nobody to fight; draw some roles into it",
            StepKind.Angel or StepKind.Wheel when cast.Parts.Count(part => part.Being.IsCharacter) != 1 => "needs one place for its character; draw one N",
            _ => null,
        };
        if (mistake != null)
            Refuse(step.Place, $"room \"{room.Name}\" {mistake}");
    }

    void CheckFighter(Part fighter)
    {
        var (being, cell) = (fighter.Being, fighter.Cell);
        var who = $"{fighter.Letter} at {room.Show(cell)}";
        if (fighter.Wave == null && cell.DistanceTo(Room.Start) < FirstDistance)
            Refuse(PlaceOf(fighter), $"{who} stands less than {FirstDistance} cells from the start; move it up");

        if (room.IsWater(cell) && being.Moves && !being.MoveAbility.HasFlag(MoveAbility.MoveThroughWater))
            Refuse(PlaceOf(fighter), $"{who} is {being.View}, who can't move in water; put it on land");
        else if (being.Moves && being.MoveAbility.HasFlag(MoveAbility.MoveThroughWalls))
            return;
        else if (!heroArea.Any(from => from.DistanceTo(cell) <= ShotLength && room.IsInSight(from, cell)))
            Refuse(PlaceOf(fighter), $"nobody can hit {who}; open its walls to a place that the hero can reach");
        else if (being.Moves && !room.Reach(cell, (_, to) => CanEnter(being, to)).Contains(Room.Start))
            Refuse(PlaceOf(fighter), $"{who} can't walk to the hero as {being.View}; open a way, or fill the role with one who stands or flies");
    }

    bool CanEnter(EnemyDescription being, Cell cell) =>
        !room.IsSolid(cell) && (!room.IsWater(cell) || being.MoveAbility.HasFlag(MoveAbility.MoveThroughWater));

    /// <summary>An enemy that moves gets everywhere, as checked above. Where all stand still, each place must be in sight of one.</summary>
    void CheckHidingPlaces()
    {
        if (fighters.Count == 0 || fighters.Exists(fighter => fighter.Being.Moves))
            return;

        foreach (var cell in room.Cells.Where(cell => heroArea.Contains(cell) && !fighters.Exists(fighter => room.IsInSight(fighter.Cell, cell))).Take(1))
            Refuse(step.Place, $"in \"{room.Name}\" no enemy can attack {room.Show(cell)}; add one who moves, or take an opener room");
    }

    /// <summary>The battle marks where a wave will stand some ticks before it comes. A wave that comes sooner would have no mark.</summary>
    void CheckWaves()
    {
        var notice = Battle.Constants.EnemyWaveSpawnDelay;
        foreach (var wave in room.Waves.Where(wave => wave.Ticks < notice))
            Refuse(wave.Place, $"nobody sees where a wave after {wave.Ticks} ticks will stand; let it come after {notice} or more");
    }

    /// <summary>A wave with a time comes on top of all who may still be alive.</summary>
    void CheckCrowd()
    {
        var alive = 0.0;
        foreach (var wave in room.Waves.Prepend(null))
        {
            alive = (wave?.Ticks == null ? 0 : alive) + fighters.Where(fighter => fighter.Wave == wave).Sum(fighter => Bodies(fighter.Being));
            if (alive > MostAlive)
                Refuse(wave?.Place ?? room.Place, $"{alive} enemies can be alive at once; let those above {MostAlive} wait for \"wave clear\"");
        }

        var objects = cast.Parts.Count + room.Cells.Count(cell => room[cell] == Room.Wall || room.IsWater(cell)) + (cast.Last == null ? 0 : 1);
        if (objects > MostObjects)
            Refuse(room.Place, $"room \"{room.Name}\" has {objects} objects; a level holds {MostObjects}, so take some out");
    }

    /// <summary>An enemy that falls apart counts as its parts, and one that calls others with all that it may have at once.</summary>
    double Bodies(EnemyDescription being)
    {
        var own = being.CallAfterDeath?.Enemies!.Sum(BodiesOf) ?? 1;
        if (being.CallDuringGameplay?.Enemies is not { } called)
            return own;

        var calls = Content.Battle.BehaviourOf(being.Graph!).Steps.Where(step => step.Is<AddEnemiesNode>());
        return own + calls.Select(call => Calls.MostChildrenAt(call) * called.Max(BodiesOf) + called.Sum(BodiesOf)).DefaultIfEmpty().Max();

        double BodiesOf(CallEnemy call) => Bodies(Content.Battle.Enemy(call.Id));
    }

    Place PlaceOf(Part part) => part.Wave?.Place ?? room.PlaceOf(part.Cell);
}
