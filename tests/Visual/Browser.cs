using Platform;

namespace Visual;

/// <summary>Steps through the scenes by the arrow keys. Content that is saved meanwhile shows at once.</summary>
sealed class Browser(List<VisualScene> scenes) : Component, IUpdate
{
    const int FramesBetweenLooks = 30;

    readonly ContentWatch watch = new();
    int shown;

    /// <summary>Returns when the window is closed.</summary>
    public static void Show(List<VisualScene> scenes)
    {
        new SceneObject("Browser").Add(new Browser(scenes)).Object.Survive();
        Scene.Load(scenes[0].Name);
        FrameLoop.Run();
    }

    public void Update()
    {
        if (Clock.Frame % FramesBetweenLooks == 0 && watch.ReadChanges())
            Step(0);
        if (Interface.IsTyping)
            return;
        if (Keys.WentDown(Key.Space))
            Screen.Save($"{scenes[shown].Name}.png");
        if (Keys.WentDown(Key.Right))
            Step(1);
        if (Keys.WentDown(Key.Left))
            Step(-1);
    }

    void Step(int by)
    {
        shown = (shown + by + scenes.Count) % scenes.Count;
        Scene.Load(scenes[shown].Name);
    }
}
