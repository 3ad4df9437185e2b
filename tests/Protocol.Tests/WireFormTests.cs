using System.Reflection;
using Newtonsoft.Json;
using Shared.Json;
using Shared.Protocol;
using Shared.Protocol.Chat;
using Shared.Protocol.Clans;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;
using Shared.Protocol.Notify;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Protocol.Tests;

/// <summary>The form of messages on the wire, compared with recorded texts. A change to it breaks stored results and the other side.</summary>
public class WireFormTests
{
    static readonly ObjectId Id = ObjectId.Parse("{00112233-4455-6677-8899-AABBCCDDEEFF}");

    public static TheoryData<object, string> Messages => new()
    {
        { new PingRequest(), "{}" },
        { new EquipItemRequest { ItemId = Id, SlotType = SlotType.LeftTotem }, """{"ItemId":"00112233445566778899aabbccddeeff","SlotType":3}""" },
        { new UpgradeEquipmentRequest { ObjectId = Id }, """{"ObjectId":"00112233445566778899aabbccddeeff","IsAdUsed":false,"ExchangeCrystals":false}""" },
        { new TimeResponse { Time = new DateTime(2026, 1, 2, 3, 4, 5, 250, DateTimeKind.Utc) }, """{"Time":"2026-01-02T03:04:05.25Z"}""" },
        { new ClanMessageListRequest(), """{"LastKnownTimestamp":"0001-01-01T00:00:00"}""" },
        {
            new MetadataResponse { ApiUrl = "http://a", SettingsVersion = new Version("1.2.3") },
            """{"ApiUrl":"http://a","AssetsUrl":null,"AssetsHash":null,"SettingsUrl":null,"SettingsVersion":"1.2.3","UpdateRequirement":0,"ValidatedAbTestGroup":null}"""
        },
        { new AdCountAvailabilityResponse { AvailableCount = new() { [AdAction.ReRollTalent] = 2 } }, """{"AvailableCount":{"ReRollTalent":2}}""" },
        {
            new AdTimeAvailabilityResponse { AvailableAfterDelay = new() { [AdAction.GetGold] = new TimeSpan(1, 2, 3, 4) } },
            """{"AvailableAfterDelay":{"GetGold":"1.02:03:04"}}"""
        },
        {
            new ChangesResponse { Flags = NotifyFlags.ClanStateUpdated | NotifyFlags.ClanChatUpdated | NotifyFlags.LadderUpdate },
            """{"Flags":4294967301,"FlagsAsString":"ClanStateUpdated, ClanChatUpdated, LadderUpdate"}"""
        },
        { new ChangesResponse { Flags = NotifyFlags.ReservedLast }, """{"Flags":-9223372036854775808,"FlagsAsString":"ReservedLast"}""" },
        {
            new InventoryDto { Gold = 5, Items = [new EquipmentItemDto { Id = Id, DescriptorId = 1010, Level = 1 },
                new ResourceItemDto { ItemType = ResourceItemType.RareKey, Count = 1 }] },
            """{"Energy":0,"Gold":5,"Crystal":0,"EnergyRegenTimestamp":"0001-01-01T00:00:00","Items":[{"$type":"Shared.Types.Dtos.EquipmentItemDto, Protocol","Id":"00112233445566778899aabbccddeeff","DescriptorId":1010,"ItemType":0,"SlotType":0,"Level":1},{"$type":"Shared.Types.Dtos.ResourceItemDto, Protocol","ItemType":7,"Count":1}]}"""
        },
        {
            new ClanMessageListResponse { Messages = [new ClanKickMessageDto { Id = Id, AutoKick = true }], Profiles = [] },
            """{"Messages":[{"$type":"Shared.Types.Dtos.ClanKickMessageDto, Protocol","AutoKick":true,"MemberId":"00000000000000000000000000000000","Id":"00112233445566778899aabbccddeeff","Created":"0001-01-01T00:00:00","SenderId":"00000000000000000000000000000000"}],"Profiles":[]}"""
        },
        { new ErrorResponse { Code = ErrorCode.AvatarDescriptorNotFound }, """{"Code":137}""" },
        { new AdActionAvailabilityTimeDeltaRequest { Action = AdAction.ReRollTalent }, """{"Action":10}""" },
        { new AdApplyRequest { AdAction = AdAction.ReRollTalent }, """{"AdAction":10}""" },
        { new AdAvailabilityTimeDeltaResponse { Delta = TimeSpan.FromMilliseconds(-1500) }, """{"Delta":"-00:00:01.5000000"}""" },
        { new RenameRequest { Name = "2026-01-02T03:04:05+01:00" }, """{"Name":"2026-01-02T03:04:05+01:00"}""" },
        { new OrvellConnectRequest { Data = new() { Id = ulong.MaxValue } },
            """{"IsRegistered":false,"Data":{"Id":18446744073709551615,"Token":null},"Override":false,"IsCheckOnly":false}""" },
        {
            new ClanSearchByAdvancedRequest { Country = Country.Any },
            """{"Text":null,"Country":-1,"Power":null,"Members":null,"OnlyAvailableForJoin":false}"""
        },
        {
            new RegularOfferGooglePurchaseRequest { OfferDescriptorId = 240, OriginalAmount = 0.99 },
            """{"OfferDescriptorId":240,"Receipt":null,"OriginalAmount":0.99,"OriginalCurrency":null,"TransactionId":null}"""
        },
        { new LadderGridDto { Places = new() { [Id] = 3 } }, """{"League":0,"Profiles":null,"Points":null,"Places":{"00112233445566778899aabbccddeeff":3}}""" },
    };

    [Theory]
    [MemberData(nameof(Messages))]
    public void Is_written_as_recorded_and_read_back(object message, string text)
    {
        Assert.Equal(text, ProtocolJson.Write(message));
        Assert.Equal(text, ProtocolJson.Write(ProtocolJson.Read(text, message.GetType())));
    }

    [Fact]
    public void Missing_keys_are_zero_and_unknown_ones_are_skipped()
    {
        var item = ProtocolJson.Read<EquipmentItemDto>("""{"Level":2,"Later":{"Deep":[1]}}""")!;
        Assert.Equal((ObjectId.Empty, 2), (item.Id, item.Level));
        Assert.Empty(ProtocolJson.Read<ClanStatisticsDto>("{}")!.CvcResults);
        Assert.Null(ProtocolJson.Read<ClanStatisticsDto>("""{"CvcResults":null}""")!.CvcResults);

        var points = ProtocolJson.Read<CvcPointsDto>("""{"StagePoints":{"Stage2":7}}""")!.StagePoints;
        Assert.Equal(points, ProtocolJson.Read<CvcPointsDto>("""{"StagePoints":{"4":7}}""")!.StagePoints);
    }

    [Fact]
    public void The_module_in_a_type_name_is_ignored()
    {
        var inventory = ProtocolJson.Read<InventoryDto>("""{"Items":[{"$type":"Shared.Types.Dtos.ResourceItemDto, Elsewhere","Count":2}]}""")!;
        Assert.Equal(2, Assert.IsType<ResourceItemDto>(Assert.Single(inventory.Items)).Count);
    }

    [Theory]
    [InlineData("""{"Items":[{"Level":1}]}""")]
    [InlineData("""{"Items":[{"$type":"System.IO.FileInfo, System.Runtime","FileName":"a"}]}""")]
    [InlineData("""{"Items":[{"$type":"Shared.Types.Dtos.ClanChatMessageDto, Protocol"}]}""")]
    [InlineData("""{"Items":[{"$type":"Shared.Types.Dtos.InventoryItemDto, Protocol"}]}""")]
    public void Only_the_types_that_belong_there_can_be_named(string text) =>
        Assert.ThrowsAny<JsonException>(() => ProtocolJson.Read<InventoryDto>(text));

    [Fact]
    public void Every_request_has_an_address_of_its_own()
    {
        var requests = typeof(IBaseRequest).Assembly.GetTypes()
            .Where(type => type.IsClass && !type.IsAbstract && type.IsAssignableTo(typeof(IBaseRequest))).ToArray();
        var addresses = requests.Select(type => type.GetCustomAttribute<HttpCallAttribute>()!).Select(call => (call.Service, call.Version, call.Path));
        Assert.Equal(requests.Length, addresses.Distinct().Count());
    }

    [Fact]
    public void Ids_are_read_in_every_form_and_nothing_else_is()
    {
        Assert.Equal(Id, ObjectId.Parse("00112233445566778899AABBCCDDEEFF"));
        Assert.Equal(Id, ObjectId.Parse("(00112233-4455-6677-8899-aabbccddeeff)"));
        Assert.Equal(Id, ObjectId.Parse("{0x00112233,0x4455,0x6677,{0x88,0x99,0xaa,0xbb,0xcc,0xdd,0xee,0xff}}"));
        Assert.Equal(Id, new ObjectId([0x33, 0x22, 0x11, 0x00, 0x55, 0x44, 0x77, 0x66, 0x88, 0x99, 0xaa, 0xbb, 0xcc, 0xdd, 0xee, 0xff]));

        Assert.False(ObjectId.TryParse("nonsense", out var id));
        Assert.Equal(ObjectId.Empty, id);
        Assert.Throws<FormatException>(() => ObjectId.Parse("nonsense"));
        Assert.False(Id.Equals((object)Id.ToGuid()));
    }
}
