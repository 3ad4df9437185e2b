/*
 * Follows pooled copies of a template through three battles, each with its own lifetime and world.
 * When a battle's tracked lifetime ends, its copies go to the pool, or are destroyed if
 * QueueDestroy was called and not taken back. The battles share one factory, so each depends on
 * what the one before left in the pool.
 */
using System.Numerics;
using Game.Core;
using Game.Utils.InstanceManagement;
using Platform;

namespace Client.Tests.Core;

public class TemplateInstanceTests : ClientTest
{
    sealed class Spark : MonoPoolItem;

    [Fact]
    public void Copies_stay_from_battle_to_battle_and_go_on_the_way_to_the_menu()
    {
        Start();
        var copies = Program.UserContext!.Resolve<IPrefabInstanceFactory>()!;
        var template = Templates.Local("spark", () => new SceneObject("spark").Add<Spark>().Object).Get<Spark>()!;

        var (battle, world) = Battle();
        var spark = copies.Instantiate(template, world, new Vector3(1, 2, 3));
        Assert.Equal((new Vector3(1, 2, 3), true), (spark.Transform.Position, spark.Object.Active));
        copies.QueueDestroy();
        copies.TrackLifeTime(Program.Lifetime.DefineNested().Lifetime); // a new world takes QueueDestroy back
        battle.Terminate();
        Assert.Equal(("Pool", false), (spark.Transform.Parent!.Object.Name, spark.Object.Active));

        (battle, world) = Battle();
        Assert.Same(spark, copies.Instantiate(template, world));
        // The pooled copy is in use again, so a second one has to be made.
        Assert.NotSame(spark, copies.Instantiate(template, world));
        copies.QueueDestroy();
        battle.Terminate();
        Frames(1);
        Assert.Null(spark.Live());

        (battle, world) = Battle();
        spark = copies.Instantiate(template, world);
        battle.Terminate();
        // The request to destroy held for one battle only: this copy goes back to the pool.
        Assert.Equal("Pool", spark.Transform.Parent!.Object.Name);

        (Lifetime.Definition, Transform) Battle()
        {
            var battle = Program.Lifetime.DefineNested();
            copies.TrackLifeTime(battle.Lifetime);
            return (battle, new SceneObject("world").Transform);
        }
    }
}
