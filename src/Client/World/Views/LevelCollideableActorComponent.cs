using System.Numerics;
using Game.Presets;
using Platform;

namespace Game.Worlds.Components;

/// <summary>The view of somebody with a body: its skin flashes when it is hit, and for developers it can show what collides.</summary>
public class LevelCollideableActorComponent : LevelActorComponent, IUpdate
{
    public const float ShaderPropertyScaleValue = 0.62f, DefaultDamageColorDuration = 0.15f;
    public const string RimScale = "_RimScale", RimColor = "_RimColor";

    [Inject] readonly MiscWorldEffectsPreset? miscWorldEffectsPreset = null;

    SceneObject? colliderView;
    float flashLeft;

    public Renderer? Skin { get; set; }

    /// <summary>The colour in which the skin shines while no hit flashes; none for its own.</summary>
    protected virtual Colour? LastingTint => null;

    public static float ZeroSaveDiv(float a, float b) => b == 0 ? 0 : a / b;

    public void SetSkinColor(Colour colour)
    {
        Skin?.Material.Set(RimScale, ShaderPropertyScaleValue);
        Skin?.Material.Set(RimColor, colour);
    }

    /// <summary>The white flash of a hit, unless the skin has a tint that lasts.</summary>
    public void SetSkinDamageColor()
    {
        if (LastingTint != null)
            return;

        SetSkinColor(Colour.White);
        flashLeft = DefaultDamageColorDuration;
    }

    public void ShowCollider(float radius)
    {
        colliderView ??= CreateColliderView();
        colliderView.Active = true;
        var (diameter, scale) = (2 * radius, Transform.WorldScale);
        colliderView.Transform.LocalScale = new Vector3(ZeroSaveDiv(diameter, scale.X), ZeroSaveDiv(diameter, scale.Y), ZeroSaveDiv(diameter, scale.Z));
    }

    public override void Reset()
    {
        base.Reset();
        flashLeft = 0;
        ShowLastingTint();
        colliderView?.Active = false;
    }

    public virtual void Update()
    {
        if (flashLeft <= 0)
            return;

        flashLeft -= Clock.FrameTime;
        if (flashLeft <= 0)
            ShowLastingTint();
    }

    protected void ShowLastingTint()
    {
        if (LastingTint is { } tint)
            SetSkinColor(tint);
        else
            Skin?.Material.Set(RimScale, 0);
    }

    SceneObject CreateColliderView()
    {
        if (miscWorldEffectsPreset?.TryGetObject(MiscWorldEffectKind.ActorCollider, out var template) == true)
            return Scene.Create(template.Object, Transform);

        var capsule = new SceneObject("Collider");
        capsule.Transform.SetParent(Transform, keepWorld: false);
        capsule.Add(new ShapeRenderer { Shape = Shape.Capsule });
        return capsule;
    }
}
