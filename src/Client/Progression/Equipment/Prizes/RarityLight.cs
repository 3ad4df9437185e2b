using System.Numerics;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI.Views;

/// <summary>
/// The light in which a prize appears. Each rarity adds to the one below: a glow, then rays, a wave, rays that turn the other way, a
/// second wave, and ever more sparks.
/// </summary>
public sealed class RarityLight : Component, IUpdate
{
    const int SparksPerGrade = 6, MaxSparks = 36;
    const float Size = 1300, WaveSeconds = 0.7f, SparkSeconds = 1.9f, GoldenAngle = 2.39996f;

    readonly List<Image> sparks = [], waves = [];
    Image glow = null!, flash = null!;
    Rays rays = null!, counterRays = null!;
    Colour colour;
    float startTime;
    int grade;

    /// <summary>Around the middle of the parent; dark until it is played.</summary>
    public static RarityLight Add(UiRect parent)
    {
        var root = parent.AddPart("Light").Anchor(Alignment.Centre, 0, 0, Size, Size);
        var light = new RarityLight { glow = root.AddPicture("effect/glow").Fill() };
        light.counterRays = root.AddRays(Colour.White, count: 8).Fill();
        light.counterRays.Light.Object.Get<Spinner>()!.RotationSpeed = -18;
        light.rays = root.AddRays(Colour.White).Fill();
        for (var i = 0; i < 2; i++)
            light.waves.Add(root.AddPicture("effect/wave").Anchor(Alignment.Centre, 0, 0, 500, 500));
        for (var i = 0; i < MaxSparks; i++)
            light.sparks.Add(root.AddPicture("effect/spark").Anchor(Alignment.Centre, 0, 0, 72, 72));
        light.flash = root.AddPicture("effect/glow").Fill();
        root.Object.Active = false;
        return root.Object.Add(light);
    }

    public static AudioId SoundOf(RarityKind rarity) => rarity switch
    {
        RarityKind.Common or RarityKind.Uncommon => AudioId.RewardGreen,
        RarityKind.Rare => AudioId.RewardBlue,
        RarityKind.Epic => AudioId.RewardViolet,
        RarityKind.Legendary => AudioId.RewardGold,
        RarityKind.Mythic => AudioId.RewardRed,
        _ => AudioId.None,
    };

    public void Play(RarityKind rarity)
    {
        grade = Math.Max(0, rarity - RarityKind.Common);
        colour = rarity.Colour();
        startTime = Clock.RealNow;
        glow.Colour = rays.Colour = colour;
        counterRays.Colour = Colour.Lerp(colour, Colour.White, 0.6f);
        rays.Object.Active = grade >= 1;
        counterRays.Object.Active = grade >= 3;
        foreach (var (index, spark) in sparks.Index())
            spark.Object.Active = index < SparksPerGrade * (grade + 1);
        Object.Active = true;
        Update();
    }

    public void Stop() => Object.Active = false;

    public void Update()
    {
        var time = Clock.RealNow - startTime;
        var growth = Ease.OutBack.At(MathF.Min(1, time / 0.45f));
        Scale(glow, growth * (0.75f + 0.09f * grade));
        Scale(rays, growth * (0.7f + 0.14f * grade));
        Scale(counterRays, growth * (0.5f + 0.12f * grade));
        flash.Enabled = time < 0.4f;
        flash.Colour = Colour.White.Fade(MathF.Max(0, 1 - time / 0.4f));
        foreach (var (index, wave) in waves.Index())
            ShowWave(wave, grade >= 2 + 2 * index ? (time - 0.18f * index) / WaveSeconds : 1);
        foreach (var (index, spark) in sparks.Index())
            ShowSpark(spark, index, time);
    }

    static void Scale(Component part, float scale) => part.Transform.LocalScale = new(scale, scale, 1);

    void ShowWave(Image wave, float share)
    {
        wave.Enabled = share is > 0 and < 1;
        if (!wave.Enabled)
            return;

        wave.Colour = colour.Fade(1 - share);
        Scale(wave, 0.6f + 2.6f * Ease.OutCubic.At(share));
    }

    /// <summary>All fly out together at first; as each has a pace of its own, they then go on as a steady glitter.</summary>
    void ShowSpark(Image spark, int index, float time)
    {
        var variety = index * 0.618f % 1;
        var flights = time / (SparkSeconds * (0.6f + variety));
        var share = flights % 1;
        var (sin, cos) = MathF.SinCos(index * GoldenAngle + (int)flights);
        spark.Rect.Anchored = new Vector2(cos, sin) * (170 + (200 + 45 * grade) * (0.5f + variety / 2) * Ease.OutCubic.At(share));
        spark.Colour = index % 2 == 0 ? Colour.White : colour;
        Scale(spark, (0.5f + variety * 0.7f) * MathF.Sin(share * MathF.PI));
    }
}
