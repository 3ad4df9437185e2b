using System.Numerics;
using Platform;
using Platform.Effects;
using Platform.Rooms;

namespace Visual.Scenes;

/// <summary>All effects in a grid, played again and again; those that fly go round in circles.</summary>
sealed class EffectGrid : VisualScene
{
    const int Columns = 5;

    public override float PictureAt => 1.95f;

    public override void Build()
    {
        Stage.BattleCamera(6);
        new SceneObject("Room").Add(new Room { Style = RoomStyle.Standard["meadow"], Height = 24 });
        var number = 0;
        foreach (var name in EffectBook.Standard.Names)
        {
            var at = new Vector3(1.3f + number % Columns * 2.1f, 0, 2.4f + number / Columns * 2.3f);
            new SceneObject(name).Add(new Repeated(name, at));
            var label = UiRect.New(name);
            (label.Position, label.Euler, label.LocalScale) = (at + new Vector3(0, 0.05f, -0.75f), new Vector3(55, 0, 0), new Vector3(0.011f));
            label.SizeDelta = new Vector2(190, 40);
            label.Object.Add(new Label { Text = name, Style = new TextStyle(FontWeight.Bold, 26, Colour.White, Colour.White, 4, Colour.Parse("#1C1338")) });
            number++;
        }
    }

    sealed class Repeated(string name, Vector3 at) : Component, IUpdate
    {
        const float Pause = 1.75f;

        SceneObject? shown;
        float next, angle;

        public void Update()
        {
            if (Clock.Now >= next && shown.Live() is null or { Transform.Children.Count: 0 })
            {
                shown = EffectBook.Standard.Play(name, at);
                next = Clock.Now + Pause;
            }
            if (!name.StartsWith("shot", StringComparison.Ordinal) || shown.Live() is not { } moving)
                return;
            angle += Clock.FrameTime * 6;
            moving.Transform.Position = at + new Vector3(MathF.Cos(angle) * 0.7f, 0.5f, MathF.Sin(angle) * 0.7f);
        }
    }
}
