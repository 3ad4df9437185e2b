using System.Numerics;
using Platform;
using Shared.Types.Enums;

namespace Game.UI;

public enum AnimationStateCamera { Idle = 0, OpenAd = 1, OpenRegular = 2, OpenSpecial = 3, OpenLegendary = 4 }

/// <summary>The stage on which a chest is opened: the chest, and a camera that swings the wider the more precious it is.</summary>
public sealed class ChestHelperEquipment : RawObjectController
{
    /// <summary>How long the clip "Open" takes until the lid flies up.</summary>
    const float WindUpSeconds = 0.9f;

    const float SettleSeconds = 0.6f, Distance = 4.8f, Pitch = 16;

    static readonly Vector3 place = new(0, 0, -2000), focus = new(0, 0.88f, 0), chestRotation = new(0, 196, 0);

    static readonly AnimatorPlan cameraPlan = new(
        Enum.GetValues<AnimationStateCamera>().Select(state => new AnimatorState($"{state}", CameraClip(state))),
        Enum.GetNames<AnimationStateCamera>().Select(name => new AnimatorTransition(null, name, name)));

    Animator cameraAnimator = null!;
    ChestViewComponent chest = null!;

    /// <summary>The lid is open, and a prize may come out.</summary>
    public ISignalSubsribe ShowCard => chest.ChestIsOpen;

    /// <summary>In a template: the rig's picture, best a square. The chest stands in its lower half, with room for the light above.</summary>
    public static RawImageObjectSetter AddPreview(UiRect parent) => RawImageObjectSetter.Add(parent, "ChestRig", () =>
    {
        var rig = new SceneObject("ChestRig");
        var camera = RawImageObjectHelper.AddCamera(rig, default).Object;
        Pose(camera, AnimationStateCamera.Idle, 0);
        rig.Add(new ChestHelperEquipment { cameraAnimator = camera.Add(new Animator { Plan = cameraPlan, RealTime = true }) });
        return rig.Add<RawImageObjectHelper>().Object;
    });

    public void Initialize(Lifetime lifetime, ChestType type)
    {
        Initialize(lifetime);
        Transform.Position = place;
        chest = RawImageObjectHelper.Show(ChestViewComponent.Template(type), Transform);
        chest.Transform.LocalEuler = chestRotation;
        chest.Init(lifetime);
    }

    public void PlayAnimationStateCamera(AnimationStateCamera state) => cameraAnimator.Trigger($"{state}");

    public void PlayAnimationStateChest(ChestAnimationState state, bool reopening = false) => chest.PlayAnimationState(state, reopening);

    static Clip CameraClip(AnimationStateCamera state) => Clip.Make($"{state}", WindUpSeconds + SettleSeconds, (camera, time) => Pose(camera, state, time));

    /// <summary>It creeps up and round while the chest rattles, and is thrown back when the lid opens.</summary>
    static void Pose(SceneObject camera, AnimationStateCamera state, float time)
    {
        var tension = time < WindUpSeconds ? Ease.InOutSine.At(time / WindUpSeconds) : 1 - Ease.OutBack.At((time - WindUpSeconds) / SettleSeconds);
        var swing = tension * (int)state;
        camera.Transform.LocalEuler = new(Pitch + 1.5f * swing, 7 * swing, 0);
        camera.Transform.LocalPosition = focus - Vector3.Transform(Vector3.UnitZ, camera.Transform.LocalRotation) * (Distance - 0.22f * swing);
    }
}
