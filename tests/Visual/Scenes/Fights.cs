/*
 * Stages a moving fight for each chapter out of a text drawing: the subclasses only hand names and
 * a drawing to Fight, whose Build looks up the letters and puts figures and effects there. Timers
 * then keep shooting, and an arrow that arrives calls back to show a hit and a rising number,
 * which is a fixed text. Build takes the first @, t, s, B and ! without a check, so a drawing that
 * lacks one of them throws.
 */
using System.Numerics;
using Platform;
using Platform.Effects;
using Platform.Models;

namespace Visual.Scenes;

/// <summary>
/// A room of each chapter with a fight staged in it. In the drawings @ is the hero, m a monster, t the one she aims at, s one that shoots
/// back, B the boss, ! a warning and ^ spikes.
/// </summary>
abstract class Fight(string chapter, string element, string[] monsters, string boss, string missile, string drawing) : VisualScene
{
    const float ShotHeight = 0.6f;

    public override float PictureAt => 2.6f;

    public override void Build()
    {
        var (hero, target, shooters) = (Places('@')[0], Places('t')[0], Places('s'));
        Stage.BattleCamera(hero.Z + 1.5f);
        ChapterRoom.Add(chapter, drawing, seed: 3);
        Stage.Add("archer", "AttackBowCircle", hero, Yaw(hero, target), 0.3f);
        Stage.Add("puffowl-fire", "Idle", hero + new Vector3(-1.3f, 0, -1), 20);
        Stage.Add(boss, "Idle", Places('B')[0], 180);
        // Shooters come first and the target last, so the first names in monsters go to those who
        // shoot. Names start again when they run out. Only 0.6 of the angle is used, so a monster
        // 30 degrees aside of the hero turns to 198, not 210.
        foreach (var (i, place) in shooters.Concat(Places('m')).Append(target).Index())
            Stage.Add(monsters[i % monsters.Length], i % 3 == 2 ? "Run" : "Idle", place, 180 + (Yaw(hero, place) * 0.6f), i * 0.17f);
        foreach (var place in Places('^'))
            Stage.Add("thornmat", "Idle", place, 0);

        EffectBook.Standard.Play("hero-ring", hero);
        EffectBook.Standard.Play("target", target);
        EffectBook.Standard.Play("mark-slam", Places('!')[0]).Transform.LocalScale = new Vector3(1.2f);
        EffectBook.Standard.Play("line-arrow", shooters[0]).End = hero + new Vector3(-1.6f, 0, 0.6f);

        var blows = 0;
        // Blows are counted as arrows arrive, not as they leave; the 1st, 4th and 7th are
        // critical.
        Every(0.3f, () => Shoot("arrow", $"shot-{element}", hero, target, 11, () => Hit(target, ++blows % 3 == 1)));
        Every(1.3f, () =>
        {
            // With the 1.5 added, the shots end 1.5 to the left of the hero and 1.5 and 4.5 to the
            // right, so none is aimed at her.
            foreach (var aside in (float[])[-3, 0, 3])
                Shoot(missile, "shot-enemy", shooters[^1], hero + new Vector3(aside + 1.5f, 0, -1), 3.5f, null);
        });
        Every(2.2f, () => Show("+35", Theme.Healing, hero + new Vector3(1.1f, 0, -0.8f)));
    }

    List<Vector3> Places(char letter) => ChapterRoom.Places(drawing, letter);

    /// <summary>
    /// Degrees about the vertical axis: 0 looks along +Z and 90 along +X, hence X before Z in
    /// Atan2.
    /// </summary>
    static float Yaw(Vector3 from, Vector3 to) => float.RadiansToDegrees(MathF.Atan2(to.X - from.X, to.Z - from.Z));

    static void Every(float seconds, Action act) => new SceneObject("Again").Add(new Again(seconds, act));

    static void Shoot(string model, string trail, Vector3 start, Vector3 end, float speed, Action? arrived)
    {
        var shot = EffectBook.Standard.Play(trail, start with { Y = ShotHeight });
        shot.Object.Add(new ModelRenderer { Model = ModelBook.Standard.Find(model) });
        shot.Transform.Euler = new Vector3(0, Yaw(start, end), 0);
        // Time is distance over speed, so 5.5 cells at speed 11 take half a second; linear easing
        // keeps that speed even.
        Motions.Move(shot.Transform, end with { Y = ShotHeight }, Vector3.Distance(start, end) / speed).Ease(Ease.Linear).Completed(() =>
        {
            Scene.Destroy(shot.Object);
            arrived?.Invoke();
        });
    }

    static void Hit(Vector3 place, bool isCritical)
    {
        EffectBook.Standard.Play(isCritical ? "hit-critical" : "hit", place + new Vector3(0, ShotHeight, -0.3f));
        // A number lives 0.58 seconds but blows come every 0.3, so critical and plain ones start
        // at different spots to stay readable.
        Show(isCritical ? "1 024!" : "248", isCritical ? Theme.Critical : Theme.Damage, place + new Vector3(isCritical ? 0.3f : -1.1f, 0, isCritical ? 0 : -1.6f));
    }

    static void Show(string number, TextStyle style, Vector3 place)
    {
        var label = Caption.Add(number, style, place with { Y = 1.4f });
        Motions.Move(label, place with { Y = 2.6f }, 0.58f).Completed(() => Scene.Destroy(label.Object));
    }
}

/// <summary>
/// The two s take rattleshot and spitbloom. With nine m between, the target has index 11: 11 % 7
/// gives duskwing, and 11 % 3 makes it run.
/// </summary>
sealed class FightMeadow() : Fight("meadow", "fire", ["rattleshot", "spitbloom", "plumdrop", "leapling", "duskwing", "mossfist", "plumling"], "kingdrop", "seed", """
    ...........
    .##.....##.
    .#...B...#.
    ...m...m...
    m........s.
    .~~~..m....
    .~~~~...m#.
    s.~~.m...#.
    ......t.##.
    .#.m.......
    ......m..m.
    ..!........
    .....@..oo.
    ^^......oo.
    ...........
    """);

sealed class FightSwamp() : Fight("swamp", "lightning", ["wispcaller", "hexcap", "shellback", "bogbelly", "reedsnap", "wisp"], "mirematron", "bubble", """
    ...........
    ~~.......#.
    ~~~..B.....
    ~..m...m...
    ..m.....s..
    .s.###....m
    ......m.~~.
    ...t...~~~~
    .#.....~~~.
    ..m..m...m.
    .oo.....!..
    .o.........
    .....@...##
    .^^........
    ...........
    """);

sealed class FightForge() : Fight("forge", "freeze", ["bolthead", "glassgaze", "cinderling", "ashhound", "ironwarden", "spark"], "kilnheart", "ember", """
    ...........
    .#.......#.
    .....B.....
    .m......m..
    ..s~~.~~..s
    ...~~.~~...
    m....m...m.
    ##.....t.##
    #..m......#
    .......m...
    .~~.....!..
    .~~........
    .....@..ooo
    ..#....^...
    ...........
    """);
