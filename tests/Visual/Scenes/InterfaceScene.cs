/*
 * Makes the canvas for scenes that consist of interface only: the Build without parameters is
 * sealed, creates it and passes it to the Build that subclasses must write, where they add their
 * parts.
 */
using Platform;

namespace Visual.Scenes;

/// <summary>A scene that fills one canvas.</summary>
abstract class InterfaceScene : VisualScene
{
    public sealed override void Build()
    {
        var canvas = UiRect.New("Canvas");
        canvas.Object.Add<Canvas>();
        Build(canvas);
    }

    protected abstract void Build(UiRect screen);

    /// <summary>A plain ground, and a title.</summary>
    protected static void AddGround(UiRect screen, string title)
    {
        screen.AddPart("Ground").Fill().Object.Add(new PaintedImage { Paint = backdrop => backdrop.Fill("#3A4BB4", "#2B3080", "#20235A") });
        screen.AddText(title, Theme.Title).Place(40, 24, 1000, 84);
    }
}
