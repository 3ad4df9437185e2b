using Platform;

namespace Game.Worlds.Components;

/// <summary>
/// Offered to templates: the base of life bars that stand in the scene. One fill jumps to the new health, and a second one follows and so shows what was
/// lost.
/// </summary>
public abstract class WorldLifeBar : LevelActorComponent
{
    public const float DamageAnimationTime = 0.8f;

    public SpriteRenderer Background { get; init; } = null!;
    public SpriteRendererProgressBar ProgressBarMain { get; init; } = null!;
    public SpriteRendererProgressBar ProgressBarSecond { get; init; } = null!;
    public float OffsetFromPlayerY { get; init; }

    protected float HalfWidth => Background.Bounds.Size.X / 2;

    protected void InitFills(float health, float total)
    {
        ProgressBarMain.Init(health, total);
        ProgressBarSecond.Init(health, total);
    }

    protected void ShowHealth(float health, float seconds)
    {
        ProgressBarMain.Value = health;
        ProgressBarSecond.AnimateChangeValue(health, seconds);
    }

    protected void FadeSprites(float seconds)
    {
        List<SpriteRenderer> sprites = [];
        Object.GetAll(sprites, Find.Children);
        foreach (var sprite in sprites)
            Motions.Fade(sprite, 0, seconds);
    }
}
