using System.Numerics;
using Game.Analytics;
using Game.UI.Presets;
using Game.Utils.Extensions;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Talents;
using Platform;

namespace Game.UI.Views;

/// <summary>A talent on the wheel. It is muted until it is learned; from then on a tap tells what it gives.</summary>
public sealed class TalentItem : APropertyBindableBehaviour
{
    public const float Size = 176, GrowSeconds = 1;

    const string AnalyticsCodes = "SPRBIEC";

    [Inject] readonly TalentIconPreset preset = null!;
    [Inject] readonly UserTalentController talents = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;

    TalentData data = null!;
    CanvasGroup group = null!;
    Tooltip tooltip = null!;
    RarityLight starGrowEffect = null!;

    public required TalentType TalentKind { get; init; }

    public string Name => TalentKind.GetLocalizedName();
    public string Description => string.Format(
        TalentKind.GetLocalizedDescription(), data.IsMaxed ? ParameterValue : $"{ParameterValue} <color=#84ff00>+{NextLevelParameterValue}</color>");
    public string ParameterValue => $"\n {talents.ValueText(TalentKind, data.Level)}";
    public string NextLevelParameterValue => talents.GainText(TalentKind, data.Level, Math.Min(data.LevelMax, data.Level + 1));
    public Sprite? Icon => preset.GetSprite(TalentKind);
    public string LevelText => data.IsMaxed ? ScriptLocalization.LevelMax : $"{data.Level}";
    public bool IsLearned => data.Level > 0;

    public void Init(TalentData shown)
    {
        data = shown;
        tooltip.Object.Get<Graphic>()!.IsHitTarget = IsLearned;
        MakeBindReadyAndRebindAll();
    }

    /// <summary>While the arrow turns, only the talent that it points at is bright.</summary>
    public void Highlight(bool isBright)
    {
        Motions.KillAll(group);
        Motions.Fade(group, isBright ? 1 : 0.3f, isBright ? 0.2f : 0.3f).On(MotionClock.Real);
    }

    /// <summary>Swells in a burst of stars, and shows its new level at the height of it.</summary>
    public Sequence DoResize(TalentData grown) => Motions.Sequence()
        .Call(ShowSelectEffect)
        .Then(Motions.Scale(Transform, 1.3f, GrowSeconds * 0.6f).Ease(Ease.OutBack))
        .Call(() => Init(grown))
        .Then(Motions.Scale(Transform, 1, GrowSeconds * 0.4f).Ease(Ease.OutBounce));

    public void HideSelectEffect() => starGrowEffect.Stop();

    /// <summary>The burst of stars alone, from its beginning.</summary>
    public void ShowSelectEffect() => starGrowEffect.Play(RarityKind.Legendary);

    /// <summary>Offered to templates: the same after some seconds.</summary>
    public void ShowStarGrowEffect(float delay) => TweenTimers.StartTimer(delay, ShowSelectEffect).On(MotionClock.Real);

    protected override void Build(UiRect root)
    {
        root.Named($"Talent{TalentKind}");
        group = root.Object.Add<CanvasGroup>();
        var glow = root.AddPart("Glow").Fill();
        glow.LocalScale = new Vector3(0.4f, 0.4f, 1);
        starGrowEffect = RarityLight.Add(glow);

        var medal = root.AddPicture("frame/round").Fill();
        medal.Rect.AddPicture(() => Icon).Fill(30, 30, 30, 30);
        tooltip = new Tooltip { Offset = new(0.5f, 1.15f), OnClick = SendAnalytics };
        medal.MuteIf(() => !IsLearned).Bind(tooltip, () => Description);
        root.AddText(() => Name, Theme.Label, Alignment.Top, wraps: true).AlongBottom(-86, 84, margin: -26);
        root.WithBadge(() => IsLearned ? LevelText : null, EButtonColor.Green);
    }

    void SendAnalytics() => analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.PerksInfo, $"{AnalyticsCodes[(int)TalentKind]}{data.Level}");
}
