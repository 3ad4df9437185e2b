using Platform;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>A panel for each kind of chest.</summary>
public sealed class ChestBankTab : ATab
{
    readonly List<ChestPanel> panels = [];

    /// <summary>The kinds of chests that are sold, from the plainest on.</summary>
    public static ChestType[] Kinds { get; } = [.. Enum.GetValues<ChestType>().Where(type => type != ChestType.Tutor)];

    protected override void Build(UiRect root)
    {
        var shelves = root.AsShopSection(EButtonColor.Gold, () => ScriptLocalization.Bank_Chests).AddShelves(ChestPanel.Height);
        foreach (var type in Kinds)
            panels.Add(shelves.AddPart(new ChestPanel { ChestType = type }).Named($"{type}Chest"));
    }

    protected override void OnLifetimeInitialized()
    {
        foreach (var panel in panels)
            panel.SetLifetime(Lifetime!);
        MakeBindReadyAndRebindAll();
    }
}
