using Shared.Protocol;
using Shared.Protocol.Chat;
using Shared.Protocol.Clans;
using Shared.Protocol.Notify;
using static Shared.Types.Enums.ClanMemberType;

namespace Server.Tests;

/// <summary>Real accounts among themselves, without any made-up player.</summary>
public sealed class ClanTests : ServerTest, IDisposable
{
    readonly List<Caller> others = [];
    ClanDto clan = null!;

    public ClanTests() => Life = new { Clans = 0, Pace = 0 };

    public void Dispose() => others.ForEach(other => other.Dispose());

    [Fact]
    public async Task Founding_costs_crystals_checks_the_texts_and_leaves_the_cup_to_the_server()
    {
        Constants.InitialCrystal = Constants.ClanCreateCrystalCost;
        await Start();
        await Refused(ErrorCode.NameOutOfSize, Form("  ab  "));
        await Refused(ErrorCode.NameContainsInvalidCharacters, Form("a\tbc"));
        await Refused(ErrorCode.DescriptionOutOfSize, new ClanCreateRequest { Name = "Owls", Description = new('x', Constants.ClanDescriptionLengthMax + 1) });

        var forged = Form("Owls");
        forged.Badge.Cup = new() { Place = CvcPlace.Place1 };
        var founded = await Ask(forged);
        Assert.Equal(-Constants.ClanCreateCrystalCost, founded.InventoryDelta!.Crystal);
        Assert.True(founded.Clan is { Badge.Cup: null, Members: [{ MemberType: Leader }], Tag.Length: 7 });
        await Expect(ErrorCode.ClanExists, await Stranger(), Form("OWLS"));

        Host.EditPlayer(Id(Player), player => Features.Clans.ClanLookup.OwnClan(player).State.Badge.Cup = new() { Place = CvcPlace.Place2 });
        var edited = await Ask(new ClanUpdateRequest { Name = "OWLS", Badge = new() { Icon = 4 } });
        Assert.True(edited.Clan is { Name: "OWLS", Badge: { Icon: 4, Cup.Place: CvcPlace.Place2 } });
    }

    [Fact]
    public async Task An_application_is_filed_once_and_a_refusal_bars_the_next_for_a_while()
    {
        await Found(ClanAccessType.Private);
        var applicant = await Stranger();
        var join = new ClanJoinRequest { ClanId = clan.Id };
        Assert.Null((await applicant.Ask(join)).Clan);
        Assert.Equal(NotifyFlags.ClanJoinsUpdated | NotifyFlags.ClanChatUpdated, await Changes());
        await Expect(ErrorCode.ClanJoinSent, applicant, join);

        await Ask(new ClanJoinRejectRequest { CharacterId = Id(applicant) });
        await Expect(ErrorCode.ClanJoinRejected, applicant, join);
        await Refused(ErrorCode.ClanJoinNotFound, new ClanJoinAcceptRequest { CharacterId = Id(applicant) });

        await TravelTo(Now + Constants.ClanRejectExpiration);
        await applicant.Ask(join);
        await TravelTo(Now + Constants.ClanJoinExpiration);
        Assert.Empty((await Ask(new ClanJoinListRequest())).Profiles);

        await applicant.Ask(join);
        await Ask(new ClanJoinAcceptRequest { CharacterId = Id(applicant) });
        Assert.True((await Flags(applicant)).HasFlag(NotifyFlags.ClanStateUpdated));
        Assert.Empty((await applicant.Ask(new ClanJoinStatusRequest())).Joins);
    }

    [Fact]
    public async Task Nobody_does_what_the_rank_forbids_or_touches_another_clan()
    {
        await Found();
        var (warrior, commander, elder) = (await Member(Warrior), await Member(Commander), await Member(Elder));
        var rival = await Stranger();
        await rival.Ask(Form("Rivals"));
        await Ask(new ClanMessageSendRequest { Message = "a secret" });

        (Caller Who, IBaseRequest What)[] denied =
        [
            (warrior, new ClanMemberPromoteRequest { CharacterId = Id(warrior) }),
            (warrior, new ClanMemberKickRequest { CharacterId = Id(commander) }),
            (warrior, new ClanJoinAcceptRequest { CharacterId = Id(rival) }),
            (commander, new ClanUpdateRequest { Name = "Mine", Badge = new() }),
            (commander, new ClanMemberDemoteRequest { CharacterId = Id(elder) }),
            (elder, new ClanMemberDemoteRequest { CharacterId = Id(warrior) }),
            (elder, new ClanMemberKickRequest { CharacterId = Id(commander) }),
            (elder, new ClanMemberPromoteRequest { CharacterId = Id(elder) }),
        ];
        foreach (var (who, what) in denied)
            await Expect(ErrorCode.ClanActionDenied, who, what);

        await Expect(ErrorCode.ClanMemberNotFound, rival, new ClanMemberKickRequest { CharacterId = Id(warrior) });
        await Expect(ErrorCode.ClanMemberNotFound, rival, new ClanEnergyDonateRequest { RequestorId = Id(warrior) });
        Assert.IsType<ClanCreateMessageDto>(Assert.Single((await rival.Ask(new ClanMessageListRequest())).Messages));

        await commander.Ask(new ClanMemberKickRequest { CharacterId = Id(warrior) });
        Assert.Equal(NotifyFlags.ClanMemberKicked, await Flags(warrior) & ~(NotifyFlags.QuestsUpdated | NotifyFlags.NewMail));
        await Expect(ErrorCode.ClanMissed, warrior, new ClanMessageListRequest());

        Host.EditPlayer(Id(elder), player => player.Character.Banned = true);
        await Expect(ErrorCode.DeniedDueToBan, elder, new ClanMessageSendRequest { Message = "hello" });
    }

    [Fact]
    public async Task The_lead_is_handed_over_and_inherited_and_the_last_member_dissolves_the_clan()
    {
        await Found();
        var (warrior, elder) = (await Member(Warrior), await Member(Elder));
        Assert.Equal([Elder, Warrior, Leader], Ranks((await Ask(new ClanMemberPromoteRequest { CharacterId = Id(elder) })).Clan));

        await elder.Ask(new ClanLeaveRequest());
        Assert.Equal([Leader, Warrior], Ranks((await Ask(new ClanStatusRequest())).Clan!));

        await warrior.Ask(new ClanLeaveRequest());
        await Ask(new ClanLeaveRequest());
        await Refused(ErrorCode.ClanNotFound, new ClanDetailsRequest { ClanId = clan.Id });
        await warrior.Ask(Form(clan.Name));
    }

    [Fact]
    public async Task Who_stays_away_loses_the_rank_and_then_the_place()
    {
        await Found();
        var present = await Member(Warrior);
        for (var week = 1; week <= 6; week++)
        {
            await TravelTo(Now.AddDays(7.1));
            ClanMemberType[] expected = week switch { < 3 => [Leader, Warrior], < 6 => [Warrior, Leader], _ => [Leader] };
            Assert.Equal(expected, Ranks((await present.Ask(new ClanStatusRequest())).Clan!));
        }
    }

    [Fact]
    public async Task Nobody_is_missed_while_no_player_of_the_clan_is_here_whatever_the_clock_says()
    {
        await Found();
        await Member(Warrior);
        foreach (var day in (int[])[400, 1, 2])
        {
            await TravelTo(Noon.AddDays(day));
            Assert.Equal([Leader, Warrior], Ranks((await Ask(new ClanStatusRequest())).Clan!));
        }
    }

    [Fact]
    public async Task After_a_pause_of_all_the_others_have_as_long_as_ever_to_come_back()
    {
        await Found();
        await Member(Warrior);
        foreach (var day in (int[])[60, 62, 74, 88])
        {
            await TravelTo(Noon.AddDays(day));
            Assert.Equal([Leader, Warrior], Ranks((await Ask(new ClanStatusRequest())).Clan!));
        }

        await TravelTo(Noon.AddDays(91));
        Assert.Equal([Leader], Ranks((await Ask(new ClanStatusRequest())).Clan!));
    }

    [Fact]
    public async Task The_chat_keeps_its_newest_lines_as_they_were_written_each_later_than_the_last()
    {
        Constants.ClanChatMessageLimit = 4;
        await Found();
        string[] texts = ["{1}", "<size=900>", string.Concat(Enumerable.Repeat("😀", Constants.ClanChatMessageLengthMax)), "2031-03-12T12:00:00Z"];
        foreach (var text in texts)
        {
            await TravelTo(Now.AddMinutes(-5));
            await Ask(new ClanMessageSendRequest { Message = text });
        }

        await Refused(ErrorCode.TextOutOfSize, new ClanMessageSendRequest { Message = texts[2] + "!" });
        await Refused(ErrorCode.TextContainsInvalidCharacters, new ClanMessageSendRequest { Message = "a\nb" });
        var chat = (await Ask(new ClanMessageListRequest())).Messages;
        Assert.Equal(texts, chat.Select(line => ((ClanChatMessageDto)line).Message));
        Assert.Equal(chat[3].Id, Assert.Single((await Ask(new ClanMessageListRequest { LastKnownTimestamp = chat[2].Created })).Messages).Id);
    }

    [Fact]
    public async Task Energy_is_given_once_by_each_and_stops_exactly_at_the_need()
    {
        Constants.ClanEnergyRequestNeedValue = 5;
        Constants.ClanEnergyRequestDonateValue = 3;
        await Found();
        var (asker, second, third) = (await Member(Warrior), await Member(Warrior), await Member(Warrior));
        var give = new ClanEnergyDonateRequest { RequestorId = Id(asker) };
        await Refused(ErrorCode.ClanEnergyNeedNotFound, give);

        await asker.Ask(new ClanEnergyNeedRequest());
        await Expect(ErrorCode.ClanEnergyNeedDenied, asker, give);
        Assert.Equal(-3, (await Delta(give)).Energy);
        await Refused(ErrorCode.ClanEnergyNeedDenied, give);
        Assert.Equal(-2, (await second.Ask(give)).InventoryDelta!.Energy);
        await Expect(ErrorCode.ClanEnergyNeedNotFound, third, give);
        Assert.Equal(Constants.InitialEnergy + 5, (await asker.Profile()).Inventory.Energy);
        Assert.True((await Flags(asker)).HasFlag(NotifyFlags.EnergyUpdated | NotifyFlags.ClanEnergyNeed));

        await asker.Ask(new ClanLeaveRequest());
        await asker.Ask(Form("Beggars"));
        await Expect(ErrorCode.ClanEnergyNeedDenied, asker, new ClanEnergyNeedRequest());
    }

    [Fact]
    public async Task The_members_hear_when_one_of_them_has_another_name_portrait_or_power()
    {
        await Found();
        var member = await Member(Warrior);
        await Changes();
        await Fight(new());
        Assert.False((await Flags(member) & await Changes()).HasFlag(NotifyFlags.ClanStateUpdated));

        var portrait = Rules.Avatars.Last(row => row.IsFree).Type;
        foreach (var change in (Func<Task>[])
            [() => Ask(new RenameRequest { Name = "Robin" }), () => Ask(new AvatarSetRequest { AvatarType = portrait }), () => Loot("bow-rare")])
        {
            await change();
            Assert.True((await Flags(member) & await Changes()).HasFlag(NotifyFlags.ClanStateUpdated));
        }
    }

    [Fact]
    public async Task A_buddy_must_be_a_rested_clanmate_of_about_the_same_power()
    {
        await Found();
        var (mate, giant) = (await Member(Warrior), await Member(Warrior));
        Host.EditPlayer(Id(giant), player => player.State.BasePower += Constants.ClanMemberBattleAssistPowerThreshold + 1);
        await Refused(ErrorCode.BattleWithSnapshotPowerMismatch, Beside(giant));
        await Refused(ErrorCode.ClanMemberNotAvailableForBattle, Beside(Player));
        await Refused(ErrorCode.ClanMemberNotFound, Beside(await Stranger()));

        var begun = await Ask(Beside(mate));
        Assert.Equal(-Constants.EnergyForBattleWithSnapshot, begun.InventoryDelta!.Energy);
        await Refused(ErrorCode.ClanMemberNotAvailableForBattle, Beside(mate));
        await Ask<BattleWithSnapshotCompleteResponse>(new BattleWithSnapshotCompleteRequest
        {
            BattleId = begun.BattleId, Chapter = 1, Mission = 1, Level = Rules.GetCampaignDescriptor(1, 1).NumberOfLevels,
        });

        // The profile adds them up.
        Assert.True((await Profile()).Statistics is
        { Snapshot: { TotalBattles: 1, TotalPassedMissions: 1 }, Campaign: { TotalBattles: 0, TotalPassedMissions: 0 } });

        await TravelTo(Now + Constants.ClanMemberBattleAssistExpiration);
        Assert.All((await Ask(new ClanAssistStateRequest())).BattleAssists, assist => Assert.Equal(TimeSpan.Zero, assist.Expiration));

        static IRequest<BattleWithSnapshotBeginResponse> Beside(Caller buddy) =>
            new BattleWithSnapshotBeginRequest { Chapter = 1, Mission = 1, MemberId = Id(buddy) };
    }

    [Fact]
    public async Task Fifty_accounts_at_once_leave_no_clan_too_large_or_without_a_leader_and_make_no_energy()
    {
        Constants.ClanMaxMembers = 12;
        Constants.EnergyRegenPeriod = TimeSpan.FromDays(1);
        await Found();
        for (var i = 0; i < 50; i++)
            await Stranger();

        await Task.WhenAll(others.Select((caller, index) => Task.Run(() => Bustle(caller, new Random(index)))));
        var energies = await Task.WhenAll(others.Append(Player).Select(async caller => (await caller.Profile()).Inventory.Energy));
        Assert.Equal(51 * Constants.InitialEnergy, energies.Sum());
        Assert.True(energies.Max() > Constants.InitialEnergy, "Nobody got a gift.");
        foreach (var found in (await Ask(new ClanSearchByTextV2Request())).Clans)
            AssertSound((await Ask(new ClanDetailsRequest { ClanId = found.Id })).Clan);
    }

    static ClanCreateRequest Form(string name, ClanAccessType access = default) => new() { Name = name, AccessType = access, Badge = new() };
    static ObjectId Id(Caller caller) => caller.Account.CharacterId;
    static IEnumerable<ClanMemberType> Ranks(ClanDto clan) => clan.Members.Select(member => member.MemberType);
    static async Task<NotifyFlags> Flags(Caller caller) => (await caller.Ask(new ChangesRequest())).Flags;

    static async Task Expect(ErrorCode code, Caller caller, IBaseRequest request) =>
        Assert.Equal((request.GetType(), (400, $$"""{"Code":{{(int)code}}}""")), (request.GetType(), await caller.Post(request)));

    void AssertSound(ClanDto seen)
    {
        Assert.InRange(seen.Members.Count, 1, Constants.ClanMaxMembers);
        Assert.Single(seen.Members, member => member.MemberType == Leader);
    }

    async Task Bustle(Caller caller, Random random)
    {
        for (var round = 0; round < 8; round++)
        {
            var clans = (await caller.Ask(new ClanSearchByTextV2Request())).Clans;
            await caller.Post(random.Next(12) == 0 ? Form($"Clan {random.Next()}") : new ClanJoinRequest { ClanId = clans[random.Next(clans.Count)].Id });
            if ((await caller.Ask(new ClanStatusRequest())).Clan is not { } own)
                continue;

            AssertSound(own);
            await caller.Post(new ClanEnergyNeedRequest());
            await caller.Post(new ClanEnergyDonateRequest { RequestorId = own.Members[random.Next(own.Members.Count)].Profile.CharacterId });
            await caller.Post(new ClanMemberPromoteRequest { CharacterId = own.Members[^1].Profile.CharacterId });
            if (random.Next(2) == 0)
                await caller.Post(new ClanLeaveRequest());
        }
    }

    async Task Found(ClanAccessType access = ClanAccessType.Public)
    {
        Constants.InitialCrystal = 10 * Constants.ClanCreateCrystalCost;
        await Start();
        clan = (await Ask(Form("Owls", access))).Clan;
        await Changes();
    }

    async Task<Caller> Stranger()
    {
        others.Add(await Caller.Join(Host.Address, $"device {others.Count}"));
        return others[^1];
    }

    async Task<Caller> Member(ClanMemberType rank)
    {
        var member = await Stranger();
        await member.Ask(new ClanJoinRequest { ClanId = clan.Id });
        for (var held = Warrior; held < rank; held++)
            await Ask(new ClanMemberPromoteRequest { CharacterId = Id(member) });
        return member;
    }
}
