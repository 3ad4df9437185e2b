/*
 * Places the Roster's figures in front of a menu canvas: the hero in the middle, pets at her
 * sides, characters and bosses in rows below. The local Put builds each one and returns its
 * renderer, which the hero needs to be given her bow.
 */
using System.Numerics;
using Platform;
using Platform.Models;

namespace Visual.Scenes;

/// <summary>Figures as the menus show them: large, from the front, between the elements of a canvas.</summary>
sealed class Portraits : VisualScene
{
    public override void Build()
    {
        var canvas = UiRect.New("Canvas");
        canvas.Object.Add(new Canvas());
        UiRect.New("Back", canvas).Fill().Object.Add(new Image { Colour = Colour.Parse("#5A4CB0") });
        UiRect.New("Stage", canvas).Anchor(Alignment.Centre, 0, -200, 600, 220).Object.Add(new Image { Sprite = Sprite.Of("hero/stage") });

        Stage.Hand(Put("hero", 0, 225, 450, 8), "bow", "holdL");
        // The archer is skipped, as the hero already stands for her. Even pets go left and odd
        // ones right, the first two higher up.
        foreach (var (i, pet) in Roster.Heroes[1..].Index())
            Put(pet, i % 2 == 0 ? -390 : 390, i < 2 ? 620 : 340, 260, i % 2 == 0 ? -18 : 18);
        foreach (var (i, character) in Roster.Characters.Index())
            Put(character, (i - 2) * 180, i % 2 == 0 ? -250 : -560, 180, (i - 2) * 8);
        // Subtracting 1.5 centres four bosses: x runs from -393 to 393. A fifth would need 2 here.
        foreach (var (i, boss) in Roster.Bosses.Index())
            Put(boss, (i - 1.5f) * 262, -900, 72, (i - 1.5f) * 14);

        ModelRenderer Put(string name, float x, float y, float size, float turn)
        {
            var model = ModelBook.Standard.Find(name)!;
            var figure = new SceneObject(name);
            // Here y counts upwards from the middle while Anchor counts downwards, hence the
            // minus.
            figure.Transform.SetParent(UiRect.New(name, canvas).Anchor(Alignment.Centre, x, -y, 10, 10), keepWorld: false);
            figure.Transform.LocalScale = new Vector3(size);
            figure.Transform.LocalEuler = new Vector3(14, 180 + turn, 0);
            var renderer = figure.Add(new ModelRenderer { Model = model });
            figure.Add(new ClipPlayer { Clips = [.. model.Movements] }).Play("Idle", loop: true);
            return renderer;
        }
    }
}
