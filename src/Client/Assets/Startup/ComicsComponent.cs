using Game.UI;
using Platform;

namespace Game;

/// <summary>Lies over the first comic: shows how far the download is, and when that is done, the button that skips the rest.</summary>
public sealed class ComicsComponent : APropertyBindableBehaviour
{
    public const string Path = "ComicsPreloader";

    [Inject] readonly AssetsBundleCachingController caching = null!;
    [Inject] readonly IPreloader preloader = null!;

    Label statusText = null!;
    Action? onClose;

    public float LoadProgress { get; private set => Change(ref field, value); }
    public string LoadingText { get; private set => Change(ref field, value); } = "";
    public bool ShowCloseButton { get; private set => Change(ref field, value); }

    public void Init(Lifetime lifetime, Action close)
    {
        onClose = close;
        caching.ExecuteOnReady(lifetime, () => ShowCloseButton = true);
        caching.OnProgressChanged.Subscribe(lifetime, UpdatePreloader);
        UpdatePreloader();
        MakeBindReadyAndRebindAll();
    }

    public void UpdatePreloader()
    {
        LoadingText = preloader.TextStatus;
        LoadProgress = preloader.Progress;

        // Numbers that change would make a centred line tremble.
        statusText.Alignment = preloader.BundlesInProcess ? Alignment.Left : Alignment.Centre;
    }

    public void OnCloseClick() => onClose?.Invoke();

    protected override void Build(UiRect root)
    {
        var stage = root.AsScreen(CanvasLayers.Loading, order: 2).AddStage("Stage");
        Logo.Add(stage, 540, 186, 500);
        var download = stage.AddPart("Download").Fill().ShowIf(() => !ShowCloseButton);
        download.AddBar("gold").Place(120, 1722, 840, 56).Bind(() => LoadProgress);
        statusText = download.AddText(() => LoadingText, Theme.Heading).Place(120, 1796, 840, 70);
        stage.AddButton(EButtonColor.Blue, () => ScriptLocalization.Comics_Skip, OnCloseClick).Place(330, 1730, 420, 124).ShowIf(() => ShowCloseButton);
    }
}
