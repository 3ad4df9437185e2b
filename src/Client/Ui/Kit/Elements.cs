using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>Small things that templates do to their elements.</summary>
public static class Elements
{
    /// <summary>Its size until it is placed, and the size that it asks of a row or a column until it is told another.</summary>
    public static T DefaultSize<T>(this T part, float width, float height) where T : Component
    {
        var size = new Vector2(width, height);
        ((UiRect)part.Transform).SizeDelta = size;
        part.Object.Add(new LayoutElement { Preferred = size, Minimum = new(-1, height), Priority = 0 });
        return part;
    }

    /// <summary>The row or column that it stands in leaves it where it was put.</summary>
    public static T IgnoreLayout<T>(this T part) where T : Component
    {
        (part.Object.Get<LayoutElement>() ?? part.Object.Add<LayoutElement>()).Ignored = true;
        return part;
    }

    /// <summary>Spans the parent's width, less a margin on each side, at a distance from its upper edge.</summary>
    public static T AlongTop<T>(this T part, float distance, float height, float margin = 0) where T : Component =>
        part.Along(1, -distance - height / 2, height, margin);

    /// <summary>Spans the parent's width, less a margin on each side, at a distance from its lower edge.</summary>
    public static T AlongBottom<T>(this T part, float distance, float height, float margin = 0) where T : Component =>
        part.Along(0, distance + height / 2, height, margin);

    /// <summary>Puts it behind all else in its parent.</summary>
    public static T Behind<T>(this T part) where T : Component
    {
        part.Transform.Index = 0;
        return part;
    }

    public static T Tinted<T>(this T graphic, Colour colour) where T : Graphic
    {
        graphic.Colour = colour;
        return graphic;
    }

    /// <summary>The name by which tutorials and tests find it.</summary>
    public static T Named<T>(this T part, string name) where T : Component
    {
        part.Object.Name = name;
        return part;
    }

    /// <summary>Mutes all sprites on and below it, or gives them their colours back.</summary>
    public static void SetMuted(this Component part, bool isMuted)
    {
        List<Image> images = [];
        part.Object.GetAll(images, Find.Children | Find.Inactive);
        foreach (var image in images)
            image.IsMuted = isMuted;
    }

    /// <summary>Switches those of the objects that exist.</summary>
    public static void SetActive(this IEnumerable<SceneObject?> objects, bool active)
    {
        foreach (var one in objects)
            one.Live()?.Active = active;
    }

    static T Along<T>(this T part, float edge, float middle, float height, float margin) where T : Component
    {
        var rect = (UiRect)part.Transform;
        rect.AnchorMin = new(0, edge);
        rect.AnchorMax = new(1, edge);
        rect.Pivot = new(0.5f);
        rect.SizeDelta = new(-2 * margin, height);
        rect.Anchored = new(0, middle);
        return part;
    }
}
