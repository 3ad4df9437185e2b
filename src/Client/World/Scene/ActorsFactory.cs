using Kalvo.Engine.Utils;

namespace Game.Worlds;

/// <summary>Pools of the actors that come and go many times a second. They keep their services from one use to the next.</summary>
public sealed class ActorsFactory(IInject injector)
{
    public PoolFactory<TextActor> TextActor { get; } = new(() => Create<TextActor>(injector));
    public PoolFactory<BulletActor> BulletActor { get; } = new(() => Create<BulletActor>(injector));
    public PoolFactory<LineAttackActor> LineAttackActor { get; } = new(() => Create<LineAttackActor>(injector));
    public PoolFactory<LineActor> LineActor { get; } = new(() => Create<LineActor>(injector));

    public void Return(TextActor text) => TextActor.Return(text);

    /// <summary>Actors of other kinds are not used again.</summary>
    public void Return(Actor actor)
    {
        if (actor is BulletActor bullet)
            BulletActor.Return(bullet);
        else if (actor is LineAttackActor attack)
            LineAttackActor.Return(attack);
        else if (actor is LineActor line)
            LineActor.Return(line);
    }

    static T Create<T>(IInject injector) where T : new()
    {
        var actor = new T();
        injector.Inject(actor);
        return actor;
    }
}
