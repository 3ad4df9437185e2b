using Game.UI;
using Platform;

namespace Game;

public sealed record NoEnoughSpacePopupData(int MissingMegabytes, Action? OnQuitClick);

/// <summary>Tells how much room the download lacks.</summary>
public sealed class NoEnoughSpacePopupComponent : APropertyBindableBehaviour
{
    public const string Path = "Prefabs/NoSpacePopup";

    NoEnoughSpacePopupData? data;

    public string Text => string.Format(ScriptLocalization.NoSpace_Text, data?.MissingMegabytes);

    public void Show(NoEnoughSpacePopupData data) => this.data = data;

    public void OnClickQuit()
    {
        data?.OnQuitClick?.Invoke();
        Scene.Destroy(Object);
    }

    protected override void Build(UiRect root)
    {
        root.AsScreen(CanvasLayers.Service);
        var popup = root.AddPopup(() => ScriptLocalization.NoSpace_Title, emblem: "emblem/notice");
        popup.Cross.Object.Active = false;
        popup.Body.AddPaper(() => Text);
        popup.Body.AddButtonRow().AddButton(EButtonColor.Red, () => ScriptLocalization.exit, OnClickQuit);
    }

    protected override void OnStart() => MakeBindReadyAndRebindAll();
}
