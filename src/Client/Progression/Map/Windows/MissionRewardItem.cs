using Platform;
using Settings.Game.Entity;
using Settings.Game.Enums;

namespace Game.UI.Views;

/// <summary>Something that a mission may give: an amount, or else a chance.</summary>
/// <param name="IsPossible">The most that luck can bring, not what is usual.</param>
public sealed record MissionReward(LootItemType Type, int Amount = 0, double Chance = 0, bool IsPossible = false)
{
    /// <summary>The rewards that the mission has.</summary>
    public static List<MissionReward> Of(CampaignMissionDescriptor mission) => new List<MissionReward>
    {
        new(LootItemType.Gold, mission.HintGoldExpectedAmount),
        new(LootItemType.Gold, mission.HintGoldPossibleAmount > mission.HintGoldExpectedAmount ? mission.HintGoldPossibleAmount : 0, IsPossible: true),
        new(LootItemType.Xp, mission.HintXpAmount),
        new(LootItemType.Crystal, mission.HintCrystalAmount),
        new(LootItemType.SpecificItem, Chance: mission.HintEquipmentChance),
        new(LootItemType.CommonKey, Chance: mission.HintCommonKeyChance),
        new(LootItemType.UncommonKey, Chance: mission.HintUncommonKeyChance),
        new(LootItemType.RareKey, Chance: mission.HintRareKeyChance),
        new(LootItemType.EpicKey, Chance: mission.HintEpicKeyChance),
        new(LootItemType.LegendaryKey, Chance: mission.HintLegendaryKeyChance),
        new(LootItemType.MythicKey, Chance: mission.HintMythicKeyChance),
    }.FindAll(reward => reward.Amount > 0 || reward.Chance > 0);
}

public sealed class MissionRewardItem : LootItem
{
    public const float Height = 224;

    [Inject] readonly IconProvider icons = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    MissionReward reward = null!;

    public override bool IsInformerActive => IsKey || base.IsInformerActive;

    public override string CountText => reward.Chance > 0 ? $"{reward.Chance * 100:0.##}%" : base.CountText;

    public override Sprite? Icon =>
        reward.IsPossible ? Sprite.Of("currency/gold-bag")
            : reward.Type == LootItemType.SpecificItem ? icons.GetIconByLootItemType(LootItemType.Equipment)
            : base.Icon;

    public string Note => reward.Chance > 0 ? ScriptLocalization.Mission_Start_Chance : reward.IsPossible ? ScriptLocalization.Mission_WithLuck : "";

    bool IsKey => LootType is >= LootItemType.CommonKey and <= LootItemType.MythicKey;

    /// <summary>For a key, tells what its chest may hold.</summary>
    public override void OnInformerClick(UiRect button)
    {
        if (IsKey)
            uiConfig.ChestDropInfoPopup.Open();
        else
            base.OnInformerClick(button);
    }

    public void Init(MissionReward shown)
    {
        reward = shown;
        Init(new LootDescriptor { Type = shown.Type, Amount = shown.Amount });
    }

    protected override void Build(UiRect root)
    {
        base.Build(root.AddPart("Card"));
        root.Children[0].Anchor(Alignment.Top, 0, 0, ItemCard.RewardSize, ItemCard.RewardSize);
        root.AddText(() => Note, Theme.Small).AlongBottom(0, 38);
    }
}
