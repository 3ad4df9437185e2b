using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Base.Components;

/// <summary>The camera, the canvas and the layers of the interface, from back to front, with a pane on top that can stop all touches.</summary>
public sealed class UIRoots : Component
{
    public Camera UICamera { get; private init; } = null!;
    public Canvas Canvas { get; private init; } = null!;
    public CanvasGroup CanvasGroup { get; private init; } = null!;

    public Transform Menu { get; private init; } = null!;
    public Transform MenuWindows { get; private init; } = null!;
    public Transform HUDs { get; private init; } = null!;
    public Transform Windows { get; private init; } = null!;
    public Transform Popups { get; private init; } = null!;
    public Transform TopWindows { get; private init; } = null!;
    public Transform Overlay { get; private init; } = null!;

    /// <summary>Takes every touch while its hits are switched on.</summary>
    public Blank RaycastBlocker { get; private init; } = null!;

    /// <summary>Switches touches on and off.</summary>
    public TemporaryUserInputController EventSystem { get; private set; } = null!;

    public static UIRoots Create(Transform parent)
    {
        var camera = new SceneObject("UICamera");
        camera.Transform.SetParent(parent, keepWorld: false);
        var screen = UiRect.New("Interface", parent);
        var canvas = screen.Object.Add(new Canvas { Camera = camera.Add(new Camera()), SortingLayer = CanvasLayers.Interface });
        var safeArea = UiRect.New("SafeArea", screen).Fill();
        screen.Object.Add(new CanvasHelper { SafeAreaTransform = safeArea });
        screen.Object.Add<MainCanvasHelperManager>();

        var roots = new UIRoots
        {
            UICamera = canvas.Camera!,
            Canvas = canvas,
            CanvasGroup = screen.Object.Add<CanvasGroup>(),
            Menu = Layer(nameof(Menu)),
            MenuWindows = Layer(nameof(MenuWindows)),
            HUDs = Layer(nameof(HUDs)),
            Windows = Layer(nameof(Windows)),
            Popups = Layer(nameof(Popups)),
            TopWindows = Layer(nameof(TopWindows)),
            Overlay = Layer(nameof(Overlay)),
            RaycastBlocker = Layer("RaycastBlocker").Object.Add(new Blank { IsHitTarget = false }),
        };
        return screen.Object.Add(roots);

        UiRect Layer(string name) => UiRect.New(name, safeArea).Fill();
    }

    /// <summary>The root of a single layer; none for several.</summary>
    public Transform? GetRoot(UICloseParams layer) => layer switch
    {
        UICloseParams.Menu => Menu,
        UICloseParams.MenuWindows => MenuWindows,
        UICloseParams.Windows => Windows,
        UICloseParams.Popups => Popups,
        UICloseParams.HUDs => HUDs,
        UICloseParams.TopWindows => TopWindows,
        UICloseParams.Overlay => Overlay,
        _ => null,
    };

    protected override void OnWake() => EventSystem = new(RaycastBlocker);

    public sealed class TemporaryUserInputController(Blank blocker)
    {
        public bool enabled
        {
            get => !blocker.IsHitTarget;
            set => blocker.IsHitTarget = !value;
        }
    }
}
