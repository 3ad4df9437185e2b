using System.Numerics;
using Platform;

namespace Game.Worlds.Components;

/// <summary>Offered to templates: a flat thing, one cell large, that lies over the whole floor.</summary>
public sealed class LevelCheckerElementEnvironmentComponent : LevelEnvironmentElementComponent
{
    public override void SetSize(int width, int height)
    {
        Transform.LocalPosition = new Vector3(width / 2f, 0, height / 2f);
        Transform.LocalScale = new Vector3(width, height, 1);
    }
}

/// <summary>Offered to templates: a thing between the near and the far end of a room that becomes as long as the room is deep.</summary>
public sealed class LevelMiddleElementEnvironmentComponent : LevelEnvironmentElementComponent
{
    public bool IsPerspective { get; init; } = true;
    public float Offset { get; init; }

    /// <summary>The size of the room that it was made for.</summary>
    public float Width { get; init; } = 10;

    public float Height { get; init; } = 10;

    public override void SetSize(int width, int height)
    {
        Transform.LocalScale = new Vector3(1, 1, height / Height);
        Transform.LocalPosition = IsPerspective
            ? new Vector3(Width / 2, 0, height / 2f + Offset)
            : Transform.LocalPosition with { Z = Offset - height / 2f };
    }
}

/// <summary>Offered to templates: keeps a flat thing, one cell large, over the whole floor of a room that an orthographic camera shows.</summary>
public sealed class LevelQuadSizeComponent : Component, IUpdate
{
    public int Width { get; init; } = 11;
    public int Height { get; init; } = 10;

    public void Update()
    {
        Transform.LocalScale = new Vector3(Width, Height * WorldEx.TwoSqr, 0);
        Transform.LocalPosition = new Vector3(Width / 2f, 0, Height * WorldEx.TwoSqr / 2);
    }
}
