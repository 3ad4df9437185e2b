using Platform;

namespace Game;

/// <summary>On a button: every tap uploads the log.</summary>
public class SendLogsComponent : Component
{
    public virtual void Send() => Game.Context.Resolve<LoggerController>()!.SendToDropBox();
}

/// <summary>On a hidden button of a developer's build: every fifth tap uploads the log.</summary>
public sealed class DebugButtonComponent : SendLogsComponent
{
    const int RequiredClicks = 5;

    int clicks;

    public override void Send()
    {
        if (++clicks % RequiredClicks == 0)
            base.Send();
    }

    protected override void OnWake() => Object.Active = Device.DebugBuild;
}
