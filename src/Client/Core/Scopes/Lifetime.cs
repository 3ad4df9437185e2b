using System.Runtime.ExceptionServices;

namespace Game.Core;

/// <summary>
/// A scope that ends exactly once. Everything that outlives a call (a subscription, a routine, a view) registers on a lifetime
/// how it is undone; at the end these actions run, the last registered first. Only the <see cref="Definition"/> that
/// created a lifetime can end it. Two actions that call the same function on the same object are the same action.
/// </summary>
public sealed class Lifetime
{
    /// <summary>The root of all lifetimes; it never ends.</summary>
    public static readonly Lifetime Eternal = new();

    static int instances;

    // None once the lifetime has ended.
    List<Action?>? actions = ListPool.Pop<Action?>();

    internal Lifetime() => Id = ++instances;

    /// <summary>Unique in the process and growing; the eternal lifetime has 1.</summary>
    public int Id { get; }

    /// <summary>True from the moment at which the lifetime begins to end.</summary>
    public bool IsTerminated { get; private set; }

    /// <summary>A lifetime that ends with <paramref name="lifetime"/> at the latest.</summary>
    public static Definition Define(Lifetime lifetime, string? id = null) => Definition.Define(lifetime, id);

    /// <summary>A lifetime that ends as soon as one of the given ones ends.</summary>
    public static Definition Intersection(params ReadOnlySpan<Lifetime> lifetimes) => Definition.Intersection(lifetimes);

    public Definition DefineNested(string? name = null) => Define(this, name);

    /// <summary>Runs <paramref name="action"/> when the lifetime ends. On one that ends or has ended the call is ignored.</summary>
    public void AddAction(Action? action)
    {
        if (IsTerminated || actions == null)
            return;
        if (actions.Contains(action))
            throw new ArgumentException("Action already exist");

        actions.Add(action);
    }

    /// <summary>Runs the first action now and the second at the end; on a lifetime that ends or has ended, neither.</summary>
    public void AddBracket(Action? onOpen, Action? onTerminate)
    {
        if (IsTerminated)
            return;

        AddAction(onTerminate);
        onOpen?.Invoke();
    }

    /// <summary>Ends <paramref name="definition"/> with this lifetime, at this position among its actions.</summary>
    public void AddDefinition(Definition definition)
    {
        if (definition.IsTerminated)
            return;
        if (IsTerminated || actions == null)
        {
            definition.Terminate();
            return;
        }

        Action end = definition.Terminate;
        if (actions.Contains(end))
            return;

        actions.Add(end);
        definition.Lifetime.AddAction(() => actions?.Remove(end));
    }

    internal void Terminate()
    {
        if (actions == null)
            return;

        IsTerminated = true;

        // Nested lifetimes that end on the way take themselves out of the list.
        var snapshot = ListPool.Pop(actions);
        Exception? failure = null;
        for (var i = snapshot.Count - 1; i >= 0; i--)
            try
            {
                snapshot[i]?.Invoke();
            }
            catch (Exception e)
            {
                // The other actions must run all the same: else half of a scope would live on beside the next one.
                failure ??= e;
            }

        ListPool.Push(snapshot);
        ListPool.Push(actions);
        actions = null;
        if (failure != null)
            ExceptionDispatchInfo.Throw(failure);
    }

    /// <summary>The owner's handle of a lifetime: only it can end the lifetime.</summary>
    public sealed class Definition(string? id)
    {
        /// <summary>A name of any kind, for debugging; no code reads it.</summary>
        public string? Id { get; set; } = id;

        public bool IsTerminated { get; set; }
        public Lifetime Lifetime { get; set; } = new();

        /// <summary><see cref="Core.Lifetime.Id"/> of the lifetime that this one was defined in, or -1.</summary>
        public int ParentId { get; set; } = -1;

        /// <summary>Ends the lifetime; a second call does nothing. All actions run, even when one fails; the first failure then reaches the caller.</summary>
        public void Terminate()
        {
            if (IsTerminated)
                return;

            IsTerminated = true;
            Lifetime.Terminate();
        }

        public static Definition Define(Lifetime lifetime, string? id)
        {
            if (lifetime == null)
                throw new ArgumentNullException("lifetime can't be null");
            if (lifetime.IsTerminated)
                throw new InvalidOperationException("Lifetime was terminated");

            var definition = new Definition(id) { ParentId = lifetime.Id };
            lifetime.AddDefinition(definition);
            return definition;
        }

        public static Definition Intersection(params ReadOnlySpan<Lifetime> lifetimes)
        {
            var definition = Define(Eternal, null);
            foreach (var lifetime in lifetimes)
                lifetime.AddDefinition(definition);
            return definition;
        }
    }
}
