namespace Game;

/// <summary>Two lots of special offers that the device remembers.</summary>
public sealed class UserOffersModel : Controller
{
    [Inject] readonly PersistenceController persistence = null!;

    public PersistenceValueSubscriber<int> OneSpecialOfferLotId { get; private set; } = null!;
    public PersistenceValueSubscriber<int> TwoSpecialOfferLotId { get; private set; } = null!;

    protected override void OnPreinitialize()
    {
        var node = persistence[nameof(UserOffersModel)];
        OneSpecialOfferLotId = new(Lifetime, node[nameof(OneSpecialOfferLotId)], 0);
        TwoSpecialOfferLotId = new(Lifetime, node[nameof(TwoSpecialOfferLotId)], 0);
    }
}
