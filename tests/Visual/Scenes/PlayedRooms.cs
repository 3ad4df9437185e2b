/*
 * Runs the battle engine with a simulated hero and draws its state as flat triangles. The scene
 * only builds a canvas with a title and one RoomPicture, which does the rest. Its Update picks the
 * room, steps the run at the engine's tick rate and writes the title; Redraw then asks for Build,
 * where Draw turns the state into triangles. The shape helpers take battle units, and Place
 * converts these with the scale that Draw has to set first.
 */
using System.Numerics;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Physics;
using Kalvo.Engine.Providers;
using Kalvo.Engine.Utils;
using nkast.Aether.Physics2D.Collision.Shapes;
using Platform;
using Simulation;

namespace Visual.Scenes;

/// <summary>
/// Every room of the game in plain shapes, played by the simulated hero. The up and down arrows change the room; one that has ended
/// begins again. Above it stand its name, the tick and the hash of the battle's state. Each run gives the same hash at a tick, unless the drawing
/// changes the battle.
/// </summary>
sealed class PlayedRooms : VisualScene
{
    public override float PictureAt => 6;

    public override void Build()
    {
        var canvas = UiRect.New("Canvas");
        canvas.Object.Add(new Canvas());
        UiRect.New("Back", canvas).Fill().Object.Add(new Image { Colour = Colour.Parse("#232838") });
        var title = UiRect.New("Title", canvas).Anchor(Alignment.Top, 0, 10, 1060, 60).Object
            .Add(new Label { Style = new TextStyle(FontWeight.SemiBold, 30, Colour.White) });
        UiRect.New("Room", canvas).Anchor(Alignment.Centre, 0, 30, 1040, 1780).Object.Add(new RoomPicture(title));
    }
}

/// <summary>Lets a battle run at its own pace and draws where everybody is.</summary>
sealed class RoomPicture(Label title) : Graphic, IUpdate
{
    static readonly Colour floor = Colour.Parse("#4B5573"), wall = Colour.Parse("#8D93A8"), water = Colour.Parse("#3F7FC0"), door = Colour.Parse("#E8D27A");
    static readonly Colour hero = Colour.Parse("#63D471"), companion = Colour.Parse("#A5E8AE"), orbit = Colour.Parse("#6FD3E0");
    static readonly Colour enemy = Colour.Parse("#E0605A"), trap = Colour.Parse("#7C4A74"), character = Colour.Parse("#C79BF2");
    static readonly Colour arrow = Colour.White, shot = Colour.Parse("#FFB347"), warning = Colour.Parse("#A8555E");
    static readonly Colour loot = Colour.Parse("#FFE26A"), health = Colour.Parse("#7CFC8A");

    /// <summary>
    /// Static, so the file is read once for the process, when the class is first used; a failure to
    /// read it shows as a TypeInitializationException.
    /// </summary>
    static readonly BundleDescription bundle =
        Parser.ToBundleDescription(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "content", "BundleDescriptions.bytes")));

    readonly DescriptionsProvider descriptions = new(bundle.KalvoDescriptions);
    readonly GameLevel[] levels = [.. GameLevel.AllIn(bundle.ChaptersDescriptions)];
    /// <summary>
    /// Three corners in a row make a triangle, and the colour at the same index belongs to the
    /// corner. Only Add fills the two lists, which keeps them equally long.
    /// </summary>
    readonly List<Vector2> corners = [];
    readonly List<Colour> colours = [];
    int shown = -1;
    LevelRun? run;
    float time;
    float scale;

    public void Update()
    {
        var step = Keys.WentDown(Key.Up) ? 1 : Keys.WentDown(Key.Down) ? -1 : 0;
        if (run is null || step != 0 || run.Engine.State.IsExited)
        {
            // The first room is the middle one of the list. Later the added length keeps the
            // remainder from going negative: of 9 rooms, down from 0 gives (0 - 1 + 9) % 9 = 8. A
            // room that has ended with no key pressed has a step of 0 and comes back to itself.
            shown = shown < 0 ? levels.Length / 2 : (shown + step + levels.Length) % levels.Length;
            // The seed is fixed and both the hero's description and the simulated hero are new, so
            // nothing carries over from the last run and hashes can be compared.
            run = new LevelRun(levels[shown].Configure(bundle, descriptions, SturdyHero(), seed: 1), new SimulatedHero());
            time = 0;
        }

        var ticks = descriptions.Constants.TicksPerSecond;
        // Frame time gathers until it covers a tick, and the rest waits for the next frame: at 20
        // ticks a second, a frame of 0.12 s gives two steps and keeps 0.02 s. An ended battle is
        // not stepped further; the next Update replaces it.
        for (time += Clock.FrameTime; time >= 1f / ticks && !run.Engine.State.IsExited; time -= 1f / ticks)
            run.Step();

        title.Text = $"{levels[shown].Path}   {run.Engine.Tick}   {StateHash.Of(run.Engine):X16}";
        Redraw();
    }

    protected override void Build(DrawList list)
    {
        if (run is null)
            return;

        corners.Clear();
        colours.Clear();
        Draw(run.State);
        // The spreads copy the lists, so clearing them for the next frame leaves the shape already
        // handed over untouched.
        list.Add(new ShapeItem { Area = Rect.Local, Corners = [.. corners], Colours = [.. colours] });
    }

    static PlayerDescription SturdyHero()
    {
        const int rareBow = 12;
        var player = new PlayerDescription { UserId = new UserId("hero"), Health = 2000, TotalHealth = 2000, Weapon = new Weapon { Id = rareBow } };
        player.PlayerAbilities.AddAbilities(PlayerPassiveAbility.Shield);
        player.PlayerAbilities.AddAbilities(PlayerPassiveAbility.FireSword);
        return player;
    }

    void Draw(GameState state)
    {
        // The smaller ratio lets the whole room fit, with one more row on top for the exit door.
        // In 1040 by 1780, a room of 11 by 15 gives min(94.5, 111.25) = 94.5. The order of the
        // calls below is the order of the layers: floor first, bullets last.
        scale = Math.Min(Rect.Size.X / state.Width, Rect.Size.Y / (state.Height + 1));
        AddBox(0, 0, state.Width, state.Height, floor);
        if (state.Physics.IsExitDoorOpened)
            AddBox(state.Width / 2f - 1.5f, state.Height, 3, 1, door);
        foreach (var id in state.Obstacles)
        {
            var at = state.Obstacles.Positions[id].Position;
            var type = state.DescriptionsProvider.GetObstacle(state.Obstacles.Obstacles[id].Id).Type;
            AddBox(at.X - 0.5f, at.Y - 0.5f, 1, 1, type == ObstacleType.Wall ? wall : water);
        }

        DrawAttacks(state);
        foreach (var id in state.Loots)
            AddDisc(state.Loots.Positions[id].Position, 0.14f, loot);
        foreach (var id in state.Enemies)
            DrawEnemy(state, id);
        foreach (var id in state.Pets)
            AddDisc(state.Pets.Positions[id].Position, 0.25f, companion);
        foreach (var id in state.Buddies)
            AddDisc(state.Buddies.Positions[id].Position, 0.4f, companion);
        foreach (var id in state.Players)
        {
            AddDisc(state.Players.Positions[id].Position, 0.4f, hero);
            AddHealth(state.Players.Positions[id].Position, state.Players.Healths[id].Health, state.Players.Healths[id].Total);
        }

        foreach (var id in state.Bullets)
        {
            var bullet = state.Bullets.Bullets[id];
            AddDisc(state.Bullets.Positions[id].Position, Math.Max(0.1f, bullet.Radius), bullet.AttackerActor == ActorType.Enemy ? shot : arrow);
        }
    }

    /// <summary>Marked areas, aim lines, beams, and what circles the hero.</summary>
    void DrawAttacks(GameState state)
    {
        // Only splash damage is marked, and not while its id is still in SpawnDelay.
        foreach (var (id, area) in state.Damages.TargetDamages)
            if (area.BulletType == BulletType.Splash && !state.Damages.SpawnDelay.Contains(id))
                AddDisc(area.TargetPosition, area.Radius, warning);
        foreach (var (_, line) in state.TrajectoryLines.LinePoints)
            AddBar(line.From, line.To, 0.06f, warning);
        foreach (var (_, line) in state.AttackLines.AttackLines)
            AddBar(line.StartPosition, line.Target, line.Width, shot);

        // Shapes are stored relative to their body, so GetWorldPoint applies its position and
        // turn. Polygons go to AddQuad, which reads just the first four corners, so a blade needs
        // at least that many. Shapes of other types are left out.
        foreach (var body in state.Physics.Bodies.Where(body => body.Owner.Type is PhysicBodyOwnerType.PlayerAbility or PhysicBodyOwnerType.PlayerShield))
            foreach (var fixture in body.FixtureList)
                if (fixture.Shape is CircleShape ball)
                    AddDisc(body.GetWorldPoint(ball.Position).ToPoint2F(), ball.Radius, orbit);
                else if (fixture.Shape is PolygonShape blade)
                    AddQuad([.. blade.Vertices.Select(corner => body.GetWorldPoint(corner).ToPoint2F())], orbit);
    }

    void DrawEnemy(GameState state, EntityId id)
    {
        var description = state.DescriptionsProvider.GetEnemy(state.Enemies.Enemies[id].Id)!;
        var at = state.Enemies.Positions[id].Position;
        // An Npc is drawn as a character even if it ignores targets; others that ignore them are
        // drawn as traps. Only fighters get a health bar.
        var isFighter = description.NpcType != NpcType.Npc && !description.IgnoreToTarget;
        AddDisc(at, description.Size, isFighter ? enemy : description.NpcType == NpcType.Npc ? character : trap);
        if (isFighter)
            AddHealth(at, state.Enemies.Healths[id].Health, state.Enemies.Healths[id].Total);
    }

    void AddHealth(Point2F at, int current, int total)
    {
        AddBox(at.X - 0.5f, at.Y + 0.55f, 1, 0.12f, Colour.Black);
        // The cast comes before the division, which would otherwise give 0 for anything below full
        // health: 500 of 2000 makes a bar 0.25 wide. Max keeps a total of 0 from being a divisor.
        AddBox(at.X - 0.5f, at.Y + 0.55f, (float)current / Math.Max(1, total), 0.12f, health);
    }

    void AddBox(float x, float y, float width, float height, Colour colour) =>
        AddQuad([new(x, y), new(x + width, y), new(x + width, y + height), new(x, y + height)], colour);

    void AddBar(Point2F from, Point2F to, float width, Colour colour)
    {
        // Half the width, at a right angle to the line: from (0, 0) to (4, 0) with width 1, side
        // is (0, 0.5) and the bar reaches from -0.5 to 0.5 in Y.
        var side = MathHelpers.PolarRad(width / 2f, MathHelpers.GetAngleRadian(from, to) + MathF.PI / 2f);
        AddQuad([from - side, to - side, to + side, from + side], colour);
    }

    void AddQuad(Point2F[] points, Colour colour)
    {
        // The points must go round the outline in order, since the two triangles share the
        // diagonal from 0 to 2.
        var places = Array.ConvertAll(points, point => Place(point.X, point.Y));
        Add(places[0], places[1], places[2], colour);
        Add(places[0], places[2], places[3], colour);
    }

    void AddDisc(Point2F centre, float radius, Colour colour)
    {
        const int Parts = 14;
        var middle = Place(centre.X, centre.Y);
        // Rim(14) is a full turn and meets Rim(0), which closes the fan of triangles.
        for (var i = 0; i < Parts; i++)
            Add(middle, Rim(i), Rim(i + 1), colour);

        Vector2 Rim(int part)
        {
            var (sin, cos) = MathF.SinCos(part * MathF.Tau / Parts);
            return Place(centre.X + cos * radius, centre.Y + sin * radius);
        }
    }

    void Add(Vector2 a, Vector2 b, Vector2 c, Colour colour)
    {
        corners.AddRange([a, b, c]);
        colours.AddRange([colour, colour, colour]);
    }

    /// <summary>The battle's Y grows towards the exit, which is up.</summary>
    Vector2 Place(float x, float y) => new Vector2(Rect.Local.X, Rect.Local.Y) + new Vector2(x, y) * scale;
}
