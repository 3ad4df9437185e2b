/*
 * Lays out a grid of small captioned wells, each with a sample of what a canvas can draw. Build
 * goes through fill kinds, textures and materials, cameras, and figures in turn. They share the
 * counter behind AddCell, so the order of the calls decides where each sample lands. Models and
 * particles are not rectangles, so AddThing hangs a plain scene object under a cell for them.
 */
using System.Numerics;
using Platform;
using Platform.Models;

namespace Visual.Scenes;

/// <summary>All that a canvas can show besides widgets and text: fills, textures, effects, what a camera sees, and figures with bones.</summary>
sealed class Pictures : InterfaceScene
{
    const float Cell = 250, Gap = 12;

    int cells;

    protected override void Build(UiRect screen)
    {
        // Without the reset, a second Build on the same scene would go on counting and place its
        // cells below the first ones.
        cells = 0;
        AddGround(screen, "Pictures");
        // The range skips the enum's lowest value; a kind added above it gets its own cell without
        // a change here.
        foreach (var kind in Enum.GetValues<FillKind>()[1..])
        {
            var image = AddCell(screen, kind.ToString()).AddPicture("currency/gold").Fill(30, 30, 30, 30);
            image.FillKind = kind;
            image.Fill = 0.65f;
        }
        AddTextures(screen);
        AddCameras(screen);
        AddFigures(screen);
    }

    void AddTextures(UiRect screen)
    {
        // The region spans two widths and heights of the texture, which works because Checks sets
        // Repeats: 4 squares across become 8.
        AddCell(screen, "Repeated").Object.Add(new RawImage { Texture = Checks(), Region = new Rect(0, 0, 2, 2) });
        AddCell(screen, "In nine parts").Object.Add(new Image { Sprite = new Sprite(Checks(), border: new Margins(16)) });
        AddCell(screen, "Blurred").Object.Add(new RawImage { Texture = Checks(), Material = With("_Radius", 6) });
        AddCell(screen, "Grey").AddPicture("chest/epic").Fill(30, 30, 30, 30).Material = With("_EffectAmount", 1);
        AddCell(screen, "Mirrored").AddPicture("item/weapon/axe").Fill(30, 30, 30, 30).Rect.LocalScale = new Vector3(-1, 1, 1);
    }

    void AddCameras(UiRect screen)
    {
        var always = LookAt("plumdrop", 0);
        AddCell(screen, "A camera").Object.Add(new RawImage { Texture = always.Target });
        // This figure stands 100 units aside, well beyond the far plane of 20, so neither camera
        // sees the other's model.
        var once = LookAt("archer", 100);
        once.Enabled = false;
        once.RenderNow();
        AddCell(screen, "Drawn once").Object.Add(new RawImage { Texture = once.Target });
    }

    void AddFigures(UiRect screen)
    {
        AddArm(AddCell(screen, "Flat bones"));
        AddModel(AddCell(screen, "A model"), 130);
        var masked = AddCell(screen, "Masked");
        masked.Object.Add<Mask>();
        AddModel(masked, 300);
        var faded = AddCell(screen, "Faded");
        faded.Object.Add(new CanvasGroup { Alpha = 0.4f });
        AddModel(faded, 130);
        AddSparks(AddCell(screen, "Particles"));
        var behind = AddCell(screen, "Behind a picture");
        AddSparks(behind);
        behind.AddPicture("chest/epic").Fill(60, 60, 60, 60);
    }

    /// <summary>The inside of the next well.</summary>
    UiRect AddCell(UiRect screen, string name)
    {
        // Four cells make a row. With cells at 5 the column is 1 and the row is 1: x = 22 + 262 =
        // 284, y = 140 + 330 = 470.
        var (x, y) = (22 + cells % 4 * (Cell + Gap), 140 + cells / 4 * (Cell + 80));
        cells++;
        screen.AddText(name, Theme.Small).Place(x, y + Cell, Cell, 50);
        return screen.AddPicture("panel/well").Place(x, y, Cell, Cell).Rect.AddPart(name).Fill(14, 14, 14, 14);
    }

    static Texture Checks()
    {
        const int size = 64, square = 16;
        byte[] gold = [255, 196, 43, 255], blue = [55, 169, 248, 255];
        // Column and row are each divided by 16, and the parity of the sum picks the colour: i =
        // 80 is column 16, row 1, so 1 + 0 is odd and gives blue. Each pixel adds four bytes, 16
        // 384 in all.
        var pixels = Enumerable.Range(0, size * size).SelectMany(i => (i % size / square + i / size / square) % 2 == 0 ? gold : blue);
        return new Texture(size, size, [.. pixels]) { Repeats = true };
    }

    static Material With(string name, float value)
    {
        var material = new Material("");
        material.Set(name, value);
        return material;
    }

    static Camera LookAt(string model, float x)
    {
        Stage.Add(model, "Idle", new Vector3(x, 0, 0), 195);
        var camera = new SceneObject("Camera").Add(new Camera { FieldOfView = 30, Far = 20, Background = Colour.Clear, Target = new RenderTexture(256, 256) });
        camera.Transform.Position = new Vector3(x, 1.5f, -3.4f);
        camera.Transform.LookAt(new Vector3(x, 0.6f, 0));
        return camera;
    }

    /// <summary>Rectangles are the bones, and a clip turns them.</summary>
    static void AddArm(UiRect cell)
    {
        var upper = cell.AddPicture("bar/fill-gold").Anchor(Alignment.Bottom, -30, -10, 40, 100).Rect;
        var lower = upper.AddPicture("item/weapon/axe").Anchor(Alignment.Bottom, 30, -80, 110, 110).Rect;
        // Both angles are sines with the clip's length as their period, so the loop closes without
        // a jump. The lower part is a child of the upper and turns with it; its own swing lags by
        // 1 radian, about 0.19 s.
        var swing = Clip.Make("Swing", 1.2f, (_, time) =>
        {
            upper.LocalEuler = Vector3.UnitZ * 20 * MathF.Sin(time / 1.2f * MathF.Tau);
            lower.LocalEuler = Vector3.UnitZ * 30 * MathF.Sin(time / 1.2f * MathF.Tau - 1);
        });
        cell.Object.Add(new ClipPlayer { Clips = [swing] }).Play("Swing", loop: true);
    }

    static void AddModel(UiRect cell, float size)
    {
        var model = ModelBook.Standard.Find("archer")!;
        var figure = AddThing(cell);
        (figure.Transform.LocalPosition, figure.Transform.LocalEuler, figure.Transform.LocalScale) = (new(0, -100, 0), new(-12, 194, 0), new(size));
        figure.Add(new ModelRenderer { Model = model });
        figure.Add(new ClipPlayer { Clips = [.. model.Movements] }).Play("Idle", loop: true);
    }

    static void AddSparks(UiRect cell) => AddThing(cell).Add(new Particles
    {
        Loops = true, Rate = 80, Life = 0.8f, Speed = new(100, 160), Scale = new(16, 34), InWorld = false, StartColour = Colour.Parse("#FFD75E"),
    });

    static SceneObject AddThing(UiRect cell)
    {
        var thing = new SceneObject("Thing");
        // With keepWorld off the thing takes on the cell's place and scale instead of keeping its
        // own in the world.
        thing.Transform.SetParent(cell, keepWorld: false);
        return thing;
    }
}
