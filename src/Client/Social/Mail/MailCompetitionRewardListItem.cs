using Platform;
using Settings.Game.Entity;

namespace Game.UI.Views;

/// <summary>What is attached to a mail, as reward cells.</summary>
public sealed class MailCompetitionRewardListItem : ALifetimeInitializeBindableBehaviour
{
    const float Cell = 128;

    public LootDescriptor[] LootCollection { get; private set; } = [];

    public void Init(Lifetime lifetime, LootDescriptor[] rewards)
    {
        SetLifetime(lifetime);
        LootCollection = rewards;
        MakeBindReadyAndRebindAll();
    }

    /// <summary>Adds the cells with the claim button beside them, as the last line of a card.</summary>
    public static MailCompetitionRewardListItem AddTo(UiRect card, Func<bool> isShown, Func<RowState> state, Action claim)
    {
        var line = card.AddRow(16).ShowIf(isShown);
        line.Object.Get<HorizontalGroup>()!.Stretches = false;
        var rewards = line.AddPart<MailCompetitionRewardListItem>().PreferredSize(4 * (Cell + 10), share: 1);
        line.AddClaimButton(state, claim);
        return rewards;
    }

    protected override void Build(UiRect root)
    {
        root.Object.Add(new VerticalGroup { Stretches = false, Alignment = Alignment.TopLeft });
        root.AddGrid(4, Cell, Cell, 10).BindList(() => LootCollection, (LootItem cell, LootDescriptor loot) => cell.Init(loot));
    }

    protected override void OnLifetimeInitialized() { }
}
