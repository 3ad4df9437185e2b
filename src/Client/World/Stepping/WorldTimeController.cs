using Game.Descriptions;

namespace Game.Worlds;

/// <summary>
/// Timers that count the engine's ticks, and so stand still with the battle. When the hero has fallen the engine runs no ticks, but the timers go on:
/// her death is played by one.
/// </summary>
public sealed class WorldTimeController : Controller
{
    [Inject] readonly WorldEngineController engineController = null!;
    [Inject] readonly GDDescriptions descriptions = null!;

    readonly List<Handler> handlers = [];
    int lastId;

    public enum HandlerType { Execute = 0, Repeat = 1 }

    /// <summary>Runs the action once, after that many ticks; after the next one at the earliest.</summary>
    public int Execute(Action action, int ticks) => Add(action, ticks, HandlerType.Execute);

    public int Execute(Action action, float seconds) => Execute(action, ToTicks(seconds));

    /// <summary>Runs the action when the engine has come to a tick, however long it has stood for a fallen hero.</summary>
    public void ExecuteAt(int engineTick, Action action)
    {
        var left = engineTick - engineController.EngineTick;
        if (left > 0)
            Execute(() => ExecuteAt(engineTick, action), left);
        else
            action();
    }

    /// <summary>Runs the action after each of the next ticks; at least once.</summary>
    public int Repeat(Action action, int ticks) => Add(action, ticks, HandlerType.Repeat);

    public int Repeat(Action action, float seconds) => Repeat(action, ToTicks(seconds));

    /// <returns>The id by which it can be stopped.</returns>
    public int Add(Action action, int ticks, HandlerType type)
    {
        handlers.Add(new(++lastId, action, ticks, type));
        return lastId;
    }

    /// <summary>Stops a timer at once, even for the rest of this tick.</summary>
    public void Stop(int id)
    {
        for (var i = 0; i < handlers.Count; i++)
            if (handlers[i].Id == id)
                handlers[i] = default;
    }

    /// <summary>Halves go to the even neighbour.</summary>
    public int ToTicks(float seconds) => (int)MathF.Round(descriptions.Constants.TicksPerSecond * seconds);

    protected override void OnInitialize() => engineController.OnAfterTick.Subscribe(Lifetime, Step);

    // Actions may add and stop handlers: new ones stand beyond the count, and ended ones leave a gap until the step is over.
    void Step()
    {
        for (int i = 0, count = handlers.Count; i < count && !Lifetime.IsTerminated; i++)
        {
            var handler = handlers[i];
            var isLast = handler.Ticks <= 1;
            handlers[i] = isLast ? default : handler with { Ticks = handler.Ticks - 1 };
            if (isLast || handler.Type == HandlerType.Repeat)
                handler.Action?.Invoke();
        }

        handlers.RemoveAll(static handler => handler.Action == null);
    }

    readonly record struct Handler(int Id, Action? Action, int Ticks, HandlerType Type);
}
