using System.Numerics;
using Game.Sessions;
using Platform;

namespace Game.UI;

/// <summary>
/// Offered to templates: draws a grid of things with one camera into one texture, and gives each raw image its cell. It rests under a full-screen window.
/// </summary>
public sealed class RawMeshConroller : Component
{
    /// <summary>A thing and the image that shows it.</summary>
    public sealed record Data(Transform? Transform, RawImage? RawImage);

    readonly Lifetime.Definition definition = new(nameof(RawMeshConroller));

    public required Camera Camera { get; init; }
    public required Data[] Cells { get; init; }

    /// <summary>The texture's side, which is raised to a power of two.</summary>
    public int TextureSize { get; init; } = 1024;

    /// <summary>The distance from the middle of one thing to that of the next.</summary>
    public float SizeItem { get; init; } = 100;

    /// <summary>The things and the camera are put into their places at the start, instead of by the template.</summary>
    public bool IsSetupMode { get; init; }

    protected override void OnStart()
    {
        var game = Game.Context.Live();
        var side = (int)(BitOperations.RoundUpToPowerOf2((uint)TextureSize) * (game?.Resolve<QualityController>()?.RenderTextureScale ?? 1));
        var columns = (int)MathF.Ceiling(MathF.Sqrt(Cells.Length));
        Camera.Viewport = new(0, 0, 1, 1);
        Camera.Target = new RenderTexture(side, side);
        if (IsSetupMode)
            AimCamera(columns);

        foreach (var (index, cell) in Cells.Index())
        {
            var (row, column) = Math.DivRem(index, columns);
            if (IsSetupMode)
                cell.Transform?.LocalPosition = new(SizeItem * column, -SizeItem * row, 0);
            cell.RawImage?.Texture = Camera.Target;
            cell.RawImage?.Region = new((float)column / columns, 1 - (row + 1f) / columns, 1f / columns, 1f / columns);
        }

        if (game?.UserContext?.Resolve<IUiControl>() is not { } windows)
            return;

        Camera.Enabled = !windows.HasOpenFullScreenWindows;
        windows.OnActiveWindowsChanged.Subscribe(definition.Lifetime, _ => Camera.Enabled = !windows.HasOpenFullScreenWindows);
    }

    protected override void OnDestroyed()
    {
        definition.Terminate();
        Camera.Enabled = false;
        Scene.Destroy(Camera.Target);
        foreach (var cell in Cells)
            cell.RawImage.Live()?.Texture = null;
    }

    void AimCamera(int columns)
    {
        var reach = SizeItem * (columns - 1) / 2;
        Camera.Orthographic = true;
        Camera.HalfHeight = SizeItem * columns / 2;
        Camera.Transform.LocalPosition = new(reach, -reach, -SizeItem * columns);
    }
}
