using System.Numerics;
using Game.Analytics;
using Game.Core;
using Game.Presets;
using Game.UI.Base.Components;
using Game.UI.Components;
using Game.UI.Presets;
using Game.Worlds;
using Game.Worlds.Components;
using Game.Worlds.Components.Enemies;
using Game.Worlds.ViewTemplates;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;
using Platform;
using Platform.Effects;

namespace Journeys.Tests;

/// <summary>What a battle shows. With pictures, these are the strips by which its look is judged.</summary>
public class BattleViewJourneys : StagedFights
{
    public BattleViewJourneys() => Player.Start(Account.Ready);

    EnemyActor Monster => Actors.Collection.OfType<EnemyActor>().First();

    [Fact]
    public void A_shot_from_above_shows_through_the_life_bar()
    {
        Stage([Enemy("spitbloom")]);
        var bar = Sight.All<HealthComponent>().Single(bar => bar.IsPlayer);
        var fading = bar.Object.Get<CanvasGroup>()!;
        Player.Until(() => fading.Alpha < 0.5f);
        Assert.Equal(bar.Max, bar.Current);
        Player.Picture("ShotUnderBar", after: 0.15);
        Player.Until(() => fading.Alpha == 1);
    }

    [Fact]
    public void A_boss_in_a_corner_is_whole_in_every_window()
    {
        var (width, height) = (Screen.Width, Screen.Height);
        var bosses = Descriptions.Enemies.Where(enemy => enemy.NpcType == NpcType.Boss);
        foreach (var (boss, corner) in bosses.SelectMany(_ => (Vector2[])[new(1, 1), new(10, 14)], ValueTuple.Create))
        {
            Stage([boss], place: corner);
            Player.Until(() => !Player.InWorld<WorldIntroController>().IsBossIntroActive);
            Player.Picture($"Corner-{boss.View}-{corner.Y}", after: 3);
            foreach (var shape in (int[])[height * 9 / 20, height * 9 / 16, height * 3 / 4])
            {
                Player.Host.Resize(shape, height);
                Player.Pass(4);
                var body = Monster.Component!.Skin!.Bounds;
                foreach (var side in (float[])[-0.4f, 0.4f])
                    Assert.InRange(Player.World!.LevelComponent.CurrentCamera.ToViewport(body.Centre + new Vector3(body.Size.X * side, 0, 0)).X, 0, 1);
            }
            Player.Host.Resize(width, height);
        }
    }

    [Fact]
    public void Everything_in_the_game_data_has_a_look()
    {
        Stage([Enemy("spitbloom")]);
        var (world, data) = (Player.World!, Descriptions.Descriptions);
        Assert.All(WorldResources.RoomStyles.Keys.Concat(Levels.Select(level => level.Mission.GetView())).Distinct(), view =>
        {
            var place = new MissionDescription { ChapterId = view };
            Assert.NotNull(Resources.BuiltIn.Load<LevelPreset>(Player.Service<ResourcesPath>().GetChapterPreset(place))!.EnvironmentResource.Asset);
            Assert.NotNull(Player.Service<BossIntroPreset>().GetPrefab(view)!.BackPrefab);
        });
        Assert.All(data.Enemies, enemy => Assert.NotNull(Resources.BuiltIn.Load<LevelEnemyComponent>($"Characters/Enemies/{enemy.View}")));
        Assert.All(data.Obstacles, obstacle => Assert.True(world.LevelsPreset.TryGetObstacleById(obstacle.Id, out _)));
        Assert.All(data.PointAttacks, mark => Assert.True(world.PointAttackPreset.TryGet(mark.View, out var item) && item.UsePrefab.Asset != null, mark.View));
        Assert.All(data.TrajectoryLines, line => Assert.True(world.TrajectoryLinesPreset.TryGet(line.View, out _), line.View));
        Assert.All(Enum.GetValues<LootType>(), type => Assert.NotNull(Player.Service<WorldLootObjectPreset>()[type].Asset));
        Assert.All(data.Bullets, bullet => Assert.True(
            bullet.Type == BulletType.Line
                ? world.BulletsPreset.TryGetLineAttackByView(bullet.View, out _)
                : world.BulletsPreset.TryGetBulletByView(bullet.View, out _) && world.BulletsPreset.TryGetExplosionByView(bullet.View, out _),
            bullet.View));
    }

    [Fact]
    public void Every_monster_attacks()
    {
        foreach (var enemy in Descriptions.Enemies.Where(enemy => enemy is { NpcType: NpcType.Enemy, IgnoreToTarget: false }))
        {
            Stage([enemy]);
            Strip($"{enemy.Id}-{enemy.View}", pictures: 10, seconds: 4);
        }
    }

    [Theory]
    [InlineData("rattleshot")]
    [InlineData("bolthead")]
    [InlineData("glassgaze")]
    public void Who_takes_aim_winds_up_for_the_shot(string view)
    {
        Stage([Enemy(view)]);
        Player.Until(() => Actors.Collection.OfType<LineActor>().Any(), seconds: 30);
        Player.Frames(2);
        Assert.Equal("Attack", Monster.Component!.Animator!.State);
    }

    [Fact]
    public void Every_weapon_armour_pet_and_element_shows()
    {
        PlayerPassiveAbility[][] abilities =
        [
            [PlayerPassiveAbility.Fire, PlayerPassiveAbility.Shield], [PlayerPassiveAbility.Freeze, PlayerPassiveAbility.FireCircle],
            [PlayerPassiveAbility.Poison, PlayerPassiveAbility.FreezeSword], [PlayerPassiveAbility.Lightning, PlayerPassiveAbility.ImmortalOnStart],
        ];
        foreach (var (i, weapon) in Descriptions.Weapons.Where(weapon => weapon.Type != default).DistinctBy(weapon => weapon.Type).Index())
        {
            Stage([Enemy("spitbloom"), Enemy("spitbloom")], hero =>
            {
                hero.Weapon.Id = weapon.Id;
                hero.Armors = [new() { Id = Descriptions.Armors.DistinctBy(armor => armor.Type).ElementAt(i + 1).Id }];
                hero.Pets = [new() { Id = Descriptions.Pets.DistinctBy(pet => pet.Type).ElementAt(i).Id }];
            }, abilities[i]);
            Strip($"{weapon.Type}", pictures: 10, seconds: 2.5);
            Assert.NotNull(Actors.Collection.OfType<PetActor>().Single().Component);
            Assert.Contains(Actors.Collection.OfType<EnemyActor>(), enemy => enemy.ElementalStatistics != default);
        }
    }

    [Fact]
    public void A_view_moves_by_the_same_step_in_every_frame()
    {
        Stage([Enemy("spitbloom")]);
        Player.Until(() => Actors.Collection.OfType<BulletActor>().Any(bullet => bullet.BulletId == 21 && bullet.Position != bullet.PreviousPosition));
        var seed = Actors.Collection.OfType<BulletActor>().First(bullet => bullet.BulletId == 21).ActorComponent!.Transform;
        List<float> steps = [];
        for (var frame = 0; frame < 12; frame++)
        {
            var before = seed.Position;
            Player.Frames();
            steps.Add(Vector3.Distance(before, seed.Position));
        }
        Assert.All(steps, step => Assert.Equal(steps[^1], step, 0.002));
        Assert.True(steps[0] > 0.05f);
    }

    [Fact]
    public void A_warning_is_as_large_and_stays_as_long_as_the_rules_say()
    {
        Stage([Enemy("mossfist")]);
        var mark = () => Sight.All<LevelEffectComponent>().Find(effect => effect.Object.Name.StartsWith("mark-slam", StringComparison.Ordinal));
        Player.Until(() => mark() != null, seconds: 30);
        var (shownAt, seconds) = (Clock.Now, mark()!.Object.Get<Effect>()!.Countdown);
        Assert.True(mark()!.Transform.LocalScale.X > 1.5f);

        Player.Until(() => Actors.Player!.Health < Actors.Player.TotalHealth && mark() == null);
        Assert.Equal(seconds, Clock.Now - shownAt, 0.07);
    }

    [Fact]
    public void What_a_wheel_of_beams_will_burn_is_marked_until_it_burns()
    {
        const int spokes = 9;
        Stage([Enemy("kilnheart")]);
        HashSet<UniqueId> burnt = [];
        while (burnt.Count < spokes)
        {
            Player.Until(() => Actors.Collection.OfType<LineAttackActor>().Select(beam => beam.UniqueId).Except(burnt).Any(), seconds: 30);
            burnt.UnionWith(Actors.Collection.OfType<LineAttackActor>().Select(beam => beam.UniqueId));
            Assert.Equal(spokes - burnt.Count, Actors.Collection.OfType<LineActor>().Count());
            Assert.Equal("Attack", Monster.Component!.Animator!.State);
            Player.Picture($"Wheel-{burnt.Count}", after: 0.1);
        }
    }

    [Fact]
    public void A_guest_is_announced_as_a_friend()
    {
        var level = Levels.First(level => level.Step.Category == ChapterStepCategory.Stage2);
        var hero = new PlayerDescription { Health = 5000, TotalHealth = 5000, Weapon = new() { Id = Descriptions.Weapons[1].Id } };
        var room = level.Configure(Player.Service<BundleDescription>(), Descriptions.DescriptionsProvider, hero, seed: 1);
        var peddler = new LevelEnemyDescription { ObjectId = 1, Id = Enemy("peddler").Id, X = 5.5f, Y = 12 };
        room.LevelDescription = new LevelDescription { Size = new() { X = 11, Y = 14 }, Enemies = [], Obstacles = [], Waves = [new() { Enemies = [peddler] }] };
        Player.LoadLevel(level, new EngineSnapshot(room, [], 1));

        var signs = () => Sight.All<LevelEffectComponent>().Select(effect => effect.Object.Name);
        Player.Until(() => signs().Any(name => name.StartsWith("guest", StringComparison.Ordinal)));
        Assert.DoesNotContain(signs(), name => name.StartsWith("appear", StringComparison.Ordinal));
        Assert.Contains(Sounds.Voices, voice => voice.Clip.Name.Contains("Unhide"));
    }

    [Fact]
    public void Spears_are_seen_from_the_first_time_that_they_hurt()
    {
        var (bundle, spears) = (Player.Service<BundleDescription>(), Enemy("sprungspear").Id);
        var level = Levels.First(level => bundle.LevelPack.Read(level.Path)!.Enemies!.Any(enemy => enemy.Id == spears));
        var hero = new PlayerDescription { Health = 5000, TotalHealth = 5000, Weapon = new() { Id = Descriptions.Weapons[1].Id } };
        Player.LoadLevel(level, new EngineSnapshot(level.Configure(bundle, Descriptions.DescriptionsProvider, hero, seed: 1), [], 1));
        Player.Picture("Spears", after: 0.5);
        Assert.Contains(Actors.Collection.OfType<EnemyActor>(), enemy => enemy.Id == spears && enemy.Component!.Animator!.State == "JumpIn");
    }

    [Fact]
    public void A_frozen_enemy_stays_cyan_through_a_hit_and_the_next_one_in_its_view_is_clean()
    {
        Stage([Enemy("spitbloom")], abilities: [PlayerPassiveAbility.Freeze, PlayerPassiveAbility.Fire]);
        var view = Monster.Component!;
        Player.Until(() => view.Animator!.Speed == 0);
        Monster.TakeDamage(1, DamageKind.Ranged, default);
        Player.Pass(0.2);
        Assert.Equal(new Colour(0, 1, 1), view.Skin!.Material.GetColour(LevelCollideableActorComponent.RimColor));
        Assert.Equal((0.62f, 0f), (view.Skin.Material.GetFloat(LevelCollideableActorComponent.RimScale), view.Animator!.Speed));

        Stage([Enemy("spitbloom"), Enemy("spitbloom"), Enemy("spitbloom")]);
        Assert.Contains(view, Actors.Collection.OfType<EnemyActor>().Select(enemy => enemy.Component));
        Assert.All(["_RimScale", "_Frozen", "_Burning"], value => Assert.Equal(0, view.Skin.Material.GetFloat(value)));
        Assert.Equal(1, view.Animator.Speed);
        Assert.Empty(Sight.All<WeaknessEffectComponent>());
    }

    [Fact]
    public void The_numbers_of_a_volley_stay_with_whom_they_belong_to()
    {
        Stage([Enemy("spitbloom")]);
        for (var hit = 0; hit < 8; hit++)
            Player.InWorld<WorldViewController>().GetTextActor().ShowDamageTextEffect(default, DamageKind.Ranged, 245, Monster.Position, default, default);
        var places = Sight.All<DamageTextEffectComponent>().ConvertAll(text => text.Transform.Position - Monster.Component!.Transform.Position);
        Assert.Equal(8, places.Distinct().Count());
        Assert.All(places, place => Assert.True(MathF.Abs(place.X) < 1.5f && place.Z < 2.2f, $"{place}"));
    }

    [Fact]
    public void The_bubble_of_two_immortalities_sounds_once()
    {
        Stage([Enemy("spitbloom")], abilities: [PlayerPassiveAbility.ImmortalStar, PlayerPassiveAbility.ImmortalOnStart]);
        var sound = () => Sounds.Voices.SingleOrDefault(voice => voice.Clip.Name.EndsWith("Immortal_shield"));
        Player.Until(() => sound() != null);
        Player.Pass(0.5);
        Assert.Equal(0.5, sound()!.Time, 0.1);
    }

    [Fact]
    public void A_dead_enemy_leaves_nothing_behind()
    {
        Stage([Enemy("spitbloom")], abilities: [PlayerPassiveAbility.Fire], enemiesDie: true);
        Player.Until(() => !Actors.Collection.OfType<EnemyActor>().Any(), seconds: 30);
        Strip("Death", pictures: 10, seconds: 4);
        Assert.DoesNotContain(Sight.All<MonoPoolItem>(), view =>
            view is LevelEnemyComponent or LevelEffectComponent or TargetEffectComponent or FloatingTextComponent);
    }

    [Fact]
    public void Two_bosses_are_introduced_one_after_the_other_while_the_battle_stands_still()
    {
        Stage([Enemy("kingdrop"), Enemy("cinderclaw")]);
        var (intro, engine, roots) = (Player.InWorld<WorldIntroController>(), Player.InWorld<WorldEngineController>(), Player.World!.LevelComponent);
        var (tick, camera) = (engine.EngineTick, roots.BossCameraComponent.Camera.Transform);
        foreach (var name in (string[])[ScriptLocalization.boss_kingdrop_name, ScriptLocalization.boss_cinderclaw_name])
        {
            Player.Until(() => Sight.All<BossBackComponent>() is [var back] && back.TextName.Text == name);
            Player.Picture(name, after: 0.9);
            Assert.Equal(tick, engine.EngineTick);
        }

        Player.Until(() => !intro.IsBossIntroActive);
        Assert.True(Vector3.Distance(camera.Position, roots.CurrentCamera.Transform.Position) < 0.01f);
        Assert.Equal((true, 1f), (roots.CurrentCamera.Enabled, Player.Service<UIRoots>().CanvasGroup.Alpha));
        Player.Until(() => engine.EngineTick > tick);
    }

    [Fact]
    public void A_world_that_ends_during_an_introduction_gives_the_screen_back()
    {
        var world = Stage([Enemy("kingdrop")]);
        Player.See<BossBackComponent>();
        world.Unload();
        var screen = Player.Service<UIRoots>();
        Assert.Equal((1f, true), (screen.CanvasGroup.Alpha, screen.EventSystem.enabled));

        Stage([Enemy("spitbloom")]);
        Assert.True(Player.World!.LevelComponent.CurrentCamera.Enabled);
        Assert.False(Player.World.LevelComponent.BossCameraComponent.Camera.Enabled);
    }

    [Fact]
    public void Beams_and_aim_lines_vanish_over_a_fallen_hero()
    {
        Stage([Enemy("glassgaze"), Enemy("glassgaze")], hero => hero.Health = hero.TotalHealth = 20);
        Player.Until(() => Actors.Player!.Health == 0, seconds: 30);
        Player.Picture("UnderBeam", after: 1);
        var lines = Actors.Collection.Where(actor => actor is LineAttackActor or LineActor).ToList();
        Assert.NotEmpty(lines);
        Assert.All(lines, line => Assert.False(line.ActorComponent!.IsVisible));
    }

    [Fact]
    public void An_aim_at_a_fallen_hero_leaves_no_red_ground_behind()
    {
        // Found in a fight that she survives: a blow that falls while the boss takes aim.
        var blow = (Tick: 0, Damage: 0);
        Fight();
        Player.InWorld<OutputAnalyticsProxy>().OnOutput.Subscribe(Player.World!.Lifetime, output =>
        {
            if (blow.Tick == 0 && output is DamageOutput hit && hit.Target == Actors.Player!.UniqueId && Lines().Any(line => !line.IsWaiting))
                blow = (hit.Tick, hit.Damage);
        });
        Player.Until(() => blow.Tick > 0, seconds: 60);

        Fight(new PlayerHealthInput { Tick = blow.Tick, Health = blow.Damage, TotalHealth = 5000 }, new PlayerReviveInput { Tick = blow.Tick + 1 });
        Player.Until(() => Player.InWorld<WorldEngineController>().EngineTick > blow.Tick + 3, seconds: 60);
        Assert.Equal(5000, Actors.Player!.Health);
        Assert.Empty(Lines());

        IEnumerable<LineActor> Lines() => Actors.Collection.OfType<LineActor>();
        void Fight(params Input[] recorded) => Stage([Enemy("kilnheart")], place: new Vector2(5.5f, 4.5f), recorded: recorded);
    }

    [Fact]
    public void Ground_that_still_hurts_after_a_revival_is_still_seen()
    {
        const int puddleTicks = 60;

        // Found in a fight that she survives: a blow while a puddle lies there.
        var (begun, struck, damage) = (0, 0, 0);
        Fight();
        Player.InWorld<OutputAnalyticsProxy>().OnOutput.Subscribe(Player.World!.Lifetime, output =>
        {
            if (begun > 0 && damage == 0 && output is DamageOutput hit && hit.Target == Actors.Player!.UniqueId)
                (struck, damage) = (hit.Tick, hit.Damage);
        });
        Player.Until(() =>
        {
            if (begun == 0 && SeesPuddle())
                begun = Player.InWorld<WorldEngineController>().EngineTick;
            return damage > 0;
        }, seconds: 60);
        Assert.InRange(struck, begun, begun + puddleTicks - 10);

        Fight(new PlayerHealthInput { Tick = struck, Health = damage, TotalHealth = 5000 }, new PlayerReviveInput { Tick = struck + 1 });
        Player.Until(() => Player.InWorld<WorldEngineController>().EngineTick > begun + puddleTicks - 5, seconds: 60);
        Assert.Equal(5000, Actors.Player!.Health);
        Assert.True(SeesPuddle());
        Player.Pass(1);
        Assert.False(SeesPuddle());

        bool SeesPuddle() => Sight.All<LevelEffectComponent>().Exists(effect => effect.Object.Name.StartsWith("strike-puddle", StringComparison.Ordinal));
        void Fight(params Input[] recorded) => Stage([Enemy("bogbelly")], recorded: recorded);
    }

    [Fact]
    public void A_replay_revives_its_hero_only_if_the_player_did_and_leaves_the_stored_session_alone()
    {
        var fight = StageDeath();
        Player.Until(() => fight.IsFail, seconds: 30);
        var diedAt = Player.InWorld<WorldEngineController>().EngineTick;

        fight = StageDeath(new PlayerReviveInput { Tick = diedAt + 1 });
        var loot = new LootActor { UniqueId = new(int.MaxValue), LootType = LootType.Coins };
        Player.InWorld<WorldViewController>().Add(loot);
        Player.Until(() => Player.InWorld<WorldEngineController>().EngineTick > diedAt + 1, seconds: 30);
        Assert.Equal((false, true), (fight.IsFail, Actors.Player!.IsAlive));
        Assert.False(Player.Service<SessionHealthController>().Initialized);
        // What fell before she did flies to where she is now.
        Assert.Same(Actors.Player, loot.Picker);

        IWorldHandler StageDeath(params Input[] recorded) => Stage([Enemy("mossfist")], hero => hero.Health = hero.TotalHealth = 20, recorded: recorded);
    }

    [Theory]
    [InlineData(-25, true, false, "minus 2 5")]
    [InlineData(-25, false, false, "2 5")]
    [InlineData(7, true, true, "plus 7")]
    [InlineData(0, true, true, "")]
    [InlineData(int.MinValue, true, false, "minus 2 1 4 7 4 8 3 6 4 8")]
    public void Numbers_are_put_together_of_signs(int value, bool showMinus, bool showPlus, string signs)
    {
        var digits = Scene.Create(Player.Service<TextActorColorsPreset>().DamageTextEffectComponent).Text;
        digits.Set(123456, Colour.White);
        digits.Set(value, Colour.White, showMinus, showPlus, showZero: false);
        Assert.Equal(signs, string.Join(' ', digits.SpriteRenderers.Where(sign => sign.Enabled).Select(sign => sign.Sprite!.Name["digit/".Length..])));
    }
}
