using System.Numerics;
using Game.UI;
using Platform;

namespace Game;

/// <summary>The show of the splash: the name pops up, an arrow flies into its target and quivers, then all goes dark.</summary>
sealed class SplashPicture
{
    public const float Seconds = 1.2f;

    // The arrow leaves on the last note of the jingle's tune and hits on its bell.
    const float ShotAt = 0.52f, HitAt = 0.68f;

    const float PopSeconds = 0.45f, LightenSeconds = 0.2f, DarkenSeconds = 0.2f;

    /// <summary>When everything has arrived and stands still.</summary>
    public const float RestsAt = Seconds - DarkenSeconds;

    /// <summary>Where the arrow comes from, seen from its target.</summary>
    static readonly Vector2 bow = new(800, 1208);

    readonly Logo logo;
    readonly Image burst, dark;
    readonly Vector2 target;

    public SplashPicture(UiRect screen)
    {
        screen.AddNight(above: 40);
        logo = Logo.Add(screen.AddStage("Stage"), 540, 1030, 900);
        target = logo.Arrow.Anchored;
        burst = logo.Name.AddPicture("effect/ring").Anchor(Alignment.TopLeft, 0, 0, 420, 420);
        burst.Rect.Pivot = new(0.5f);
        burst.Rect.Anchored = target;
        dark = screen.AddShade();
        Pose(0);
    }

    public void Pose(float time)
    {
        var sinceHit = MathF.Max(0, time - HitAt);
        var quiver = MathF.Sin(sinceHit * 46) * MathF.Exp(-sinceHit * 6);
        logo.Name.LocalScale = new(Ease.OutBack.At(Share(time, 0, PopSeconds)) - 0.03f * quiver);

        logo.Arrow.Object.Active = time >= ShotAt;
        logo.Arrow.Anchored = target + bow * (1 - Share(time, ShotAt, HitAt - ShotAt));
        logo.Arrow.LocalEuler = new(0, 0, 14 * quiver);

        var spread = Ease.OutCubic.At(Share(time, HitAt, 0.5f));
        burst.Rect.LocalScale = new(spread);
        burst.Colour = Theme.Cream.Fade(1 - spread);

        dark.Colour = Theme.Ink.Fade(MathF.Max(1 - Share(time, 0, LightenSeconds), Share(time, Seconds - DarkenSeconds, DarkenSeconds)));
    }

    /// <summary>From 0 to 1 over some seconds.</summary>
    static float Share(float time, float start, float seconds) => Math.Clamp((time - start) / seconds, 0, 1);
}
