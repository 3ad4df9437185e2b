namespace Game.Core;

/// <summary>Offered to authors: a lifetime that ends with a value, which every action receives.</summary>
public sealed class Lifetime<T>
{
    public static readonly Lifetime<T> Eternal = new();

    readonly List<Action<T>> actions = [];
    bool terminated;
    Lifetime? plain;

    internal Lifetime() { }

    /// <summary>A plain lifetime that ends together with this one.</summary>
    public Lifetime LifeTime
    {
        get
        {
            if (plain != null)
                return plain;

            var definition = Lifetime.Define(Lifetime.Eternal);
            AddAction(_ => definition.Terminate());
            return plain = definition.Lifetime;
        }
    }

    public static Definition Define(Lifetime<T> lifetime, string? id = null) => Definition.Define(lifetime, id);
    public static Definition Intersection(params ReadOnlySpan<Lifetime<T>> lifetimes) => Definition.Intersection(lifetimes);

    public void AddAction(Action<T> action)
    {
        if (actions.Contains(action))
            throw new ArgumentException(null, nameof(action));
        actions.Add(action);
    }

    public void AddBracket(Action? onOpen, Action<T> onTerminate)
    {
        if (terminated)
            return;

        AddAction(onTerminate);
        onOpen?.Invoke();
    }

    internal void Terminate(T value)
    {
        terminated = true;
        var snapshot = actions.ToArray();
        for (var i = snapshot.Length - 1; i >= 0; i--)
            snapshot[i](value);
        actions.Clear();
    }

    public sealed class Definition(string? id)
    {
        public string? Id { get; set; } = id;
        public bool IsTerminated { get; set; }
        public Lifetime<T> Lifetime { get; set; } = new();

        public void Terminate(T value)
        {
            if (IsTerminated)
                return;

            IsTerminated = true;
            Lifetime.Terminate(value);
        }

        public static Definition Define(Lifetime<T> lifetime, string? id)
        {
            var definition = new Definition(id);
            lifetime.AddAction(definition.Terminate);
            return definition;
        }

        public static Definition Intersection(params ReadOnlySpan<Lifetime<T>> lifetimes)
        {
            var definition = Define(Eternal, null);
            foreach (var lifetime in lifetimes)
                lifetime.AddAction(definition.Terminate);
            return definition;
        }
    }
}
