/*
 * Lays 117 sprites out as a grid in the world, seen by an orthographic camera, with one text on
 * the screen above. MapCamera turns input into taps; the handler casts a ray from the tap, names
 * what was hit, makes it spring and sends the camera there.
 */
using System.Numerics;
using Platform;

namespace Visual.Scenes;

/// <summary>A map that can be dragged and zoomed with the wheel. What is tapped springs, and the camera goes there.</summary>
sealed class Map : InterfaceScene
{
    const int Columns = 9, Rows = 13;
    const float Spacing = 2;

    /// <summary>
    /// Each name is both the sprite's path and the name of the object, which the text shows after a
    /// tap.
    /// </summary>
    static readonly string[] things = ["chest/epic", "menu/trophy", "menu/clan", "currency/crystal", "menu/gift"];

    protected override void Build(UiRect screen)
    {
        var eye = new SceneObject("Camera");
        eye.Transform.Position = new Vector3(0, 0, -10);
        var camera = eye.Add(new Camera { Orthographic = true, HalfHeight = 7, Background = Colour.Parse("#4F9E4A") });
        // 18 by 26 units, and the bounds start at minus half of that, so the map is centred on the
        // origin.
        var size = new Vector2(Columns, Rows) * Spacing;
        var map = eye.Add(new MapCamera { Bounds = new Rect(-size / 2, size) });
        for (var i = 0; i < Columns * Rows; i++)
        {
            var thing = new SceneObject(things[i % things.Length]);
            // Whole-number division centres the grid because both counts are odd: columns become
            // -4 to 4 and rows -6 to 6, so thing 0 stands at -16 / 2 = -8, -12 and the last at 8,
            // 12.
            thing.Transform.Position = new Vector3(i % Columns - Columns / 2, i / Columns - Rows / 2, 0) * Spacing;
            thing.Add(new SpriteRenderer { Sprite = Sprite.Of(thing.Name) });
            // Gives the ray of a tap something to hit.
            thing.Add<BoxCollider>();
        }

        var told = screen.AddText("Drag, turn the wheel, tap", Theme.Title).Place(40, 24, 1000, 84);
        map.Tapped += tap =>
        {
            var hit = Scene.Hit(camera.RayAt(tap.Position));
            told.Text = $"{(tap.IsLong ? "Long tap" : tap.IsDouble ? "Double tap" : "Tap")} on {hit?.Name ?? "the grass"}";
            if (hit == null)
                return;

            // Brings a spring that is still running to its end first. Otherwise a quick second tap
            // would start from a half-grown scale and the thing could stay that size.
            Motions.KillAll(hit, complete: true);
            Motions.Punch(hit.Transform, new Vector3(0.4f), 0.4f);
            map.MoveTo(hit.Transform.Position);
        };
    }
}
