using System.Numerics;
using Platform;

namespace Visual.Scenes;

/// <summary>Interface elements under no canvas: they stand in the world and become smaller with the distance.</summary>
sealed class WorldTexts : VisualScene
{
    public override void Build()
    {
        Stage.BattleCamera(3);
        for (var row = 0; row < 4; row++)
        {
            var at = new Vector3(3.2f + row * 1.5f, 2.2f, 3 + row * 4);
            Stage.Add(row == 0 ? "hero" : "plumdrop", "Idle", at with { Y = 0 }, 160);
            var plate = UiRect.New("Plate");
            plate.SizeDelta = default;
            (plate.LocalScale, plate.Position, plate.Euler) = (new Vector3(0.01f), at, new Vector3(55, 0, 0));
            plate.AddBar("green").Place(-100, 0, 200, 36).Value = 0.3f + row * 0.2f;
            plate.AddText($"{(row + 1) * 205}", Theme.Heading).Place(-100, -50, 200, 50);
        }
    }
}
