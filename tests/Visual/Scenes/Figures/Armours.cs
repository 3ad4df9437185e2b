/*
 * Shows four armours on one canvas, each twice: large in a grid of two by two, and small in a row
 * below. Build reckons the places and Put hangs a looping model on a canvas part there.
 */
using System.Numerics;
using Platform;
using Platform.Models;

namespace Visual.Scenes;

/// <summary>The hero in each armour: from the front as the menus show her, and from above and behind as a battle does.</summary>
sealed class Armours : InterfaceScene
{
    static readonly string[] names = ["hero-light", "hero-magic", "hero-heavy", "hero-flee"];

    protected override void Build(UiRect screen)
    {
        AddGround(screen, "Armours");
        foreach (var (index, name) in names.Index())
        {
            // Index 3 lands at x 810 with its foot at 1440: second column, second row.
            Put(screen, name, 270 + index % 2 * 540, 760 + index / 2 * 680, 320, new(14, 190, 0));
            Put(screen, name, 150 + index * 260, 1820, 170, new(-45, 0, 0));
        }
    }

    static void Put(UiRect screen, string name, float x, float foot, float size, Vector3 turn)
    {
        var model = ModelBook.Standard.Find(name)!;
        var figure = new SceneObject(name);
        // The parent comes first and the local values after it, so size and turn count from the
        // canvas part.
        figure.Transform.SetParent(screen.AddPart(name).CentreAt(x, foot, 10), keepWorld: false);
        figure.Transform.LocalScale = new Vector3(size);
        figure.Transform.LocalEuler = turn;
        figure.Add(new ModelRenderer { Model = model });
        figure.Add(new ClipPlayer { Clips = [.. model.Movements] }).Play("Idle", loop: true);
    }
}
