using Game.UI.Base.Controllers;
using Game.UI.Views;
using Platform;
using Settings.Game.Entity;
using Settings.Game.Enums;

namespace Game.UI;

/// <summary>Something that explains itself in a bubble.</summary>
public interface IInformer
{
    bool IsInformerActive { get; }
    bool IsInformerButtonInteractable { get; }

    /// <param name="button">What was tapped; the bubble points at it.</param>
    void OnInformerClick(UiRect button);
}

/// <summary>A cell with a reward that may need a word of explanation.</summary>
public abstract class LootHintBehaviour : ALifetimeInitializeBindableBehaviour, IInformer
{
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly UIController uiController = null!;

    public LootDescriptor? LootDescriptor { get; private set; }

    public virtual bool IsInformerActive => LootDescriptor is { } loot && (loot.Type is LootItemType.SpecificItem or LootItemType.Xp || loot.IsEquipment());
    public virtual bool IsInformerButtonInteractable => true;

    public void InitHint(LootDescriptor loot, bool rebindAll)
    {
        LootDescriptor = loot;
        if (rebindAll)
            MakeBindReadyAndRebindAll();
    }

    public virtual void OnInformerClick(UiRect button)
    {
        uiController.Get<BubbleHintPopUp>()?.CloseSelf();
        if (!IsInformerButtonInteractable)
            return;

        var isExperience = LootDescriptor?.Type == LootItemType.Xp;
        uiConfig.BubbleHintPopUp.Open(new BubbleHintPopUpData
        {
            IsEmpty = isExperience,
            BubbleText = isExperience ? ScriptLocalization.Shop_Exp_Hint_text : null,
            clickedButtonRect = button,
            lootDescriptor = LootDescriptor,
        });
    }
}
