using System.Numerics;
using Game.Presets;
using Game.UI.Components;
using Game.Worlds.Components;
using Platform;
using static Game.Worlds.ViewTemplates.ViewTemplate;

namespace Game.Worlds.ViewTemplates;

/// <summary>What the actors put on the interface, over the battle.</summary>
static class OverlayTemplates
{
    const float FlashSeconds = 0.45f, BubbleWidth = 420;

    public static MonoPoolItemReference RingTarget() => Of("RingTarget", root =>
    {
        var handle = root.AddPicture("battle/heading").Anchor(Alignment.Centre, 0, 0, 40, 26);
        handle.Colour = Colour.White.Fade(0.75f);
        return new RingTargetComponent { Handle = handle.Rect, Radius = 0.8f };
    });

    public static MonoPoolItemReference AimIcon() => Of("AimIcon", root =>
    {
        root.AddPicture("battle/alert").Anchor(Alignment.Centre, 62, -104, 50, 56);
        return new TargetEffectComponent();
    });

    public static MonoPoolItemReference LootText() => Of("LootText", root =>
        new LootTypeTextComponent { LootTypeText = root.AddText("", Theme.Label).Anchor(Alignment.Centre, 0, 0, 360, 50), BarOffset = new Vector3(0, 92, 0) });

    public static MonoPoolItemReference SpeechBubble() => Of("SpeechBubble", root =>
    {
        root.SizeDelta = new Vector2(BubbleWidth, 150);
        root.Pivot = new Vector2(0.5f, 0);
        root.AddPicture("battle/speech").Fill();
        root.AddPicture("battle/speech-tail").Place((BubbleWidth - 50) / 2, 141, 50, 40);
        return new SpeechBubbleComponent
        {
            Text = root.AddText("", Theme.Paper with { Size = 46, Weight = FontWeight.Bold }, wraps: true).Fill(22, 12, 22, 12),
        };
    });

    public static MonoPoolItemReference DamageFlash() => Of("DamageFlash", root =>
    {
        root.Fill();
        var edges = root.Object.Add(new RawImage { Texture = RedEdges(), Enabled = false, IsHitTarget = false });
        var flash = new Clip(LevelDamageEffectComponent.Play, FlashSeconds, (_, time) =>
        {
            edges.Colour = Colour.White.Fade(1 - Ease.OutQuad.At(time / FlashSeconds));
            edges.Enabled = time < FlashSeconds;
        });
        var rest = new Clip("Idle", 1, (_, _) => edges.Enabled = false);

        // A fatal hit stops the battle, and the screen must not stay red.
        return new LevelDamageEffectComponent { Animator = root.Object.Add(new Animator { Plan = AnimatorPlan.Of([rest, flash]), RealTime = true }) };
    });

    static MonoPoolItemReference Of(string name, Func<UiRect, MonoPoolItem> build) => new(RegisterPooled($"Overlays/{name}", () =>
    {
        var root = UiRect.New(name);
        return root.Object.Add(build(root));
    }));

    /// <summary>Clear in the middle, red towards the edges.</summary>
    static Texture RedEdges()
    {
        const int size = 64;
        var pixels = new byte[size * size * 4];
        for (var i = 0; i < size * size; i++)
        {
            var outward = Vector2.Abs(new Vector2(i % size, i / size) / (size - 1) * 2 - Vector2.One);
            var distance = MathF.Pow(MathF.Pow(outward.X, 4) + MathF.Pow(outward.Y, 4), 0.25f);
            var strength = Ease.InQuad.At(Math.Clamp((distance - 0.62f) / 0.5f, 0, 1));
            ReadOnlySpan<byte> red = [240, 24, 56, (byte)(strength * 220)];
            red.CopyTo(pixels.AsSpan(i * 4));
        }
        return new Texture(size, size, pixels);
    }
}
