using Game.UI.Components;
using Game.Worlds;
using Platform;

namespace Game.UI;

/// <summary>The name and the health of a room's bosses, for as long as they live.</summary>
public sealed class BossBar : APropertyBindableBehaviour
{
    public const float Width = 740, Height = 56;

    /// <summary>The width that the skull covers; the bar begins beyond it, so that the last of his health still shows.</summary>
    const float SkullWidth = 46;

    [Inject] readonly UIBarController bossBars = null!;

    UIBarComponent bar = null!;
    Lifetime? bossLifetime;

    public bool IsBoss => bossLifetime is { IsTerminated: false };
    public string BossName => bossBars.Title;

    public void Init(Lifetime lifetime)
    {
        bossBars.OnInit.Subscribe(lifetime, Show);
        bossBars.OnHealthSetup.Subscribe(lifetime, SetHealth);
        bossBars.OnCurrentHealthChange.Subscribe(lifetime, ChangeHealth);
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        var boss = root.AddPart("Boss").Fill().ShowIf(() => IsBoss);
        bar = boss.AddPart<UIBarComponent>().Fill(left: SkullWidth);
        boss.AddText(() => BossName, Theme.Heading).AlongTop(-62, 56);
        boss.AddIcon("mark/skull", -6, 26, 116);
    }

    void Show(Lifetime lifetime, int max)
    {
        bossLifetime = lifetime;
        RebindAll();
        bar.Init(lifetime, max, max);
        lifetime.AddAction(() => RaisePropertyChanged(nameof(IsBoss)));
    }

    void SetHealth(int current, int total)
    {
        bar.Max = total;
        bar.Current = current;
    }

    void ChangeHealth(int delta)
    {
        if (IsBoss)
            bar.Current += delta;
    }
}
