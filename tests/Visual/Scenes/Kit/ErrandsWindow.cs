/*
 * Shows a window of errands built from the kit's bound parts, with sample data. KitWindow creates
 * ErrandsWindow and sets its Errands; the bindings turn each Errand into an ErrandRow. The parts
 * read their values through lambdas, so a change is made by setting a property or calling Init
 * again, not by touching the parts.
 */
using Game.UI;
using Game.UI.Base.Components;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Visual.Scenes;

/// <summary>The model window of the guide in <c>src/Client/Ui</c>. Keep the two alike.</summary>
sealed class ErrandsWindow : UIView
{
    /// <summary>
    /// Null shows the waiting state, an empty list the empty state, and anything else rows.
    /// </summary>
    public List<Errand>? Errands { get; set => Change(ref field, value); }
    public int Tab { get; set => Change(ref field, value); }

    protected override void Build(UiRect root)
    {
        var frame = root.AddWindowFrame(() => "Errands", EButtonColor.Green, "menu/quests");
        frame.Header.AddTimerPill(() => TimeSpan.FromHours(7.4));

        var tabs = frame.AddTabs().BindTwoWay(() => Tab, tab => Tab = tab);
        tabs.AddTab(() => "Today");
        tabs.AddTab(() => "This week").WithBadge(() => 2);

        frame.Body.AddScrollColumn().BindList(() => Errands, (ErrandRow row, Errand errand) => row.Init(errand));
        frame.Body.AddWaitingState().ShowIf(() => Errands == null);
        frame.Body.AddEmptyState("menu/quests", () => "All done. More tomorrow!").ShowIf(() => Errands is []);
        // Pressing it empties the list, which brings up the empty state.
        frame.Footer.AddPriceButton(() => Price.Crystals(20), () => Errands = []).EnableIf(() => !SpinnerActive);
    }
}

sealed class ErrandRow : APropertyBindableBehaviour
{
    /// <summary>
    /// Null until Init has run, and the bindings in Build read it.
    /// </summary>
    Errand errand = null!;

    public void Init(Errand shown)
    {
        // Must be set before the rebinding on the next line, which reads it.
        errand = shown;
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        var row = root.AsListRow(() => errand.State, height: 176);
        row.AddRewardCell().PreferredSize(136, 136).Bind(() => errand.Reward);
        row.AddRowTitle(() => errand.Title).AddProgressBar(() => (errand.Done, errand.Goal));
        // Claiming gives this row a copy marked Done; the Errand in the window's list stays as it
        // was.
        row.AddClaimButton(() => errand.State, () => Init(errand with { State = RowState.Done }));
    }
}

/// <summary>
/// State is given on its own and not worked out from Done and Goal, so samples must keep them in
/// line.
/// </summary>
sealed record Errand(string Title, int Done, int Goal, CardFace Reward, RowState State = RowState.Plain);

sealed class KitWindow : VisualScene
{
    public override void Build()
    {
        var window = UiTemplate.Screen("Kit", "Default").AddPart<ErrandsWindow>().Fill();
        CardFace gold = new(Sprite.Of("currency/gold-bag"), RarityKind.Gold, "400"), key = new(Sprite.Of("key/rare"), RarityKind.Rare, "1");
        // The window is bound while Errands is still null, so the list below arrives as a change.
        window.MakeBindReadyAndRebindAll();
        window.Errands =
        [
            new("Defeat 100 monsters", 100, 100, gold, RowState.Ready),
            new("Open three chests", 1, 3, key),
            new("A row of one's own", 7_400, 25_000, key, RowState.Own),
            new("Upgrade an item", 0, 1, gold),
            new("Roll a talent", 1, 1, gold, RowState.Done),
            new("Win a mission without being hit once", 1, 1, key, RowState.Done),
            new("Collect 2 000 gold", 2000, 2000, gold, RowState.Done),
        ];
    }
}
