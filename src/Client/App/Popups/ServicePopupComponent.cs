using Game.UI;
using Platform;

namespace Game;

/// <summary>The popup of <see cref="ServicePopupController"/>. A button without a text is not there; a tap on one closes the popup.</summary>
public sealed class ServicePopupComponent : APropertyBindableBehaviour
{
    Data? data;

    [Bindable] public string Title => data?.Title ?? "";
    [Bindable] public string Text => data?.Text ?? "";
    [Bindable] public string ApplyButtonText => data?.ApplyButtonText ?? "";
    [Bindable] public string CancelButtonText => data?.CancelButtonText ?? "";
    [Bindable] public bool ApplyButtonIsEbable => ApplyButtonText != "";
    [Bindable] public bool CancelButtonIsEbable => CancelButtonText != "";
    [Bindable] public bool FadeBack => data?.FadeBack ?? false;

    public static SceneObject Build()
    {
        var screen = UiTemplate.Screen("ServicePopup", CanvasLayers.Service);
        var view = screen.Object.Add<ServicePopupComponent>();
        screen.AddPart("Blocker").Fill().Object.Add<Blank>();
        var shade = screen.AddShade();
        shade.Object.Add(new ImageEnableBinder { Target = view, MemberName = nameof(FadeBack) });

        var window = screen.AddWindow("").Hang(Alignment.Centre, 0, 0, 900, 560).Rect;
        var title = window.AddText("", Theme.Title).At(60, 22, 780, 80);
        title.Object.Add(new TextBinder { Target = view, MemberName = nameof(Title) });
        var paper = window.AddPicture("panel/paper").At(40, 118, 820, 260).Rect;
        paper.AddText("", Theme.Paper, wraps: true).Fill(50, 20, 50, 20).Object.Add(new TextBinder { Target = view, MemberName = nameof(Text) });

        var row = window.AddRow(30, Alignment.Centre).At(40, 400, 820, 124);
        AddButton(row, view, "red", nameof(CancelButtonText), nameof(CancelButtonIsEbable), view.OnCancelClick);
        AddButton(row, view, "green", nameof(ApplyButtonText), nameof(ApplyButtonIsEbable), view.OnApplyClick);
        return screen.Object;
    }

    public void ShowServicePopup(Data data) => this.data = data;
    public void OnApplyClick() => Choose(data?.OnApplyClick);
    public void OnCancelClick() => Choose(data?.OnCancelClick);

    protected override void OnStart()
    {
        if (data != null) MakeBindReadyAndRebindAll();
        else Log.Write(LogType.Error, "ServicePopupComponent : You trying open ServicePopup without Data!!!", this);
    }

    static void AddButton(UiRect row, ServicePopupComponent view, string colour, string text, string isThere, Action clicked)
    {
        var button = row.AddButton(colour, "").Wants(395, 124);
        button.Clicked.Wire(clicked);
        button.Caption().Object.Add(new TextBinder { Target = view, MemberName = text });
        row.Object.Add(new SceneObjectEnableBinder { Target = view, MemberName = isThere, SceneObject = button.Object });
    }

    void Choose(Action? action)
    {
        action?.Invoke();
        Scene.DestroyNow(Object);
    }

    public sealed record Data(
        string Title, string Text, string ApplyButtonText, Action? OnApplyClick = null, string CancelButtonText = "", Action? OnCancelClick = null, bool FadeBack = false);
}
