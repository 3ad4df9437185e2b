/*
 * Hangs animated models between the elements of a canvas: a large archer over a stage picture and
 * smaller figures below. Build goes through the table and gives each entry a rectangle as its
 * place, a scene object under it, a renderer and a looping clip.
 */
using System.Numerics;
using Platform;
using Platform.Models;

namespace Visual.Scenes;

/// <summary>Figures as the menus show them: large, from the front, between the elements of a canvas.</summary>
sealed class Portraits : VisualScene
{
    static readonly (string Model, string Clip, float X, float Y, float Size)[] shown =
    [
        ("archer", "Idle", 0, 120, 620), ("kingdrop", "Idle", -330, -420, 170), ("cinderclaw", "Idle", 20, -420, 170), ("guide", "Idle", 350, -420, 280),
        ("puffowl-fire", "Idle", -300, -760, 330), ("dawnkeeper", "Idle", 0, -800, 240), ("duskbroker", "Idle", 300, -800, 240),
    ];

    public override void Build()
    {
        var canvas = UiRect.New("Canvas");
        canvas.Object.Add(new Canvas());
        UiRect.New("Back", canvas).Fill().Object.Add(new Image { Colour = Colour.Parse("#4A52A6") });
        UiRect.New("Stage", canvas).Hang(Alignment.Centre, 0, 30, 640, 250).Object.Add(new Image { Sprite = Sprite.Of("hero/stage") });
        foreach (var (name, clip, x, y, size) in shown)
        {
            // The rectangle only gives the place; its 10 by 10 has no part in the figure's size,
            // which comes from the scale below.
            var place = UiRect.New(name, canvas).Hang(Alignment.Centre, x, y, 10, 10);
            var model = ModelBook.Standard.Find(name, isFine: true)!;
            var figure = new SceneObject(name);
            figure.Transform.SetParent(place, keepWorld: false);
            figure.Transform.LocalScale = new Vector3(size);
            // Half a turn brings the front to the viewer, and 14 degrees more show a little of the
            // side.
            figure.Transform.LocalEuler = new Vector3(-12, 180 + 14, 0);
            var renderer = figure.Add(new ModelRenderer { Model = model });
            figure.Add(new ClipPlayer { Clips = [.. model.Movements] }).Play(clip, true);
        }
    }
}
