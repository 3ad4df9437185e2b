using System.Numerics;
using Platform;

namespace Visual.Scenes;

/// <summary>A text that stands in the world and faces the camera of a battle.</summary>
static class Caption
{
    public static readonly TextStyle Name = new(FontWeight.Bold, 28, Colour.White, Colour.White, 4, Colour.Parse("#1C1338"));

    public static UiRect Add(string text, TextStyle style, Vector3 place)
    {
        var label = UiRect.New(text);
        label.SizeDelta = new Vector2(320, 100);
        (label.Position, label.Euler, label.LocalScale) = (place, new Vector3(55, 0, 0), new Vector3(0.01f));
        label.Object.Add(new Label { Text = text, Style = style });
        return label;
    }
}
