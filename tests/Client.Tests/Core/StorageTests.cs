/*
 * Checks how values reach the preferences through a tree of named nodes: paths, defaults,
 * observable values and models kept as JSON. Tree builds a new tree over the same
 * Preferences.Plain, so a value read through a second tree must have come from the store and not
 * from a remembered node. Raw reads of Preferences.Plain check the keys themselves.
 */
using Game.Core;
using Platform;

namespace Client.Tests.Core;

public class StorageTests : Trial
{
    static Persistence Tree() => new(new PreferencesPersistanceProvider(Preferences.Plain));

    [Fact]
    public void Values_lie_under_the_path_of_their_owners()
    {
        var model = Tree()["UserModel"];
        model["Gold"].IntValue = 7;
        model["Music"].BoolValue = true;
        model["Stamp"].LongValue = -4294967295;

        Assert.Equal(7, Preferences.Plain.GetInt("/UserModel/Gold"));
        Assert.Equal(1, Preferences.Plain.GetInt("/UserModel/Music"));
        Assert.Equal((-1, 1), (Preferences.Plain.GetInt("/UserModel/Stamp@32", 0), Preferences.Plain.GetInt("/UserModel/Stamp@0", 0)));
        Assert.False(Preferences.Plain.Has("/UserModel/Stamp"));
        Assert.Equal(-4294967295, Tree()["UserModel"]["Stamp"].LongValue);
        Assert.Same(model["Gold"], model["Gold"]);
    }

    [Fact]
    public void A_default_is_read_but_never_stored()
    {
        var node = Tree()["Owner"]["Count"];
        // The default stays out of the store, and a stored value wins over it, as the 6 below does
        // over 5.
        node.SetDefaultValue(5);
        Assert.Equal(5, node.IntValue);
        Assert.False(Preferences.Plain.Has("/Owner/Count"));

        node.IntValue = 6;
        var again = Tree()["Owner"]["Count"];
        again.SetDefaultValue(5);
        Assert.Equal(6, again.IntValue);
        Assert.Equal("type not supported: null", Assert.Throws<ArgumentException>(() => node.SetDefaultValue(null)).Message);
        Assert.Equal("type not supported: System.Double", Assert.Throws<ArgumentException>(() => node.SetValue(1.5)).Message);
    }

    [Fact]
    public void An_observable_value_begins_with_what_is_stored_and_writes_only_changes()
    {
        var scope = Lifetime.Eternal.DefineNested();
        var energy = new PersistenceValueSubscriber<int>(scope.Lifetime, Tree()["UserModel"]["Energy"], 5);
        Assert.Equal(5, energy.Current);
        Assert.False(Preferences.Plain.Has("/UserModel/Energy"));

        energy.Current = 7;
        Assert.Equal(7, new PersistenceValueSubscriber<int>(scope.Lifetime, Tree()["UserModel"]["Energy"], 5).Current);

        scope.Terminate();
        // The value can still be set after its lifetime, but it no longer reaches the store, which
        // keeps 7.
        energy.Current = 8;
        Assert.Equal(7, Preferences.Plain.GetInt("/UserModel/Energy"));
    }

    sealed record Options(int Level, string Name);

    sealed class OptionsModel : JsonPersistence<Options>
    {
        public override string PersistenceName => "Options";
    }

    sealed class NumbersModel : ArrayPersistantModel<int>
    {
        public override string PersistanceName => "Numbers";
    }

    sealed class List(Lifetime lifetime, params object[] all) : IControllersCollection
    {
        public Lifetime Lifetime => lifetime;
        public IEnumerable<Binding> Bindings() => [new Binding(lifetime), .. all.Select(item => new Binding(item))];
    }

    [Fact]
    public void Records_survive_a_restart_as_json()
    {
        var (options, numbers) = Start();
        Assert.Null(options.Value);
        Assert.Empty(numbers.Values);
        var changes = 0;
        numbers.OnChange.Subscribe(numbers.Lifetime, () => changes++);
        options.Value = new Options(3, "three");
        numbers.Values = [1, 2];
        Assert.Equal(1, changes);

        StartLoop();
        (options, numbers) = Start();
        // Records compare by content, so the newly read object equals this one.
        Assert.Equal(new Options(3, "three"), options.Value);
        Assert.Equal([1, 2], numbers.Values);
        options.Reset();
        numbers.Clear();
        // Emptying a model writes an empty form under its key instead of removing the key.
        Assert.Equal(("null", "[]"), (Preferences.Plain.GetText("/Options"), Preferences.Plain.GetText("/Numbers")));

        static (OptionsModel, NumbersModel) Start()
        {
            var (options, numbers) = (new OptionsModel(), new NumbersModel());
            // The persistence controller stands between the two models, so the start must work for
            // a model listed before it and for one listed after it.
            ControllersInitializer.Initialize(
                new List(Lifetime.Eternal.DefineNested().Lifetime, options, new PersistenceController(), numbers), new Injector());
            return (options, numbers);
        }
    }
}
