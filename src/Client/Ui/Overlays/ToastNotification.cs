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
    const float ShownSeconds = 2.2f;

    public Label NotificationText { get; private set; } = null!;

    protected override void Build(UiRect root)
    {
        WindowType = WindowType.Overlay;

        // Behind the loading screen its time would run out unseen.
        root.Object.Add(new Canvas { SortingLayer = CanvasLayers.Loading, Order = 1 });
        var pill = root.AddPicture("panel/toast").AlongTop(335, 130, margin: 84).Rect;
        pill.Object.Add(new VerticalGroup { Padding = new Margins(60, 36, 60, 40) });
        pill.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        NotificationText = pill.AddText(() => Data?.Message, Theme.Heading, wraps: true);
        WindowMotion.Add(root.Object, pill);
    }

    protected override void OnOpen()
    {
        if (Data != null && Data.TextColor != default)
            NotificationText.Colour = Data.TextColor;
        StartRoutine(CloseLater());
    }

    IEnumerator<Wait> CloseLater()
    {
        yield return Wait.RealSeconds(ShownSeconds);
        CloseSelf();
    }
}
