using Shared.Protocol;
using Shared.Protocol.Lobby.Base;

namespace Server.Tests;

/// <summary>
/// One player on a real server with the shipped settings, beginning on a Wednesday at noon. Beside what a test asserts, every answer must keep the
/// rules of the wire, all deltas must add up to the profile, and the server must log no failure.
/// </summary>
public abstract class ServerTest : IAsyncLifetime
{
    protected static readonly DateTime Noon = new(2031, 3, 12, 12, 0, 0, DateTimeKind.Utc);

    TimeSpan clockOffset = Noon - DateTime.UtcNow;
    InventoryMirror? mirror;

    private protected ServerFolder Folder { get; } = new();
    private protected Caller Player { get; private set; } = null!;
    protected GameServer Host { get; private set; } = null!;

    /// <summary>A test changes them before it starts the server.</summary>
    protected GameSettings Rules => Folder.Settings;
    protected ConstantsDescriptor Constants => Rules.Constants;

    /// <summary>The switch of the made-up players.</summary>
    protected object Life { get; init; } = new { };

    protected DateTime Now => DateTime.UtcNow + clockOffset;

    protected MarketOfferDescriptor GoldPack => Folder.GoldPack;

    protected MarketOfferDescriptor GoldAdvert =>
        Rules.Offers.OfType<MarketOfferDescriptor>().Single(row => row.Id == Advert(AdAction.GetGold).OfferDescriptor);

    protected MarketOfferDescriptor AvatarOffer => Rules.Offers.OfType<MarketOfferDescriptor>().First(offer =>
        Rules.Bundles.Exists(row => row.Group == offer.BundleGroup && Rules.Loots.Exists(loot => loot.Tier == row.LootTier && loot.Avatar is not null)));

    public Task InitializeAsync() => Task.CompletedTask;

    public async Task DisposeAsync()
    {
        using (Folder)
        await using (Host)
        using (Player)
        {
            if (Host is not null)
                await AssertMirrorMatches();
            Assert.Empty(Folder.Logged);
        }
    }

    /// <summary>Starts the server, or starts it anew with the rules as they are now, and signs in.</summary>
    protected async Task<CharacterDto> Start()
    {
        if (Host is not null)
        {
            await AssertMirrorMatches();
            Player.Dispose();
            await Host.DisposeAsync();
        }

        SwitchFaults();
        Host = await Folder.Start();
        Player = await Caller.Join(Host.Address);
        Player.OnAnswer = (answer, text) =>
        {
            WireRules.Check(answer, text);
            mirror?.Apply(answer);
        };
        return await ResetMirror();
    }

    /// <summary>Sets the server's clock, without any call.</summary>
    protected async Task TravelTo(DateTime moment)
    {
        await AssertMirrorMatches();
        clockOffset = moment - DateTime.UtcNow;
        SwitchFaults();
        mirror = null;
    }

    /// <summary>Tokens last for years, so that a test can travel.</summary>
    protected void SwitchFaults(params object[] faults) =>
        Folder.Switch(new { ClockOffset = clockOffset, TokenLifetime = TimeSpan.FromDays(1000), Faults = faults, Life });

    /// <summary>Begins anew from the profile, as a client does that has missed an answer.</summary>
    protected async Task<CharacterDto> ResetMirror()
    {
        var character = await Profile();
        mirror = new InventoryMirror(character);
        return character;
    }

    protected Task<TResponse> Ask<TResponse>(IRequest<TResponse> request) => Player.Ask(request);
    protected Task<CharacterDto> Profile() => Player.Profile();
    protected Task<BattleCompleteResponse> Fight(BattleCompleteRequest result) => Player.Fight(result);

    protected async Task<InventoryDeltaDto> Delta<TResponse>(IRequest<TResponse> request) where TResponse : InventoryUpdatedResponse =>
        (await Ask(request)).InventoryDelta!;

    protected async Task<NotifyFlags> Changes() => (await Ask(new Shared.Protocol.Notify.ChangesRequest())).Flags;

    protected async Task Refused(ErrorCode code, IBaseRequest request) => Assert.Equal((400, $$"""{"Code":{{(int)code}}}"""), await Player.Post(request));

    protected Task<BattleCompleteResponse> Win(int mission) =>
        Fight(new() { Chapter = 1, Mission = mission, Level = Rules.GetCampaignDescriptor(1, mission).NumberOfLevels });

    /// <summary>Finds items in a battle, and gives their ids.</summary>
    protected async Task<List<ObjectId>> Loot(params string[] names)
    {
        var items = names.Select(NewItem).ToList();
        await Fight(new() { GainedItems = [.. items] });
        return items.ConvertAll(item => item.Id);
    }

    protected EquipmentDescriptor Item(string name) => Rules.Items.OfType<EquipmentDescriptor>().Single(row => row.Name == name);
    protected EquipmentItemDto NewItem(string name) => new() { Id = ObjectId.New(), DescriptorId = Item(name).Id };
    protected ChestOfferDescriptor Chest(ChestType type) => Rules.Offers.OfType<ChestOfferDescriptor>().First(row => row.Type == type);
    protected AdDescriptor Advert(AdAction action) => Rules.Ads.Single(row => row.AdAction == action);
    protected int XpFor(int level) => Rules.Levelups.Single(row => row.Level == level).CumulativeXp;
    protected QuestsDescriptor Quest(QuestType type) => Rules.Quests.First(row => row.Type == type);

    protected UpgradeDescriptor Upgrade(string name, int level) =>
        Rules.Upgrades.Single(row => (row.EquipmentType, row.EquipmentRarity, row.Level) == (Item(name).Type, Item(name).Rarity, level));

    /// <summary>Adds a bundle group to the settings, with one row for each loot.</summary>
    protected int Reward(params LootDescriptor[] loots)
    {
        var group = Rules.Bundles.Max(row => row.Group) + 1;
        foreach (var loot in loots)
        {
            loot.Tier = Rules.Loots.Max(row => row.Tier) + 1;
            Rules.Loots.Add(loot);
            Rules.Bundles.Add(new() { Group = group, LootTier = loot.Tier });
        }

        return group;
    }

    protected static LootDescriptor Some(LootItemType type, int amount) => new() { Type = type, Amount = amount };
    protected static ResourceItemDto Keys(ResourceItemType key, int count) => new() { ItemType = key, Count = count };
    protected static List<EquipmentItemDto> Equipment(List<InventoryItemDto>? items) => [.. items!.OfType<EquipmentItemDto>()];

    protected static (ResourceItemType, int)[] KeysIn(List<InventoryItemDto>? items) =>
        [.. items!.OfType<ResourceItemDto>().Select(row => (row.ItemType, row.Count))];

    /// <summary>The server's clock runs on during a test, on a busy machine for many seconds.</summary>
    protected static void AssertAbout(DateTime expected, DateTime actual) => Assert.Equal(expected, actual, TimeSpan.FromMinutes(1));

    async Task AssertMirrorMatches()
    {
        if (mirror is not null)
            Assert.Equal(new InventoryMirror(await Profile()).ToString(), mirror.ToString());
    }
}
