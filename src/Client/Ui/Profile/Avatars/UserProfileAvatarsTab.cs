using Game.Shop;
using Platform;

namespace Game.UI.Views;

/// <summary>The portraits that the player can wear, and below them those that the bank sells.</summary>
public sealed class UserProfileAvatarsTab : ATab
{
    const int Columns = 4;

    [Inject] readonly AvatarController avatars = null!;
    [Inject] readonly UserModel user = null!;

    public List<AvatarInfo> AvailableAvatars { get; private set; } = [];
    public List<AvatarInfo> PremiumAvatars { get; private set; } = [];
    public List<AvatarInfo> DiscountAvatars { get; private set; } = [];

    public bool PremiumIsAvailable => PremiumAvatars.Count > 0;
    public bool SpecialOfferIsAvailable => DiscountAvatars.Count > 0;

    public override void UpdateView() => RefreshContent();

    public void RefreshContent()
    {
        AvailableAvatars = avatars.GetAvailableAvatars();
        PremiumAvatars = avatars.GetPremiumAvatars(withDiscount: false);
        DiscountAvatars = avatars.GetPremiumAvatars(withDiscount: true);
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        var column = root.AddScrollColumn(spacing: 12);
        AddCells(column, AvatarsTabItem.Size, () => AvailableAvatars);
        column.AddHeading(() => ScriptLocalization.Avatars_Discount).ShowIf(() => SpecialOfferIsAvailable);
        AddCells(column, AvatarsTabItem.HeightWithPrice, () => DiscountAvatars).ShowIf(() => SpecialOfferIsAvailable);
        column.AddHeading(() => ScriptLocalization.Avatars_Shop).ShowIf(() => PremiumIsAvailable);
        AddCells(column, AvatarsTabItem.HeightWithPrice, () => PremiumAvatars).ShowIf(() => PremiumIsAvailable);
    }

    protected override void OnLifetimeInitialized()
    {
        avatars.OnAvatarsChange.Subscribe(Lifetime!, RefreshContent);
        foreach (var balance in (ValueSubscriber<int>[])[user.Gold, user.Crystal])
            balance.SubscribeOnChange(Lifetime!, _ => RefreshContent());
        RefreshContent();
    }

    UiRect AddCells(UiRect column, float height, Func<List<AvatarInfo>> items)
    {
        var grid = column.AddGrid(Columns, AvatarsTabItem.Size, height, spacing: 16, centresLastRow: true);
        grid.BindList(items, (AvatarsTabItem cell, AvatarInfo info) => cell.Init(
            info,
            available: AvailableAvatars.Exists(owned => owned.AvatarDescriptor == info.AvatarDescriptor),
            selected: info.AvatarDescriptor.Type == avatars.CurrentAvatar));
        return grid;
    }
}
