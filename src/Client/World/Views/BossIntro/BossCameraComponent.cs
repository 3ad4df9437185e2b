using System.Numerics;
using Game.UI.Presets;
using Game.Utils.ExtensionMethods;
using Platform;

namespace Game.Worlds.Components;

/// <summary>The camera that introduces a boss, on a rig that flies there and carries the backdrop and its effects.</summary>
public sealed class BossCameraComponent : Component
{
    public const string IntroLayer = "BossIntro", EffectLayer = "BossIntroVFX";

    const string CameraFly = "CameraFly", CameraIntro = "CameraIntro", CameraEnd = "CameraEnd";

    /// <summary>The field of view of the battle's camera, whose picture this one takes over and hands back.</summary>
    const float BattleFieldOfView = 60;

    Transform backContainer = null!, introBeginContent = null!, introEndContent = null!;
    BossBackComponent? back;
    SceneObject? introBeginVFX, introEndVFX;

    public Animator Animator { get; private set; } = null!;
    public Camera Camera { get; private set; } = null!;

    public float FlyDuration => 1.5f;

    /// <summary>How long the boss is shown at least, and how long it then rests.</summary>
    public float Duration => 2;

    public float IdleDuration => 1;
    public float EndDuration => 0.65f;

    /// <summary>The camera's pose on the rig during the flights: steep enough never to see where the room's surroundings end.</summary>
    public Vector3 CameraPosition => new(0, 10.5f, -6.5f);

    public Vector3 CameraRotation => new(54, 0, 0);

    /// <summary>Its pose while the boss is shown.</summary>
    public Vector3 CameraPreviewPosition => new(0, 3.7f, -9.2f);

    public Vector3 CameraPreviewRotation => new(13, 0, 0);

    public static BossCameraComponent Create(Transform parent)
    {
        var rig = parent.AddChild("BossCamera");
        var camera = rig.AddChild("Camera").Object.Add(new Camera { FieldOfView = BattleFieldOfView, Near = 1, Far = 120, Order = 1, Enabled = false });
        return rig.Object.Add(new BossCameraComponent
        {
            Camera = camera,
            Animator = rig.Object.Add(new Animator { Plan = ZoomsOf(camera) }),
            backContainer = rig.AddChild("Back"),
            introBeginContent = rig.AddChild("IntroBegin"),
            introEndContent = rig.AddChild("IntroEnd"),
        });
    }

    /// <summary>Makes the chapter's backdrop and effects, which last as long as the lifetime.</summary>
    public void Init(Lifetime lifetime, BossIntroPrefabData? data)
    {
        if (data == null)
        {
            Log.Write(LogType.Error, "BossCameraComponent: Try to init null data!!");
            return;
        }

        SetBack(data.BackPrefab);
        SetIntroBeginVFX(data.BeginVFXPrefab);
        SetIntroEndVFX(data.EndVFXPrefab);
        lifetime.AddAction(() =>
        {
            SetBack(null);
            SetIntroBeginVFX(null);
            SetIntroEndVFX(null);
        });
    }

    public void SetBack(BossBackComponent? template) => back = Replace(backContainer, template?.Object, IntroLayer)?.Get<BossBackComponent>();

    public void SetIntroBeginVFX(SceneObject? template) => introBeginVFX = Replace(introBeginContent, template, EffectLayer);

    public void SetIntroEndVFX(SceneObject? template) => introEndVFX = Replace(introEndContent, template, EffectLayer);

    public void SetText(string text)
    {
        if (back != null)
            back.SetName(text);
        else
            Log.Write(LogType.Error, "BossCameraComponent: Try to set text in null component");
    }

    public void PlayCameraAnimation()
    {
        Camera.Enabled = true;
        Animator.Trigger(CameraFly);
    }

    public void PlayCameraIntroAnimation() => Animator.Trigger(CameraIntro);

    public void PlayCameraEndAnimation() => Animator.Trigger(CameraEnd);

    public void StopIntro() => Camera.Enabled = false;

    public void PlayBack()
    {
        if (back != null)
            back.Object.Active = true;
        else
            Log.Write(LogType.Error, "Try to play null back in BossCameraComponent");
    }

    public void HideBack() => back?.Object.Active = false;

    public void PlayIntroBeginVFX() => Replay(introBeginVFX);

    public void PlayIntroEndVFX() => Replay(introEndVFX);

    /// <summary>The lens snaps in on the boss and creeps closer while it roars.</summary>
    static AnimatorPlan ZoomsOf(Camera camera)
    {
        return AnimatorPlan.Of(
        [
            Zoom(CameraFly, (0, BattleFieldOfView), (1, BattleFieldOfView)),
            Zoom(CameraIntro, (0, 70), (0.12f, 59), (0.25f, 57), (3, 53)),
            Zoom(CameraEnd, (0, BattleFieldOfView), (1, BattleFieldOfView)),
        ]);

        Clip Zoom(string name, params (float Time, float FieldOfView)[] keys)
        {
            var curve = Curve.Straight(keys);
            return new Clip(name, keys[^1].Time, (_, time) => camera.FieldOfView = curve.At(time));
        }
    }

    static SceneObject? Replace(Transform container, SceneObject? template, string layer)
    {
        foreach (var old in container.Children)
            Scene.Destroy(old.Object);
        if (template == null)
            return null;

        var made = Scene.Create(template, container);
        made.Active = false;
        made.SetLayer(layer, recursively: true);
        return made;
    }

    static void Replay(SceneObject? effect)
    {
        if (effect == null)
            Log.Write(LogType.Error, "Try to play null effect in BossCameraComponent");
        effect?.Active = false;
        effect?.Active = true;
    }
}
