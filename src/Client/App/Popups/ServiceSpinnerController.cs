using Game.UI;
using Platform;

namespace Game;

/// <summary>Shows a spinner above everything while a request is sent again.</summary>
public sealed class ServiceSpinnerController : Controller
{
    SceneObject? instance;
    Signal onVisibilityChanged = null!;

    public bool IsVisible => instance.Live() != null;
    public ISignalSubsribe OnVisibilityChanged => onVisibilityChanged;

    public static SceneObject Build()
    {
        var screen = UiTemplate.Screen("ServiceSpinner", CanvasLayers.Service, order: 1);
        screen.AddShade(0.35f);
        screen.AddSpinner(190);
        return screen.Object;
    }

    public void Show()
    {
        Log.Write(LogType.Warning, "######## ServiceSpinnerController.Show  TRY");
        if (IsVisible || Lifetime.IsTerminated) return;

        instance = Scene.Create(Resources.BuiltIn.Load<SceneObject>("Prefabs/ServiceSpinner")!);
        onVisibilityChanged.Fire();
        Log.Write(LogType.Warning, "######## ServiceSpinnerController.Show  SHOW");
    }

    public void CloseCurrentPopup()
    {
        if (!IsVisible) return;

        Log.Write(LogType.Warning, "######## ServiceSpinnerController.OnDestroy");
        Scene.Destroy(instance);
        instance = null;
        onVisibilityChanged.Fire();
    }

    protected override void OnPreinitialize()
    {
        onVisibilityChanged = new(Lifetime);
        Lifetime.AddAction(CloseCurrentPopup);
    }
}
