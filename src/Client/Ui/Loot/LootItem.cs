using Game.UI.Presets;
using Game.Utils.ExtensionMethods;
using Game.Utils.Extensions;
using Kalvo.Engine.Descriptions;
using Platform;
using Settings.Game.Entity;
using Settings.Game.Enums;

namespace Game.UI;

/// <summary>The cell of a reward: its icon on the card of its rarity, its amount, and a hint for what needs one.</summary>
public class LootItem : LootHintBehaviour
{
    [Inject] readonly IconProvider iconProvider = null!;
    [Inject] readonly AvatarsPreset avatars = null!;

    public int LootCount => LootDescriptor?.Amount ?? 0;
    public virtual string CountText => LootCount.ToCommaString();
    public LootItemType LootType => LootDescriptor?.Type ?? default;
    public bool EnableRarityBack => LootType == LootItemType.SpecificItem || LootType.IsEquipment();
    public virtual RarityKind Rarity => EnableRarityBack ? LootDescriptor!.Rarity.ToRarityKind() : LootType.ToRarity();

    public virtual Sprite? Icon => LootDescriptor is not { } loot ? null
        : iconProvider.GetIconByLootItemType(loot.Type)
        ?? (loot.Item is { } item ? iconProvider.GetIconByItemDescriptor(item, item.ClientId) : avatars.GetSprite(loot.Avatar?.Type));

    /// <summary>Whether the light behind an item shows, where the cell has one.</summary>
    public bool EnableEffect { get; set => Change(ref field, value); } = true;

    /// <summary>Locked, claimable or claimed.</summary>
    public CardMarks Marks { get; set => Change(ref field, value); }

    public void Init(LootDescriptor loot) => InitHint(loot, rebindAll: true);

    protected override void Build(UiRect root)
    {
        root.DefaultSize(ItemCard.RewardSize, ItemCard.RewardSize);
        var card = root.AddRewardCell().Fill().Bind(() => new CardFace(Icon, Rarity, CountText, IsInformerActive ? Marks | CardMarks.Hint : Marks));

        // Without a hint, the tap goes to the element behind the cell.
        var hint = card.OnTap(() => OnInformerClick(root));
        hint.Bind(() => IsInformerActive, isActive => hint.Object.Get<Blank>()!.IsHitTarget = hint.Enabled = isActive);
    }

    protected override void OnLifetimeInitialized() { }

    // A cell that was hidden keeps its reward, and shows it when it comes back.
    protected override void OnEnabled()
    {
        if (LootDescriptor != null)
            MakeBindReady();
    }
}

/// <summary>A reward with turning light behind items, for offers and gifts.</summary>
public class OfferLootItem : LootItem
{
    public void Init(Lifetime lifetime, LootDescriptor loot)
    {
        SetLifetime(lifetime);
        Init(loot);
    }

    protected override void Build(UiRect root)
    {
        var rays = root.AddRays(Colour.White, count: 10).Fill(-90, -90, -90, -90).ShowIf(() => EnableRarityBack && EnableEffect);
        rays.Light.BindColour(() => Rarity.Colour());
        base.Build(root);
    }
}
