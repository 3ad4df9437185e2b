using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Worlds;
using Platform;

namespace Game.UI.Views;

/// <summary>For developers: the last hits that the hero has taken and dealt.</summary>
public sealed class DamageStatisticsHUD : UIView, IUIOverlay, IUpdate
{
    [Inject] readonly CheatSettingModel cheats = null!;
    [Inject] readonly IWorldControl world = null!;

    public bool IsShown => cheats.BattleDamageStatisticsEnabled;
    public string BattleDamageStatisticsText { get; private set => Change(ref field, value); } = "";

    public void Update()
    {
        if (!HasContent || !IsShown)
            return;

        var state = world.GetState();
        BattleDamageStatisticsText = $"BattleDamageBuffer\n{Describe("Taken", state?.DamageTakenBuffer)}\n{Describe("Done", state?.DamageDoneBuffer)}";
    }

    protected override void Build(UiRect root)
    {
        WindowType = WindowType.Overlay;
        root.AddText(() => BattleDamageStatisticsText, Theme.Label, Alignment.TopLeft).Anchor(Alignment.Left, 36, -240, 600, 260).ShowIf(() => IsShown);
    }

    protected override void OnOpen() => cheats.OnBattleDamageStatisticsEnabledChanged.Subscribe(Lifetime, _ => RebindAll());

    static string Describe(string name, int[]? hits) => $"{name} {hits?.Sum() ?? 0}\n[{string.Join(",", hits ?? [])}]";
}
