using System.Numerics;
using Game.Core;
using Game.Utils.ExtensionMethods;
using Platform;

namespace Client.Tests.Core;

public class MotionTests : Trial
{
    [Fact]
    public void A_motion_and_its_lifetime_end_together()
    {
        var scope = Lifetime.Eternal.DefineNested();
        var (value, kills) = (0f, 0);
        Motion Start() => Motions.Value(0f, 10f, 1, x => value = x).Killed(() => kills++);

        var motion = Start().ToLifetime(scope.Lifetime, complete: true);
        motion!.Kill();
        Start().ToLifetime(scope.Lifetime, complete: true);
        scope.Terminate();
        Assert.Equal((10f, 2), (value, kills));

        var late = Start();
        Assert.Null(late.ToLifetime(scope.Lifetime).Ease(Ease.Linear));
        Assert.True(late.IsActive);
    }

    [Fact]
    public void A_shake_that_is_cut_off_leaves_nothing_tilted()
    {
        var shaken = new SceneObject("shaken").Transform;
        var scope = Lifetime.Eternal.DefineNested();
        scope.Lifetime.CameraShake(shaken, 1, 10);
        Pass(0.25);
        Assert.NotEqual(Quaternion.Identity, shaken.Rotation);
        scope.Terminate();
        Assert.Equal(Quaternion.Identity, shaken.Rotation);
    }

    [Fact]
    public void A_shaken_camera_keeps_what_it_was_turned_meanwhile()
    {
        var camera = new SceneObject("camera").Add(new Camera());
        camera.Transform.SetParent(new SceneObject("carrier").Transform, keepWorld: false);
        var scope = Lifetime.Eternal.DefineNested();
        scope.Lifetime.CameraShake(camera, 0.5f, 10);
        var turned = camera.Transform.LocalRotation = Quaternion.CreateFromYawPitchRoll(0, 0.1f, 0);
        Pass(0.25);
        Assert.NotEqual(turned, camera.Transform.Rotation);
        Pass(0.5);
        Assert.Equal(turned, camera.Transform.Rotation);
    }

    [Fact]
    public void A_tweener_runs_once_tells_its_end_and_can_be_taken_up_again()
    {
        var target = new SceneObject("target");
        var ends = 0;
        Clock.Scale = 0;
        var tweener = TweenValue.Begin(target, 0.5f, 2, 4);
        tweener.onFinishedAction = () => ends++;
        Pass(0.25);
        Assert.Equal(3, tweener.value, 1);
        Pass(0.5);
        Assert.Equal((4f, false, 1), (tweener.value, tweener.Enabled, ends));

        Assert.Same(tweener, TweenValue.Begin(target, 0.1f, 0, 1));
        Pass(0.5);
        Assert.Equal((1f, 2), (tweener.value, ends));
    }
}
