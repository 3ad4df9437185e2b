using System.Numerics;
using Platform;

namespace Visual.Scenes;

/// <summary>The way of every ease as a curve, with a dot that moves by it; below, motions that turn, shake and punch.</summary>
sealed class Eases : InterfaceScene
{
    const int Columns = 5, Samples = 26;
    const float Width = 170, Height = 120, Across = 204, Down = 226, Seconds = 1.6f;

    public override float PictureAt => 0.8f;

    protected override void Build(UiRect screen)
    {
        AddGround(screen, "Eases and motions");
        foreach (var ease in Enum.GetValues<Ease>())
            AddCurve(screen, ease, 40 + (int)ease % Columns * Across, 140 + (int)ease / Columns * Down);

        var (turning, shaking) = (Icon("ability/sword-ice", 0), Icon("menu/gift", 1));
        var (punched, jumping) = (Icon("currency/crystal", 2), Icon("currency/energy", 3));
        Motions.LocalRotate(turning, new(0, 0, 360), 2).FullTurns().Ease(Ease.Linear).Loops(-1);
        Motions.Sequence().Then(Motions.Shake(shaking, 0.8f, new(0, 0, 20))).Pause(0.6f).Loops(-1);
        Motions.Sequence().Then(Motions.Punch(punched, new(0.5f), 0.8f, 6)).Pause(0.6f).Loops(-1);
        Motions.Jump(jumping, jumping.Position, 90, 2, 1).Loops(-1);

        Transform Icon(string sprite, int place) => screen.AddIcon(sprite, 200 + place * 230, 1560, 150).Transform;
    }

    static void AddCurve(UiRect screen, Ease ease, float x, float y)
    {
        var panel = screen.AddPicture("panel/well").Place(x, y, Width, Height).Rect;
        for (var i = 0; i < Samples; i++)
        {
            var time = i / (Samples - 1f);
            Dot(panel, new(time, ease.At(time)), 5, Theme.Mist);
        }

        var dot = Dot(panel, Vector2.Zero, 20, Colour.Parse("gold"));
        Motions.Value(0f, 1f, Seconds, time => dot.Anchored = Place(new(time, ease.At(time))), dot).Ease(Ease.Linear).Loops(-1);
        screen.AddText(ease.ToString(), Theme.Small).Place(x, y + Height + 26, Width, 40);
    }

    static UiRect Dot(UiRect panel, Vector2 at, float size, Colour colour)
    {
        var dot = panel.AddPart("Dot").Anchor(Alignment.BottomLeft, 0, 0, size, size);
        dot.Object.Add(new Image { Colour = colour, IsHitTarget = false });
        dot.Pivot = new(0.5f);
        dot.Anchored = Place(at);
        return dot;
    }

    static Vector2 Place(Vector2 at) => new(14 + at.X * (Width - 28), 20 + at.Y * (Height - 40));
}
