using System.Numerics;
using Platform;

namespace Game.Worlds.Components.Enemies;

/// <summary>A character whom the hero meets between the fights. It enters when the camera first sees its place, and greets with a bubble.</summary>
public sealed class LevelInteractiveNpcComponent : LevelEnemyComponent
{
    const float DialogSeconds = 0.5f;

    public Transform Dialog { get; init; } = null!;
    public Vector3 DialogScale { get; init; } = Vector3.One;
    public Label Greeting { get; init; } = null!;
    public string GreetingTerm { get; init; } = "";

    public void Init(Camera worldCamera)
    {
        Greeting.Text = ScriptLocalization.Get(GreetingTerm);
        IsVisible = false;
        StartRoutine(AppearWhenSeen(worldCamera, new Box(Transform.Position + new Vector3(0, 0, 2), Vector3.One)));
    }

    public void ShowDialog()
    {
        Dialog.LocalScale = Vector3.Zero;
        ScaleDialog(DialogScale, Ease.InBounce);
    }

    public void HideDialog() => ScaleDialog(Vector3.Zero, Ease.OutBounce);

    /// <summary>The battle stands still from now on, so the answer is played in real time.</summary>
    public void Interact()
    {
        StopRoutines();
        IsVisible = true;
        Animator!.RealTime = true;
        PlayAnimation(AnimStateEnemy.Attack);
        HideDialog();
    }

    public override void Die(Action<Clip?> callback)
    {
        Animator!.RealTime = false;
        HideDialog();
        FadeAway();
    }

    public override void Reset()
    {
        base.Reset();
        Motions.KillAll(Dialog);
        Dialog.LocalScale = Vector3.Zero;
    }

    IEnumerator<Wait> AppearWhenSeen(Camera camera, Box place)
    {
        do yield return Wait.Frame;
        while (!camera.Sees(place));

        IsVisible = true;
        Appear();
        yield return Wait.Seconds(DialogSeconds);
        ShowDialog();
    }

    void ScaleDialog(Vector3 scale, Ease ease)
    {
        Motions.KillAll(Dialog);
        Motions.Scale(Dialog, scale, DialogSeconds).Ease(ease).On(MotionClock.Real);
    }
}
