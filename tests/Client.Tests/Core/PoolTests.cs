using Game.Core;
using Platform;
using Utils;

namespace Client.Tests.Core;

public class PoolTests : Trial
{
    sealed class Effect : MonoPoolItem
    {
        public string Seen = "";

        public override void Reset()
        {
            base.Reset();
            Seen += Object.Active ? "reset active " : "reset ";
        }
    }

    readonly SceneObject parent;
    int made;

    public PoolTests() => parent = new SceneObject("Pool") { Active = false };

    MonoDisposablePool<Effect> Pool(int count = 0) => new(() => new SceneObject($"effect {++made}").Add<Effect>(), parent, count);

    [Fact]
    public void Lent_components_are_prepared_first_and_come_back_below_the_pool()
    {
        var pool = Pool(3);
        Assert.Equal((3, 3), (made, parent.Transform.Children.Count));

        var effect = pool.Pop(item => item.Seen += item.Object.ActiveInScene ? "awake " : "prepared ");
        Assert.True(effect.Object.Active);
        Assert.StartsWith("prepared reset", effect.Seen);
        effect.Dispose();
        Assert.False(effect.Object.Active);
        Assert.Same(parent.Transform, effect.Transform.Parent);
        Assert.StartsWith("redispose of", Assert.Throws<InvalidOperationException>(effect.Dispose).Message);
        Assert.Same(effect, pool.Pop());

        pool.Pop();
        pool.Recall();
        Assert.Equal(3, parent.Transform.Children.Count);
        Assert.Equal(3, made);
    }

    [Fact]
    public void Delayed_disposal_counts_from_the_last_request()
    {
        var effect = Pool().Pop();
        effect.Transform.SetParent(null, keepWorld: false);
        effect.Dispose(1.5f);
        Pass(1);
        effect.Dispose(1.5f);
        Pass(1);
        Assert.False(effect.CheckDisposed());
        Pass(0.6);
        Assert.True(effect.CheckDisposed());
    }

    [Fact]
    public void After_the_pool_was_cleared_its_items_destroy_themselves()
    {
        var pool = Pool();
        var effect = pool.Pop();
        pool.Clear();
        effect.Dispose();
        Assert.Null(effect.Live());
        Assert.False(pool.HasFreeItems);
    }

    [Fact]
    public void What_was_destroyed_with_its_surroundings_is_not_lent_again()
    {
        var pool = Pool();
        var (enemy, effect) = (new SceneObject("enemy"), pool.Pop());
        effect.Transform.SetParent(enemy.Transform, keepWorld: false);
        Scene.Destroy(enemy);
        Frames(1);
        pool.Recall();
        Assert.NotNull(pool.Pop().Live());
        Assert.Empty(parent.Transform.Children);
    }

    sealed class Plain : PoolItem;

    [Fact]
    public void Plain_items_come_back_once()
    {
        var pool = new InstanceTrackingDisposableItemPool<Plain>(() => new Plain());
        var item = pool.Pop();
        item.Dispose();
        item.Dispose();
        Assert.Throws<ArgumentException>(() => pool.Push(item));
        Assert.Same(item, pool.Pop());
        Assert.NotSame(item, pool.Pop());
    }

    [Fact]
    public void Copies_of_one_template_must_be_released_by_whoever_borrowed_them()
    {
        var template = Templates.Local("spark", () =>
        {
            var made = new SceneObject("spark");
            made.Add<Effect>();
            return made;
        }).Get<Effect>()!;
        var pool = new PrefabPoolFactory<Effect>(template);
        var spark = pool.Instantiate();
        pool.Release(spark);
        Assert.StartsWith("pool contains this gameObject: ", Assert.Throws<ArgumentException>(() => pool.Release(spark)).Message);
        Assert.Same(spark, pool.Instantiate());
        Assert.EndsWith(", value in pool: False", Assert.Throws<ArgumentException>(() => pool.Release(parent)).Message);

        var byObject = new PrefabPoolFactory(template.Object);
        var second = byObject.Instantiate<Effect>(parent.Transform);
        Assert.Same(parent.Transform, second.Transform.Parent);
        byObject.Release(second);
        Assert.Same(second, byObject.Instantiate<Effect>());
    }
}
