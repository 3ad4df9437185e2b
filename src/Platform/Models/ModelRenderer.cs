using System.Numerics;

namespace Platform.Models;

/// <summary>Shows a figure. Animators pose it; several that show the same model cost little more than one.</summary>
public sealed class ModelRenderer : Renderer
{
    public Model? Model
    {
        get => Figure?.Model;
        set => Figure = value == null ? null : new Figure(value);
    }

    /// <summary>The name of a bone of the next figure above that carries this one, such as a hand its weapon.</summary>
    public string? CarriedBy { get; set; }

    /// <summary>The colour in which its shape shows through what stands in front of it; null lets it hide.</summary>
    public Colour? ShinesThrough { get; set; }

    /// <summary>The figure's own pose, or null while there is no model.</summary>
    public Figure? Figure { get; private set; }

    public override Box LocalBounds => Model is { } model ? Box.Between(model.Mesh.Lower * model.Size, model.Mesh.Upper * model.Size) : default;

    /// <summary>Takes the pose that a clip has at a moment.</summary>
    public void Show(ModelClip clip, float time) => Figure?.Show(clip, time, Clock.RealFrameTime);

    /// <summary>Works out where the bones are in this frame. A carrier must have settled before what it carries.</summary>
    public void Settle(float seconds)
    {
        if (Carrier?.Figure is { } carrier)
            Figure?.PoseLike(carrier);
        Figure?.Settle(seconds, Place);
    }

    /// <summary>Where the model's own space lies in the world.</summary>
    public Matrix4x4 Place
    {
        get
        {
            var own = Matrix4x4.CreateScale(Model?.Size ?? 1);
            if (Carrier is not { Figure: { } figure } carrier || figure.Model.BoneNumber(CarriedBy!) is not (>= 0 and var bone))
                return own * Transform.World;

            var hand = Matrix4x4.CreateTranslation(figure.Model.Bones[bone].Place) * figure.Skin[bone];
            var local = Matrix4x4.CreateScale(Transform.LocalScale) * Matrix4x4.CreateFromQuaternion(Transform.LocalRotation)
                * Matrix4x4.CreateTranslation(Transform.LocalPosition);
            return own * local * hand * carrier.Place;
        }
    }

    /// <summary>A figure that comes out of a pool must not glide over from the pose in which it went in.</summary>
    protected override void OnEnabled() => Figure?.Reset();

    /// <summary>The figure that carries this one.</summary>
    public ModelRenderer? Carrier => CarriedBy == null ? null : Transform.Parent?.Object.Get<ModelRenderer>(Find.Parents | Find.Inactive);
}
