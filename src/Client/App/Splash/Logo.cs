using Game.UI;
using Platform;

namespace Game;

/// <summary>The game's name, with an arrow in the target that is its O.</summary>
sealed record Logo(UiRect Name, UiRect Arrow)
{
    // In the units of the name's sprite.
    const float NameWidth = 1000, TargetX = 226, TargetY = 144, ArrowSize = 400;

    public static Logo Add(UiRect stage, float x, float foot, float width)
    {
        var scale = width / NameWidth;
        var name = stage.AddProp("logo/name", x, foot, width);
        return new(name, name.AddIcon("logo/arrow", TargetX * scale, TargetY * scale, ArrowSize * scale).Rect);
    }
}
