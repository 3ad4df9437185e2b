using Game.UI;
using Platform;

namespace Game;

/// <summary>The black screen that hides a restart.</summary>
public sealed class BlackScreenComponent : Curtain<BlackScreenComponent>
{
    public const string Path = "BlackScreen";

    public static void Show(float time) => Show(Path, time);

    public static SceneObject Build()
    {
        var screen = UiTemplate.Screen(Path, CanvasLayers.Curtain);
        screen.AddPart("Black").Fill().Object.Add(new Image { Colour = Colour.Black });
        return screen.Object.Add<BlackScreenComponent>().Object;
    }
}
