using Game.UI;
using Platform;

namespace Game;

/// <summary>Shows a spinner above everything while a request is sent again.</summary>
public sealed class ServiceSpinnerController : Controller
{
    public const string Path = "Prefabs/ServiceSpinner";

    SceneObject? instance;
    Signal onVisibilityChanged = null!;

    public bool IsVisible => instance.Live() != null;
    public ISignalSubsribe OnVisibilityChanged => onVisibilityChanged;

    public static SceneObject Build()
    {
        var screen = UiTemplate.Screen("ServiceSpinner", CanvasLayers.Service);
        screen.AddWaiting();
        return screen.Object;
    }

    public void Show()
    {
        Log.Write(LogType.Warning, "######## ServiceSpinnerController.Show  TRY");
        if (IsVisible || Lifetime.IsTerminated)
            return;

        instance = Scene.Create(Resources.BuiltIn.Load<SceneObject>(Path)!);
        onVisibilityChanged.Fire();
        Log.Write(LogType.Warning, "######## ServiceSpinnerController.Show  SHOW");
    }

    public void CloseCurrentPopup()
    {
        if (!IsVisible)
            return;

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
