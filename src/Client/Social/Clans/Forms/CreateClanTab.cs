using Game.Analytics;
using Game.Net;
using Game.UI;
using Platform;
using Settings.Game;

namespace Game.Social;

/// <summary>Founds a clan for crystals.</summary>
public sealed class CreateClanTab : ATab
{
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly ClanActions actions = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly FormsForFlagsPreset flags = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly UserCrystalController crystals = null!;
    [Inject] readonly PurchaseProductAnalyticsController analytics = null!;

    public ClanDraft Draft { get; private set; } = null!;
    public int CreateCost => settings.Constants.ClanCreateCrystalCost;

    /// <summary>Short of crystals it stays usable, with a red price, and leads to the bank.</summary>
    public bool CreateButtonIsEnabled => rpcController.Connected && !IsWaiting;

    bool IsWaiting { get; set => Change(ref field, value, nameof(CreateButtonIsEnabled)); }

    public void ResetForm() => Draft = new ClanDraft { Badge = flags.GetRandomBadgeDto() };

    public override void UpdateView() => MakeBindReadyAndRebindAll();

    public void OnCreateClanClick()
    {
        if (!actions.CheckConnection())
            return;

        if (!crystals.CheckEnoughCount(CreateCost))
        {
            analytics.SetPurchaseTriggerType(PurchaseTriggerType.clan_create, $"{CreateCost}");
            return;
        }

        if (Draft.Name.Length < settings.Constants.ClanNameLengthMin || Draft.Name.Length > settings.Constants.ClanNameLengthMax)
        {
            actions.Warn(ScriptLocalization.clan_name_help);
            return;
        }

        IsWaiting = true;
        clans.CreateClan(Draft).Subscribe(_ => IsWaiting = false);
    }

    protected override void Build(UiRect root)
    {
        root.AddWell(bottom: 176).AddPart<ClanForm>().Fill(left: 20).Bind(() => Draft);
        root.AddRow(0, Alignment.Centre).AlongBottom(36, Buttons.Height)
            .AddPriceButton(() => Price.Crystals(CreateCost, crystals.Crystal.Current), OnCreateClanClick, () => ScriptLocalization.Clan_Create)
            .Named("Found").PreferredSize(520, Buttons.Height).EnableIf(() => CreateButtonIsEnabled);
    }

    protected override void OnLifetimeInitialized()
    {
        ResetForm();
        rpcController.OnNetworkStateChanged.Subscribe(Lifetime!, _ => RaisePropertyChanged(nameof(CreateButtonIsEnabled)));
        crystals.Crystal.SubscribeOnChange(Lifetime!, _ => RaisePropertyChanged(nameof(CreateCost)));
    }
}
