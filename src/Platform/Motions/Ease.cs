namespace Platform;

/// <summary>The ready curves by which things move.</summary>
public enum Ease
{
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InCirc, OutCirc, InOutCirc,
    InExpo, OutExpo, InOutExpo,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,
    InFlash, OutFlash, InOutFlash,
}

public static class Eases
{
    /// <summary>How far back curves swing beyond their ends.</summary>
    const float Overshoot = 1.7f;

    /// <summary>How often flashing curves come and go.</summary>
    const int Flashes = 3;

    /// <summary>How much of a movement is done when a part of its time has passed; both run from 0 to 1.</summary>
    public static float At(this Ease ease, float time)
    {
        time = Math.Clamp(time, 0, 1);
        if (ease == Ease.Linear)
            return time;

        var family = (Ease)(((int)ease - 1) / 3 * 3 + 1);
        return (((int)ease - 1) % 3) switch
        {
            0 => In(family, time),
            1 => 1 - In(family, 1 - time),
            _ => time < 0.5f ? In(family, time * 2) / 2 : 1 - In(family, 2 - time * 2) / 2,
        };
    }

    static float In(Ease family, float time) => family switch
    {
        Ease.InSine => 1 - MathF.Cos(time * MathF.PI / 2),
        Ease.InQuad => time * time,
        Ease.InCubic => time * time * time,
        Ease.InCirc => 1 - MathF.Sqrt(1 - time * time),
        Ease.InExpo => time <= 0 ? 0 : MathF.Pow(2, 10 * (time - 1)),
        Ease.InBack => time * time * ((Overshoot + 1) * time - Overshoot),
        Ease.InBounce => 1 - Bounce(1 - time),
        _ => Flash(time),
    };

    /// <summary>Falls, and springs up three times, lower each time.</summary>
    static float Bounce(float time)
    {
        const float width = 2.75f;
        const float steepness = width * width;
        var (middle, floor) = (time * width) switch
        {
            < 1 => (0f, 0f),
            < 2 => (1.5f, 0.75f),
            < 2.5f => (2.25f, 0.9375f),
            _ => (2.625f, 0.984375f),
        };
        var aside = time - middle / width;
        return steepness * aside * aside + floor;
    }

    /// <summary>Goes to the end and back, and stays at the end the last time.</summary>
    static float Flash(float time)
    {
        var step = time * Flashes;
        var whole = Math.Min((int)step, Flashes - 1);
        var part = whole % 2 == 0 ? step - whole : 1 - (step - whole);
        return part * part;
    }
}
