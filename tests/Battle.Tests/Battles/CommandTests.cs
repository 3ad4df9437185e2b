/*
 * Follows inputs from the moment they are added to what they change in the battle, and outputs to
 * their reset for another use. Most tests add inputs to a shared kind of room, step it, and then
 * look at its state or at its log of ticks and output names. Others go through all input or output
 * types by reflection, so that a newly added type is tested without a change here. Building an
 * engine already runs tick 1, hence the first input added to a room takes effect in tick 2.
 */
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;
using Kalvo.Engine.Providers;
using static Kalvo.Engine.Inputs.DebugActionInput;

namespace Battle.Tests.Battles;

/// <summary>What inputs do, and what becomes of outputs.</summary>
public class CommandTests
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so no test sees the room of another.
    /// The dummy gives the bow a target.
    /// </summary>
    readonly Room room = new Room().Place(BattleData.Dummy, 5.5f, 15f);

    sealed class UnknownInput : Input;

    /// <summary>
    /// Looks only in the assembly that defines T, so UnknownInput, which lives in the test
    /// assembly, isn't among the inputs.
    /// </summary>
    static IEnumerable<Type> KindsOf<T>() => typeof(T).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract);

    [Fact]
    public void Every_input_has_its_command_and_all_but_four_are_recorded()
    {
        var inputs = KindsOf<Input>().Select(type => (Input)Activator.CreateInstance(type)!).ToArray();
        var recorded = new EngineSnapshot(room.Configure(), inputs, 1).Snapshot.Inputs.Select(input => input.GetType().Name);

        Assert.All(inputs, input => Assert.NotNull(new EngineCommandsProvider().GetCommand(input.GetType())));
        // Except leaves the inputs that the snapshot dropped. A new input that isn't recorded
        // makes this list longer and fails the test.
        Assert.Equal(
            [nameof(AddWeaponInput), nameof(PlayerCanExitWithoutEnterDoorInput), nameof(SpawnNpcAfterBossInput), nameof(StartInput)],
            inputs.Select(input => input.GetType().Name).Except(recorded).Order());
    }

    [Fact]
    public void An_input_without_a_command_is_an_error_for_developers_only()
    {
        // In the room's own environment the unknown input passes without an exception.
        room.Add(new UnknownInput()).Step();

        var configuration = room.Configure();
        configuration.Environment = EngineEnvironment.Debug;
        configuration.MaxTicks = 9;
        // Tick 1 runs inside the constructor, so the exception already comes from new Engine and
        // no step is needed.
        configuration.Inputs = [new UnknownInput { Tick = 1 }];
        Assert.StartsWith("Execute: комманда не найдена: ", Assert.Throws<InvalidOperationException>(() => new Engine(configuration)).Message);
    }

    [Fact]
    public void Touches_hold_the_bow_back_until_the_hero_stands()
    {
        // Two reasons hold the bow back in turn: movement from tick 2, then the stopped attack
        // from tick 32. Each phase lasts 30 ticks, longer than the 6 before a first shot.
        room.Add(new StartMoveInput()).Run(30).Add(new StopAttackInput()).Run(30);
        Assert.DoesNotContain(room.Log, entry => entry.Name == nameof(SpawnBulletOutput));

        room.Add(new StopMoveInput()).Run(30);
        Assert.Contains(room.Log, entry => entry.Name == nameof(SpawnBulletOutput));
        Assert.Equal(
            [(2, nameof(StartMoveOutput)), (32, nameof(StopAttackOutput)), (62, nameof(StopMoveOutput))],
            room.Log.Where(entry => entry.Name is nameof(StartMoveOutput) or nameof(StopAttackOutput) or nameof(StopMoveOutput)));
    }

    [Fact]
    public void Without_their_hero_touches_are_ignored_while_moves_and_health_fail()
    {
        // The room has one hero, at index 0, so index 1 points to nobody.
        room.Add(new StartMoveInput { PlayerIndex = 1 }).Add(new StopAttackInput { PlayerIndex = 1 }).Add(new StopMoveInput { PlayerIndex = 1 }).Step();
        Assert.DoesNotContain(room.Log, entry => entry.Name.StartsWith("Stop") || entry.Name == nameof(StartMoveOutput));

        // The third input does have its hero; it fails because health 2 is more than the total of
        // 1.
        Input[] failing = [new MoveInput { PlayerIndex = 1 }, new PlayerHealthInput { PlayerIndex = 1 }, new PlayerHealthInput { Health = 2, TotalHealth = 1 }];
        Assert.All(failing, input => Assert.Throws<Exception>(room.Add(input).Step));
    }

    [Fact]
    public void Health_is_set_restored_and_told()
    {
        var told = new List<(int, int)>();
        // The numbers are copied out at once, because an output object is reset and used again
        // later.
        room.OnOutput += output =>
        {
            if (output is HealthOutput health)
                told.Add((health.Current, health.Total));
        };

        // Both inputs fall into the same tick and run in the order they were added: first 30 of
        // 120, then back to 120 of 120.
        room.Add(new PlayerHealthInput { Health = 30, TotalHealth = 120 }).Add(new DebugActionInput { Action = DebugAction.RestorePlayerHealth }).Step();

        Assert.Equal([(30, 120), (120, 120)], told);
        Assert.Equal(120, room.Health);
    }

    [Fact]
    public void An_effect_on_all_enemies_spares_traps()
    {
        room.Place(BattleData.Saw, 2f, 9f);
        room.Add(new EffectToAllEnemiesInput { Ability = DamageAbility.IsElemental, Ticks = 50, Damage = 3 }).Step();

        var enemies = room.State.Enemies;
        // Two enemies are in the room, but each effect counts one, as the saw is left out.
        // IsElemental covers fire, poison and freezing, and not lightning.
        Assert.Equal((1, 1, 1, 0), (enemies.FireDamage.Count, enemies.PoisonDamage.Count, enemies.Freeze.Count, enemies.LightningDamage.Count));
        Assert.Equal(3, enemies.FireDamage[enemies.First()].Damage);
    }

    [Fact]
    public void A_given_weapon_lies_before_the_door_and_is_among_the_finds()
    {
        room.Add(new AddWeaponInput { Id = 7 }).Step();
        Assert.Equal(new(5.5f, 16f), Assert.Single(room.State.Loots.Positions).Component.Position);

        // The weapon only counts as found after the enemies are gone and the hero has reached the
        // exit, so both steps come before the check.
        room.Add(new DebugActionInput { Action = DebugAction.DieAll }).Run(100).Add(new DebugActionInput { Action = DebugAction.MovePlayerToExit }).Run(5);
        Assert.Equal([7], room.State.StateData.WeaponIds);
        Assert.Equal(ExitReason.Success, room.Engine.State.ExitState);
    }

    /// <summary>A field that is added to an output and forgotten in its reset would carry one event's value into the next.</summary>
    [Fact]
    public void A_reset_output_is_as_good_as_new()
    {
        var differing = new List<string>();
        foreach (var type in KindsOf<Output>())
        {
            var (used, fresh) = ((Output)Activator.CreateInstance(type)!, Activator.CreateInstance(type));
            // Each field gets a value other than its default, or a forgotten reset would go
            // unnoticed.
            foreach (var field in type.GetFields())
                field.SetValue(used, Filled(field.FieldType));
            used.Reset();

            // Reset keeps the tick, which is why it is left out of the comparison below.
            Assert.NotEqual(0, used.Tick);
            // Two lists are equal only if they are the same object, so a list passes when it is
            // empty. Arrays have a fixed size and go through Equals instead.
            differing.AddRange(type.GetFields()
                .Where(field => field.Name != nameof(Output.Tick))
                .Where(field => field.GetValue(used) is System.Collections.IList { IsFixedSize: false } list
                    ? list.Count > 0
                    : !Equals(field.GetValue(used), field.GetValue(fresh)))
                .Select(field => $"{type.Name} {field.GetValue(used)}"));
        }

        // These two outputs are known to differ from new ones after a reset; any other name here
        // means a forgotten field.
        Assert.Equal(["DeathBombOutput Flower", "SpearsOutput Disactive"], differing.Order());

        static object Filled(Type type)
        {
            if (type.IsEnum)
                return Enum.ToObject(type, 1);
            if (type.IsPrimitive)
                return Convert.ChangeType(1, type);
            if (type.IsArray)
                return Array.CreateInstanceFromArrayType(type, 1);

            // A struct stays boxed in this variable, so SetValue changes the very value that is
            // returned. Its first instance field is filled by recursion.
            var value = Activator.CreateInstance(type)!;
            if (value is System.Collections.IList list)
                list.Add(Activator.CreateInstance(type.GenericTypeArguments[0]));
            else if (type.IsValueType && type.GetFields().First(field => !field.IsStatic) is var first)
                first.SetValue(value, Filled(first.FieldType));
            return value;
        }
    }

    [Fact]
    public void Of_two_drops_of_a_kind_the_later_holds_and_keys_never_drop()
    {
        var configuration = room.Configure();
        configuration.DropProvider = new DropProvider(
            [new() { LootType = LootType.Pet, Count = 1 }, new() { LootType = LootType.Pet, Count = 2 }, new() { LootType = LootType.RareKey }]);
        var copy = configuration.Clone();

        Assert.Equal(2, copy.DropProvider.Get(LootType.Pet)!.Count);
        // The three null cases are a key that was given, a kind that wasn't given, and a number
        // below the first kind.
        Assert.All(new[] { LootType.RareKey, LootType.Heart, (LootType)(-1) }, type => Assert.Null(copy.DropProvider.Get(type)));
        Assert.Null(copy.Providers);
        Assert.NotSame(configuration.LevelDescription, copy.LevelDescription);
    }
}
