using Game.Shop;
using Game.Utils.Extensions;
using Platform;
using Settings.Game;
using Settings.Game.Enums;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>The chest for all tasks of a quest. Its claim gives a key, with which the chest is opened at once.</summary>
public sealed class QuestItem : APropertyBindableBehaviour
{
    public const float Height = 250;

    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly GameSettingsCache settingsCache = null!;
    [Inject] readonly QuestController quests = null!;
    [Inject] readonly UIHudEffectBlocker effectBlocker = null!;
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    QuestDto quest = null!;

    public ChestType RewadrChestType { get; private set; }
    public int CompletedTasks => quest.Tasks.Count(task => task.IsClaimed);
    public RowState State => quest.IsClaimed ? RowState.Done : CompletedTasks == quest.Tasks.Count ? RowState.Ready : RowState.Plain;

    public void Init(QuestDto shown)
    {
        quest = shown;
        var loot = settings.Quests.Find(row => row.Id == quest.DescriptorId) is { } descriptor ? settingsCache.GetLootByBundle(descriptor.Reward) : null;
        var key = loot?.Find(entry => entry.Type is >= LootItemType.UncommonKey and <= LootItemType.MythicKey);
        RewadrChestType = key == null ? ChestType.Common : (ChestType)(key.Type - LootItemType.CommonKey);
        MakeBindReadyAndRebindAll();
    }

    /// <summary>The key does not fly to the top bar, as it is spent at once.</summary>
    public void ClaimQuest()
    {
        if (quests.ClaimQuest(quest.DescriptorId) is not { } claim)
            return;

        effectBlocker.Block();
        var offer = bank.GetDearestChestOffer(RewadrChestType);
        if (offer == null)
            Log.Write(LogType.Error, "[QuestItem] rewardId: chest offer is null");
        claim.Subscribe(result =>
        {
            if (result.IsSuccess && offer != null)
                bank.BuyChestOffer(offer, delta => bank.ShowChestPrizes(delta, offer, isOpeningWithKey: true, isQuestChest: true));
            effectBlocker.Release();
        });
    }

    public void OpenChestInfo() => uiConfig.ChestDropInfoPopup.Open();

    protected override void Build(UiRect root)
    {
        root.AsListRow(() => State == RowState.Plain ? RowState.Own : State, Height);
        var stage = root.AddPart("Chest").PreferredSize(200, 200);
        stage.OnTap(OpenChestInfo, AudioId.ChestLobby);
        stage.AddRays(Colour.White, count: 10).Fill(-50, -50, -50, -50).ShowIf(() => State != RowState.Done);
        stage.AddPicture(() => Sprite.Of($"shop/chest-{RewadrChestType.Material()}")).Fill().MuteIf(() => State == RowState.Done);
        root.AddRowTitle(() => ScriptLocalization.Quests_Reward).AddProgressBar(() => (CompletedTasks, quest.Tasks.Count));
        root.AddClaimButton(() => State, ClaimQuest).Named("Claim quest");
    }
}
