using System.Numerics;
using Platform;

namespace Game.Worlds.Components.Enemies;

/// <summary>A character whom the hero meets between the fights. It enters when the camera first sees its place, and greets with a bubble.</summary>
public sealed class LevelInteractiveNpcComponent : LevelEnemyComponent, ILateUpdate
{
    const float DialogSeconds = 0.5f, FadeSeconds = 2;

    SpeechBubbleComponent? dialog;
    Camera worldCamera = null!, uiCamera = null!;

    /// <summary>Where the tip of the bubble is.</summary>
    public Transform DialogAnchor { get; init; } = null!;

    public Vector3 DialogScale { get; init; } = Vector3.One;
    public string GreetingTerm { get; init; } = "";

    /// <param name="bubble">Goes back to its pool with this view.</param>
    /// <param name="fadesIn">For one who comes while a boss is still falling: he must not steal the show.</param>
    public void Init(Camera worldCamera, Camera uiCamera, SpeechBubbleComponent? bubble, bool fadesIn)
    {
        this.worldCamera = worldCamera;
        this.uiCamera = uiCamera;
        dialog = bubble;
        dialog?.Text.Text = ScriptLocalization.Get(GreetingTerm);
        IsVisible = false;
        StartRoutine(AppearWhenSeen(worldCamera, new Box(Transform.Position + new Vector3(0, 0, 2), Vector3.One), fadesIn ? FadeSeconds : 0));
    }

    public void ShowDialog()
    {
        // The bars of the monsters who came with the character lie behind it.
        dialog?.Transform.MoveLast();
        dialog?.Transform.LocalScale = Vector3.Zero;
        ScaleDialog(DialogScale, Ease.InBounce);
    }

    public void HideDialog() => ScaleDialog(Vector3.Zero, Ease.OutBounce);

    /// <summary>The battle stands still from now on, so the answer is played in real time.</summary>
    public void Interact()
    {
        StopRoutines();
        IsVisible = true;
        ShowFaint(1);
        Animator!.RealTime = true;
        PlayAnimation(AnimStateEnemy.Attack);
        BattleSounds.Play(AudioId.OutOfBattleInteraction, Transform.Position.X);
        HideDialog();
    }

    public override void Die(Action<Clip?> callback)
    {
        Animator!.RealTime = false;
        HideDialog();
        FadeAway();
    }

    public override void Dispose()
    {
        dialog?.ReturnToPool();
        dialog = null;
        base.Dispose();
    }

    public void LateUpdate() => dialog?.Transform.PlaceOver(DialogAnchor.Position, worldCamera, uiCamera);

    public override void Reset()
    {
        base.Reset();
        ShowFaint(1);
    }

    void ShowFaint(float opacity) => Skin?.Material.Set("_Tint", Colour.White.Fade(opacity));

    IEnumerator<Wait> AppearWhenSeen(Camera camera, Box place, float fadeSeconds)
    {
        do
            yield return Wait.Frame;
        while (!camera.Sees(place));

        IsVisible = true;
        Appear();
        for (var time = 0f; time < fadeSeconds; time += Clock.FrameTime)
        {
            ShowFaint(time / fadeSeconds);
            yield return Wait.Frame;
        }
        ShowFaint(1);
        yield return Wait.Seconds(DialogSeconds);
        ShowDialog();
    }

    void ScaleDialog(Vector3 scale, Ease ease)
    {
        if (dialog == null)
            return;

        Motions.KillAll(dialog.Transform);
        Motions.Scale(dialog.Transform, scale, DialogSeconds).Ease(ease).On(MotionClock.Real);
    }
}
