using System.Numerics;
using Platform;
using Platform.Models;

namespace Visual.Scenes;

/// <summary>A plain ground, seen from as high as in a battle, on which figures and their names are put by the pixels of a 540 x 960 window.</summary>
sealed class Showcase
{
    public const float Width = 540, Height = 960;

    /// <summary>The pixels that a cell takes in a battle.</summary>
    public const float CellPixels = 50;

    /// <summary>Canvas units in a pixel.</summary>
    const float CanvasScale = 2;

    static readonly TextStyle lettering = new(FontWeight.Bold, 21, Colour.White, Colour.White, 3, Colour.Parse("#1C1338"));

    readonly Camera camera;
    readonly UiRect canvas = UiRect.New("Canvas");

    public Showcase(string ground)
    {
        camera = new SceneObject("Camera").Add(
            new Camera { Orthographic = true, HalfHeight = Height / CellPixels / 2, Near = 1, Far = 100 });
        (camera.Transform.Position, camera.Transform.Euler) = (new Vector3(0, 30, -30), new Vector3(55, 0, 0));
        canvas.Object.Add(new Canvas());

        // A real ground, so that what dives or is drawn in disappears.
        var floor = new SceneObject("Ground").Add(new ShapeRenderer { Shape = Shape.Box, CastsShadow = false });
        (floor.Transform.Position, floor.Transform.LocalScale) = (new Vector3(0, -0.5f, -9), new Vector3(30, 1, 60));
        floor.Material.Colour = Colour.Parse(ground);
    }

    /// <summary>The factor that makes a figure so many pixels wide or high, whichever it is more.</summary>
    public static float Fitting(string model, float pixels)
    {
        var found = ModelBook.Standard.Find(model)!;
        var size = (found.Mesh.Upper - found.Mesh.Lower with { Y = 0 }) * found.Size;
        return pixels / CellPixels / MathF.Max(size.X, size.Y * 0.8f + size.Z * 0.4f);
    }

    /// <summary>A figure with its foot at a pixel, counted from the top left. At a scale of 1 it is as large as in a battle.</summary>
    public ModelRenderer Put(string model, float x, float y, float yaw, float scale = 1, string clip = "", float height = 0)
    {
        var eye = camera.Transform;
        var from = eye.Position + (eye.Right * (x - Width / 2) + eye.Up * (Height / 2 - y)) / CellPixels;
        var figure = Stage.Add(model, clip, from - eye.Forward * ((from.Y - height) / eye.Forward.Y), yaw, x * 0.0002f);
        figure.Transform.LocalScale = new Vector3(scale);
        return figure;
    }

    /// <summary>A text with its middle at a pixel.</summary>
    public void Write(string text, float x, float y, float width) =>
        UiRect.New(text, canvas).Anchor(Alignment.Centre, (x - Width / 2) * CanvasScale, (y - Height / 2) * CanvasScale, width * CanvasScale, 30).Object
            .Add(new Label { Text = text, Style = lettering });

    /// <summary>Figures side by side with their names under them, in as many rows as it takes. Gives the y under the last row.</summary>
    public float PutRows(IEnumerable<string> models, int columns, float top, float rowHeight, Action<string, float, float> put)
    {
        const float nameHeight = 30;
        foreach (var row in models.Chunk(columns))
        {
            top += rowHeight;
            foreach (var (i, model) in row.Index())
            {
                var x = Width / 2 + (i - (row.Length - 1) / 2f) * Width / columns;
                put(model, x, top - nameHeight);
                Write(model, x, top - nameHeight / 4, Width / columns - 6);
            }
        }
        return top;
    }
}
