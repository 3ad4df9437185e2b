namespace Platform.Tests;

/// <summary>One known screen: a canvas of 1080 x 1920 units in a window half as large.</summary>
public abstract class ScreenTrial : Trial
{
    protected readonly UiRect screen;

    protected ScreenTrial()
    {
        screen = UiRect.New("Canvas");
        screen.Object.Add<Canvas>();
    }

    protected static UiRect Box(string name, UiRect parent, float x, float y, float width, float height, bool isHitTarget = true)
    {
        var box = UiRect.New(name, parent).Anchor(Alignment.TopLeft, x, y, width, height);
        box.Object.Add(new Image { IsHitTarget = isHitTarget });
        return box;
    }
}
