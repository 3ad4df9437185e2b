using System.Reflection;
using Game;
using Game.Core;
using Game.Core.Injection;
using Game.UI;
using Platform;

namespace Client.Tests.Ui;

/// <summary>One look over all views and controllers for what would otherwise fail only when a player gets there.</summary>
public class SilentFaultTests : ClientTest
{
    const BindingFlags OwnMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public SilentFaultTests() => Start();

    /// <summary>Building one looks up every member that a binder names, with its type, and every sprite.</summary>
    [Fact]
    public void Every_template_can_be_built()
    {
        Assert.All(GameClient.TemplatePaths, path => Assert.NotNull(Resources.BuiltIn.Load<SceneObject>(path)));
        Assert.All(Views.Entries(), view => view.Check());
        Assert.Distinct(Views.Entries().Select(view => view.Path));
    }

    [Fact]
    public void No_controller_is_left_with_an_empty_member()
    {
        // A list makes new objects whenever it is read; the living ones are those that the injector has.
        var injector = Ui.Resolve<IInjector>()!;
        IControllersCollection[] scopes = [Program, Program.UserContext!, Ui.Resolve<UIContext.Internal.Bindings>()!];
        AssertNone(
            from binding in scopes.SelectMany(ControllersInitializer.CollectBindings)
            let service = injector.Resolve(binding.Implementation.GetType())!
            from field in InjectedFields(service.GetType())
            where field.GetValue(service) == null
            select field);
    }

    [Fact]
    public void All_that_a_view_or_a_part_of_one_asks_for_is_bound()
    {
        var injector = Ui.Resolve<IInjector>()!;
        AssertNone(
            from type in typeof(UIConfig).Assembly.GetTypes()
            where type.IsSubclassOf(typeof(APropertyBindableBehaviour)) && type.Namespace?.StartsWith("Game.Worlds") != true
            from field in InjectedFields(type)
            where !field.FieldType.IsGenericParameter && injector.GetResolver(LazyType.Asked(field.FieldType), includeInParents: true) == null
            select field);
    }

    /// <summary>A member that is declared as nullable may stay empty.</summary>
    static IEnumerable<FieldInfo> InjectedFields(Type? type) => type == null ? [] : type.GetFields(OwnMembers)
        .Where(field => field.IsDefined(typeof(InjectAttribute)) && new NullabilityInfoContext().Create(field).ReadState != NullabilityState.Nullable)
        .Concat(InjectedFields(type.BaseType));

    static void AssertNone(IEnumerable<FieldInfo> unfilled)
    {
        var lines = unfilled.Select(field => $"Nothing fills {field.DeclaringType!.Name}.{field.Name} ({field.FieldType.Name}).").Distinct().ToList();
        Assert.True(lines.Count == 0, string.Join('\n', lines));
    }
}
