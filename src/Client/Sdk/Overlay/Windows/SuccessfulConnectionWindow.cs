using Platform;

namespace PellucorSDK;

public interface ISuccessfulConnectionWindow : IWindow
{
    UiEvent AcceptButtonClickEvent { get; }
}

public sealed class SuccessfulConnectionWindow : Window, ISuccessfulConnectionWindow
{
    public UiEvent AcceptButtonClickEvent { get; } = new();

    public void Accept() => AcceptButtonClickEvent.Raise();

    protected internal override void Build(UiRect root)
    {
        var page = root.AddPage("done");
        page.AddTerm("SuccessfulConnection.Title", OverlayLook.Title);
        page.AddTerm("SuccessfulConnection.Text", OverlayLook.Body);
        page.AddPart("Gap").PreferredSize(height: OverlayLook.Gap);
        page.AddAction(ButtonWeight.Main, "SuccessfulConnection.Accept").Clicked.Wire(Accept);
    }
}

public sealed class SuccessfulConnectionWindowState : BaseWindowState
{
    public override void OnEnterState(OverlayController overlay)
    {
        base.OnEnterState(overlay);
        OpenWindow<ISuccessfulConnectionWindow>(ViewNames.SUCCESSFUL_CONNECTION, window =>
            Listen(window.AcceptButtonClickEvent, () => overlay.Transition(new MainWindowState())));
    }
}
