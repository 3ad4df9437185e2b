using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI.Views;

/// <summary>The large card on which a new item is revealed. It rises face down and spins, the longer the rarer it is, and lands in its light.</summary>
public sealed class PrizeCard : Component
{
    const float Width = 400, Height = 500, Rise = 520, SettleSeconds = 0.4f;

    static readonly AnimatorPlan plan = new(
        [new("Hidden", null), .. Enum.GetValues<RarityKind>().Select(rarity => new AnimatorState($"{rarity}", ClipOf(rarity)))]);

    UiRect card = null!;
    Image front = null!, back = null!, icon = null!;
    RarityLight light = null!;
    RarityKind rarity;

    public WinningCardComponent Events { get; private set; } = null!;

    public static PrizeCard Add(UiRect parent)
    {
        var root = parent.AddPart("Prize");
        var prize = new PrizeCard { light = RarityLight.Add(root) };
        prize.card = root.AddPart("Float").Fill().Floats(0, 8, 3).AddPart("Card").Anchor(Alignment.Centre, 0, 0, Width, Height);
        prize.back = prize.card.AddPicture("prize/back").Fill();
        prize.front = prize.card.AddPicture("prize/common").Fill();
        prize.icon = prize.front.Rect.AddIcon("loot/equipment", Width / 2, Height / 2 - 4, 290);
        prize.card.Object.Active = false;
        prize.Events = root.Object.Add<WinningCardComponent>();
        root.Object.Add(new Animator { Plan = plan, RealTime = true });
        return root.Object.Add(prize);
    }

    public void Reveal(Sprite? sprite, RarityKind shown)
    {
        rarity = shown;
        icon.Sprite = sprite;
        front.Sprite = Sprite.Of($"prize/{(shown < RarityKind.Common ? RarityKind.Common : shown).Material()}");
        light.Stop();
        Pose(0);
        card.Object.Active = true;
        Events.PlayAnimation(Animator.Hash($"{shown}"));
        UiSound.Play(RarityLight.SoundOf(shown));
    }

    /// <summary>An event of the clip.</summary>
    public void Land() => light.Play(rarity);

    static int Turns(RarityKind rarity) => 1 + Math.Max(0, rarity - RarityKind.Common) / 2;
    static float SpinSeconds(RarityKind rarity) => 0.45f + 0.13f * Math.Max(0, rarity - RarityKind.Common);

    static Clip ClipOf(RarityKind rarity)
    {
        var landing = SpinSeconds(rarity);
        var clip = Clip.Make($"Prize{rarity}", landing + SettleSeconds, (prize, time) => prize.Get<PrizeCard>()!.Pose(time));
        clip.Events.Add(new(landing, nameof(Land)));
        clip.Events.Add(new(landing + 0.1f, nameof(WinningCardComponent.ShowDescription)));
        clip.Events.Add(new(clip.Length, nameof(WinningCardComponent.FinishAnimPrizeCardEvent)));
        return clip;
    }

    void Pose(float time)
    {
        var spin = MathF.Min(1, time / SpinSeconds(rarity));
        var settling = Math.Clamp((time - SpinSeconds(rarity)) / SettleSeconds, 0, 1);
        var size = float.Lerp(0.25f, 1, Ease.OutCubic.At(spin)) + 0.2f * MathF.Sin(settling * MathF.PI) * (1 - settling);

        // Only the last half turn shows the face: before it, both sides are backs.
        var halfTurnsLeft = (2 * Turns(rarity) - 1) * (1 - spin);
        front.Object.Active = halfTurnsLeft < 0.5f;
        back.Enabled = !front.Object.Active;
        card.LocalScale = new(size * MathF.Abs(MathF.Cos(halfTurnsLeft * MathF.PI)), size, 1);
        card.Anchored = new(0, -Rise * (1 - Ease.OutBack.At(spin)));
    }
}
