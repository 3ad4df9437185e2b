using Game.Extensions;
using Game.Net;
using Game.Sessions;
using Game.Shop;
using Game.Social;
using Game.UI;
using Game.Utils.Extensions;
using Platform;
using Settings.Game;
using Shared.Protocol.Lobby;
using Shared.Protocol.Lobby.Base;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;
using Shared.Types.Enums;

namespace Game;

/// <summary>Fetches the player's character when the player's scope opens, and writes it over what the device has stored.</summary>
public sealed class UserProfileController : Controller
{
    [Inject] readonly MailController mailbox = null!;
    [Inject] readonly CalendarRewardController calendar = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly ServerAuthorizationModel authorization = null!;
    [Inject] readonly ServicePopupController popups = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserEquipmentModel equipmentModel = null!;
    [Inject] readonly UserClanModel clanModel = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly UserEnergyController energy = null!;
    [Inject] readonly UserTalentController talents = null!;
    [Inject] readonly TriggeredOfferController triggerOffers = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly SessionLootDepositController deposit = null!;
    [Inject] readonly UIHudEffectBlocker hudEffects = null!;
    [Inject] readonly ItemDataToItemDtoConverter items = null!;
    [Inject] readonly EquipmentDataToProfileEquipmentDto toProfileEquipment = null!;

    Signal onProfileReceived = null!, onStatisticsUpdated = null!;

    /// <summary>A correction that was asked for while a result waited. It must wait as well.</summary>
    Action? correctionDue;

    /// <summary>None until the profile has arrived. Later changes go to the models, not here.</summary>
    public CharacterDto? Character { get; private set; }

    public ObjectId MyId => Character?.Id ?? ObjectId.Empty;

    /// <summary>Fires when a profile has been applied: at the start, and again after a result that had to wait for the connection.</summary>
    public ISignalSubsribe OnProfileReceived => onProfileReceived;

    public ISignalSubsribe OnStatisticsUpdated => onStatisticsUpdated;

    ClanMemberDto? MyClanMember => clanModel.Clan?.Members?.Find(member => member.Profile.CharacterId == MyId);

    /// <summary>The player as others would see them, made of what the device knows.</summary>
    public ProfileDto GetMyProfileDto()
    {
        var (chapter, mission) = ((int)campaign.MaxChapterId, (int)campaign.MaxMissionId);
        return new ProfileDto
        {
            CharacterId = authorization.CharacterId.Current,
            Name = user.Name.Current,
            Level = user.AccountLevel.Current,
            Power = user.Power.Current,
            CampaignChapter = chapter,
            CampaignMission = mission,
            CampaignLevel = campaign.Missions.Find(record => record.Chapter == chapter && record.Mission == mission)?.Level ?? 0,
            Statistics = MyStatistics(),
            Clan = MyClan(),
            Equipments = [.. equipment.Equipments.Select(toProfileEquipment.Convert)],
        };
    }

    public IAsyncResponse<RenameResponse> ChangeUserName(string name) =>
        rpc.Rpc.Request(new RenameRequest { Name = name }).OnSuccess(_ =>
        {
            Character?.FreeRenameAvailable = false;
            user.Name.Current = name;
        });

    public IAsyncResponse<StatisticsResponse> UpdateBattleStatistics() => rpc.Rpc.Request(new StatisticsRequest()).OnSuccess(answer =>
    {
        Character?.Statistics = answer.Statistics;
        MyClanMember?.Profile.Statistics = answer.Statistics;
        onStatisticsUpdated.Fire();
    });

    protected override void OnPreinitialize()
    {
        onProfileReceived = new(Lifetime);
        onStatisticsUpdated = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        if (user.NumberLogToShowSpecialOffers.Current < settings.Constants.NumberOfLogInsToShowSpecialOffers)
            user.NumberLogToShowSpecialOffers.Current++;

        hudEffects.Block();
        TimeTracker.Start(TimeTracker.TrackId.GetProfileRequest);

        // The first screen waits for it alone. What the other features ask at the start comes while the lobby opens.
        rpc.Rpc.Request(new ProfileRequest(), flags: RequestFlags.HeaderQueue).Subscribe(TakeFirstProfile);
        rpc.OnNetworkStateChanged.Subscribe(Lifetime, state =>
        {
            // A frame later, since the answer that brought the connection back may be the very one that confirms the result.
            if (state == NetworkState.Ok)
                timers.NextUpdate(Lifetime, DeliverWaitingResult);
        });
        rpc.RemoteRequest.OnUncertain.Subscribe(Lifetime, call =>
        {
            if (!call.Flags.IsRepeated() && call.ResponseType.IsAssignableTo(typeof(InventoryUpdatedResponse)))
                CorrectBalances();
        });
        deposit.OnSendBattleComplete.Subscribe(Lifetime, (_, result) =>
        {
            if (result.DidDepositReward)
                TakeBackDuplicates();
            else
                correctionDue?.Invoke();
        });
        deposit.OnRefused.Subscribe(Lifetime, CorrectBalances);
    }

    void TakeFirstProfile(RequestResult<ProfileResponse> result)
    {
        TimeTracker.Stop(TimeTracker.TrackId.GetProfileRequest);

        // The first screen waits for the profile, so without one the player must be offered a new start.
        if (result.Result?.Character is { } character)
            Apply(character);
        else if (result.Status == ResponseStatusCode.ServiceUnavailable)
            popups.ShowMaintenancePopup();
        else
            popups.ShowNoInternetPopup();

        deposit.SendBattleCompleteInfo(onAnswered: hudEffects.Release);
        energy.StartSyncEnergyOperation();
    }

    void DeliverWaitingResult()
    {
        if (Character != null && !deposit.DepositStorageIsEmpty)
            deposit.SendBattleCompleteInfo();
    }

    /// <summary>Fetches the balances anew after an answer that has added a gain a second time. The top bar must not show this as spending.</summary>
    public void TakeBackDuplicates() => FetchBalances(TakeBackDuplicates, character =>
    {
        hudEffects.Block();
        Apply(character);
        hudEffects.Release();
    });

    /// <summary>Fetches the balances anew when an answer that may have paid never came.</summary>
    public void CorrectBalances() => FetchBalances(CorrectBalances, Apply);

    void FetchBalances(Action askAgain, Action<CharacterDto> apply)
    {
        // While another result waits, a profile would take away the reward that the device has given for it.
        correctionDue = deposit.DepositStorageIsEmpty ? null : askAgain;
        if (correctionDue == null)
            rpc.RequestState(new ProfileRequest(), askAgain).OnSuccess(answer => apply(answer.Character));
    }

    void Apply(CharacterDto character)
    {
        Character = character;
        var inventory = character.Inventory;
        var owned = inventory.Items ?? [];

        user.AccountLevel.Current = character.Level;
        user.Experience.Current = character.Xp;
        user.Name.Current = character.Name ?? "";
        user.Tag.Current = character.Tag ?? "";
        user.Power.Current = character.Power;
        user.Crystal.Current = inventory.Crystal;
        user.Gold.Current = inventory.Gold;
        if (energy.CanTakeServerEnergy)
            user.Energy.Current = inventory.Energy;
        user.EnergyRegenTimestamp = Game.ServerToLocalTime(inventory.EnergyRegenTimestamp);

        ApplyKeys([.. owned.OfType<ResourceItemDto>().Where(item => item.ItemType.CanConvertToChestType())]);
        ApplyEquipment([.. owned.OfType<EquipmentItemDto>().DistinctBy(item => item.Id)]);
        talents.Init(character.Talents?.Items, character.Talents?.SumTalentLevel ?? 0, character.Talents?.RolledId);
        calendar.UpdateCalendars(character.CalendarRewards);
        triggerOffers.InitTriggerOffers(character.Offers?.TriggerOfferData?.Offers);
        triggerOffers.MarkOffersWasShown(triggerOffers.AllTriggerOffers);
        mailbox.CheckMails();
        onProfileReceived.Fire();
    }

    void ApplyKeys(List<ResourceItemDto> keys)
    {
        foreach (var chest in Enum.GetValues<ChestType>())
            user.SetKeys(chest, keys.Find(key => key.ItemType.ToChestType() == chest)?.Count ?? 0);
    }

    void ApplyEquipment(List<EquipmentItemDto> records)
    {
        var seen = equipmentModel.UnfilteredEquipments.Where(item => !item.IsNew).Select(item => item.ObjectId).ToHashSet();
        var owned = new List<EquipmentData>();
        var worn = new List<(SlotType Slot, EquipmentData Item)>();
        foreach (var record in records)
        {
            if (items.Convert(record) is not { } item)
                continue;

            item.Type = settings.Items.First(row => row.Id == record.DescriptorId).Type.ToEquipmentType();
            item.IsNew = !seen.Contains(item.ObjectId);
            owned.Add(item);
            if (record.SlotType != SlotType.None)
                worn.Add((record.SlotType, item));
        }

        equipment.SetEquipment([.. owned]);
        foreach (var slot in equipment.GetAllSlots())
            slot.Clear();
        foreach (var (slot, item) in worn)
            if (equipment.GetSlot(slot)?.EquipmentType == item.Type)
                equipment.Equip(slot, item.ObjectId);
            else
                Log.Write(LogType.Error, $"The profile wears {item.Type} {item.ObjectId} in the slot {slot}, where it does not fit; it stays in the bag.");
        equipment.RefreshMarks();
    }

    StatisticsDto MyStatistics()
    {
        var all = Character?.Statistics ?? new StatisticsDto();
        var played = all.Campaign ?? new StatisticsByModeDto();
        return new StatisticsDto
        {
            Campaign = new()
            {
                KilledMonsters = played.KilledMonsters,
                TotalPassedLevels = played.TotalPassedLevels,
                TotalBattles = played.TotalBattles,
                TotalPassedMissions = played.TotalPassedMissions,
            },
            LadderResults = all.LadderResults,
            PvpResults = all.PvpResults,
            Snapshot = all.Snapshot,
        };
    }

    ProfileClanDto? MyClan() => clanModel.Clan is not { } clan ? null : new ProfileClanDto
    {
        ClanId = clan.Id,
        Name = clan.Name,
        Badge = clan.Badge,
        Power = clan.CurrentPower,
        MemberType = MyClanMember?.MemberType ?? ClanMemberType.Commander,
    };
}
