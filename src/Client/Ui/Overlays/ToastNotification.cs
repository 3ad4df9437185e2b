using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views.Overlay;

/// <param name="textColor">All zero keeps the colour of the template.</param>
public sealed class NotificationData(string message, Colour textColor = default) : UIData
{
    public string Message => message;
    public Colour TextColor => textColor;
}

/// <summary>A short message that closes itself.</summary>
public sealed class ToastNotification : UIView<NotificationData>, IUIOverlay
{
    public const string Path = "Prefabs/Overlay/ToastNotification";

    const float ShownSeconds = 2.2f;

    public Label? NotificationText { get; init; }

    public static SceneObject Build()
    {
        var root = UiTemplate.View("ToastNotification");

        // Behind the loading screen its time would run out unseen.
        root.Object.Add(new Canvas { SortingLayer = CanvasLayers.Loading, Order = 1 });
        var pill = root.AddPicture("panel/toast").Anchor(Alignment.Top, 0, 0, 912, 130).Rect;
        (pill.Pivot, pill.Anchored) = (new(0.5f), new(0, -400));
        pill.Object.Add(new VerticalGroup { Padding = new Margins(60, 36, 60, 40) });
        pill.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        root.Object.Add(new ToastNotification { WindowType = WindowType.Overlay, NotificationText = pill.AddText("", Theme.Heading, wraps: true) });
        WindowMotion.Add(root.Object, pill);
        return root.Object;
    }

    protected override void OnOpen()
    {
        if (NotificationText != null && Data != null)
        {
            NotificationText.Text = Data.Message;
            if (Data.TextColor != default) NotificationText.Colour = Data.TextColor;
        }

        StartRoutine(CloseLater());
    }

    IEnumerator<Wait> CloseLater()
    {
        yield return Wait.RealSeconds(ShownSeconds);
        CloseSelf();
    }
}
