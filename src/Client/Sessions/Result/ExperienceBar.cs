using Platform;

namespace Game.UI;

/// <summary>The account's experience between the stars of its level and of the next one. It moves in real time.</summary>
public sealed class ExperienceBar : APropertyBindableBehaviour
{
    const float FillDelay = 1, FillSeconds = 1, StarSize = 132, StarPulseSeconds = 0.25f;

    UiRect nextStar = null!;
    Rays starLight = null!;

    int Level { get; set; }
    int NextLevel { get; set; }
    int Span { get; set; }
    float Value { get; set => Change(ref field, value); }

    public void Show(int level, int nextLevel, int value, int span)
    {
        Level = level;
        NextLevel = nextLevel;
        Span = span;
        Value = value;
        starLight.Object.Active = false;
        MakeBindReadyAndRebindAll();
    }

    public void FillTo(Lifetime lifetime, int value, Action onArrived) =>
        Motions.Value(Value, value, FillSeconds, now => Value = now).Delay(FillDelay).On(MotionClock.Real)
            .Started(() => UiSound.Play(AudioId.ExperienceSelect)).Completed(onArrived).ToLifetime(lifetime);

    /// <summary>The next level has been reached: its star shines and swells.</summary>
    public void Celebrate(Lifetime lifetime, Action onDone)
    {
        UiSound.Play(AudioId.LevelUp);
        starLight.Object.Active = true;
        Motions.Scale(nextStar, 1.2f, StarPulseSeconds).Loops(2, backAndForth: true).On(MotionClock.Real).Completed(onDone).ToLifetime(lifetime);
    }

    protected override void Build(UiRect root)
    {
        // At the top level there is no span, and the bar stays full.
        var bar = root.AddBar("violet").Fill(StarSize / 2, 38, StarSize / 2, 34).Bind(() => Span > 0 ? Value / Span : 1);
        ((UiRect)bar.Transform).AddText(() => Span > 0 ? $"{(int)Value}/{Span}" : ScriptLocalization.MaxHeroLevel, Theme.Number).Fill();
        starLight = root.AddRays(EButtonColor.Gold.Light()).Anchor(Alignment.Right, StarSize, 0, 3 * StarSize, 3 * StarSize);
        AddStar(root, Alignment.Left, () => $"{Level}");
        nextStar = AddStar(root, Alignment.Right, () => $"{NextLevel}").ShowIf(() => Span > 0);
    }

    static UiRect AddStar(UiRect root, Alignment side, Func<string> level)
    {
        var star = root.AddPart("Star").Anchor(side, 0, 0, StarSize, StarSize).AddPicture("currency/experience").Fill().Rect;
        star.AddText(level, Theme.Heading, code: "").Fill(24, 12, 24, 0);
        return star;
    }
}
