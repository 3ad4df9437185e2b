using Game.Shop;
using Platform;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>A portrait that a tap puts on, or one with its price.</summary>
public sealed class AvatarsTabItem : APropertyBindableBehaviour
{
    public const float Size = 216, HeightWithPrice = Size + 84;

    [Inject] readonly AvatarController avatars = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    AvatarInfo info = null!;

    public bool AvailableAvatar { get; private set; }
    public bool Selected { get; private set; }

    public Sprite? AvatarIcon => avatars.GetAvatar(info.AvatarDescriptor);
    public AvatarKind AvatarFrameKind => avatars.GetFrameKind(Type);
    public bool ShowNotification => avatars.CanShowNotifications(Type);
    public string? ProfitPercent => info.MarketOfferDescriptor is { ProfitPercent: > 0 and var percent } ? $"-{percent}%" : null;

    public Price Price => info.MarketOfferDescriptor switch
    {
        { PaymentType: PaymentType.Crystals } offer => Price.Crystals(offer.Cost, user.Crystal.Current),
        { PaymentType: PaymentType.Gold } offer => Price.Gold(offer.Cost, user.Gold.Current),
        _ => Price.Advert,
    };

    AvatarType Type => info.AvatarDescriptor.Type;

    public void Init(AvatarInfo shown, bool available, bool selected)
    {
        info = shown;
        AvailableAvatar = available;
        Selected = selected;
        Object.Name = $"{Type}";
        MakeBindReadyAndRebindAll();
    }

    public void OnBuyClick() => uiConfig.BuyAvatarPopup.Open(new BuyAvatarPopupData { AvatarInfo = info });

    public void OnSelectAvatar()
    {
        if (Type != avatars.CurrentAvatar)
            avatars.SetCurrentAvatar(Type);
    }

    protected override void Build(UiRect root)
    {
        var picture = root.AddPart("Portrait").Place(0, 0, Size, Size);
        picture.OnTap(OnTap);
        picture.AddPicture("card/glow").Fill(-40, -40, -40, -40).Tinted(EButtonColor.Green.Light()).Pulses(0.05f).ShowIf(() => Selected);
        picture.AddAvatar(() => new AvatarFace(AvatarIcon, AvatarFrameKind)).Fill(8, 8, 8, 8);
        picture.AddPicture("mark/done").Anchor(Alignment.BottomRight, 6, 6, 76, 76).ShowIf(() => Selected);
        picture.AddPicture("badge/red").Anchor(Alignment.TopLeft, 0, 0, 44, 44).ShowIf(() => ShowNotification);
        picture.WithBadge(() => ProfitPercent, EButtonColor.Red);
        root.AddPriceButton(() => Price, OnBuyClick).Place(6, Size, Size - 12, 84).ShowIf(() => !AvailableAvatar);
    }

    void OnTap()
    {
        if (AvailableAvatar)
            OnSelectAvatar();
        else
            OnBuyClick();
    }
}
