using System.Numerics;
using System.Runtime.CompilerServices;
using Platform;
using Platform.Models;

namespace Desktop.Scenes;

/// <summary>A figure where it stands in this frame, and how it looks.</summary>
/// <param name="Foot">The point about which it leans, which for a weapon is its carrier's; null if it doesn't lean.</param>
readonly record struct ShownFigure(Figure Figure, Matrix4x4 World, FigureLook Look, Vector3? Foot = null)
{
    /// <summary>A figure reaches so much further than it does at rest: it jumps, stretches and leans, and its shadow falls beside it.</summary>
    const float Reach = 2.5f;

    static readonly ConditionalWeakTable<Model, Figure> resting = [];

    /// <summary>The width of its dark line, as a share of the usual one.</summary>
    public float Line { get; init; } = 1;

    public bool ReceivesShadow { get; init; }

    /// <summary>Whether it moves by itself, or is carried by somebody who does. Those have a light line where the place gives one.</summary>
    public bool IsAlive { get; init; }

    /// <summary>How it shows through what stands in front of it; null if it hides.</summary>
    public FigureLook? Hidden { get; init; }

    /// <summary>How much larger it is in the world than it was written.</summary>
    public float Scale => MathF.Max(World.X.AsVector3().Length(), World.Y.AsVector3().Length());

    /// <summary>Null for a renderer that shows no figure.</summary>
    public static ShownFigure? Of(Renderer renderer) => renderer switch
    {
        ModelRenderer { Figure: { } figure } model => new(figure, model.Place, LookOf(model), FootOf(model))
        {
            IsAlive = IsMoving(model),
            Hidden = model.ShinesThrough is { } colour ? FigureLook.ShapeIn(colour) : null,
        },
        ShapeRenderer shape when ModelBook.Standard.Find($"shape-{shape.Shape.ToString().ToLowerInvariant()}") is { } model =>
            new(resting.GetOrAdd(model, static plain => new Figure(plain)), shape.Transform.World, LookOf(shape)),
        _ => null,
    };

    public bool MayShowIn(Viewpoint viewpoint)
    {
        var mesh = Figure.Model.Mesh;
        var radius = Vector3.TransformNormal(mesh.Upper - mesh.Lower, World).Length() / 2;
        return Look.Opacity > 0 && Look.Gone < 1 && viewpoint.Sees(Vector3.Transform((mesh.Lower + mesh.Upper) / 2, World), radius * Reach);
    }

    /// <summary>What is carried and has no material of its own flashes and fades with its carrier.</summary>
    static FigureLook LookOf(Renderer renderer) => renderer switch
    {
        { Shared: [var material, ..] } => FigureLook.Of(material, Clock.Now),
        ModelRenderer { Carrier: { } carrier } => LookOf(carrier),
        _ => FigureLook.Plain,
    };

    static bool IsMoving(ModelRenderer model) => model.Carrier is { } carrier ? IsMoving(carrier) : model.Model?.Clips is [_, ..];

    static Vector3? FootOf(ModelRenderer model) =>
        model.Carrier is { } carrier ? FootOf(carrier) : model.Model?.Leans == true ? model.Transform.Position : null;
}
