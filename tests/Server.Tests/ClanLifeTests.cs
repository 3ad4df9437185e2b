using Server.Features.Clans;
using Shared.Protocol.Chat;
using Shared.Protocol.Clans;
using Shared.Types.Dtos.Profile;

namespace Server.Tests;

/// <summary>The made-up players, as one real player meets them.</summary>
public sealed class ClanLifeTests : ServerTest
{
    [Fact]
    public async Task There_are_clans_for_beginners_and_for_veterans_whose_members_wear_real_items()
    {
        var own = await Start();
        var found = await Search();
        Assert.Equal(20, found.Count);
        Assert.True(found.Count(clan => clan.RequiredPower <= own.Power) >= 5);

        var members = new List<ProfileDto>();
        foreach (var clan in found)
            members.AddRange((await Ask(new ClanDetailsRequest { ClanId = clan.Id })).Clan.Members.Select(it => it.Profile));
        Assert.Distinct(members.Select(member => member.Name));
        Assert.All(members, member => Assert.InRange(member.Name.Length, Constants.PlayerNameLengthMin, Constants.PlayerNameLengthMax));
        Assert.All(members, member => Assert.Contains(member.Equipments, item => item.Slot == SlotType.Weapon));
        Assert.True(members.Max(member => member.Power) > 10 * own.Power);

        Assert.Equal(found[3].Id, Assert.Single(await Search($"#{found[3].Tag.ToLowerInvariant()}")).Id);
        Assert.Equal("Медведи", Assert.Single(await Search("мед")).Name);
        var filter = new ClanSearchByAdvancedV2Request { Country = Country.International, Power = 1500, OnlyAvailableForJoin = true };
        Assert.Equal(
            found.Where(clan => clan is { Country: Country.International, CurrentPower: >= 1500 } && clan.RequiredPower <= own.Power).Select(clan => clan.Id),
            (await Ask(filter)).Clans.Select(clan => clan.Id));
    }

    [Fact]
    public async Task They_answer_within_a_minute_speak_the_players_language_give_energy_and_go_on_talking()
    {
        await Start();
        await Player.SignIn(new() { Localization = Language.Russian });
        await Ask(new ClanJoinRequest { ClanId = (await Search()).First(clan => clan.AccessType == ClanAccessType.Private).Id });
        await TravelTo(Now.AddMinutes(1));
        await Ask(new ClanEnergyNeedRequest());

        await TravelTo(Now.AddHours(1));
        Assert.True((await Profile()).Inventory.Energy >= Constants.InitialEnergy + 5);
        Assert.True((await Ask(new ClanEnergyStateRequest())).EnergyNeeds.Count > 1);

        for (var day = 0; day < 20; day++)
        {
            await TravelTo(Now.AddDays(1));
            await Changes();
        }

        var said = (await Ask(new ClanMessageListRequest())).Messages.OfType<ClanChatMessageDto>().ToList();
        var lately = said.FindAll(line => line.Created > Now.AddDays(-8)).ConvertAll(line => line.Message);
        Assert.InRange(lately.Count, 6, 40);
        Assert.Distinct(lately);
        Assert.All(said, line => Assert.Matches(@"\p{IsCyrillic}", line.Message));
    }

    [Fact]
    public async Task A_new_clan_gets_applicants_who_wait_for_the_founder_can_fight_beside_her_and_leave_the_lead_to_real_players()
    {
        Constants.InitialCrystal = Constants.ClanCreateCrystalCost;
        var own = await Start();
        var founded = (await Ask(new ClanCreateRequest { Name = "Owls", AccessType = ClanAccessType.Private, Badge = new() })).Clan;
        for (var visit = 0; visit < 3; visit++)
        {
            await TravelTo(Now.AddMinutes(30));
            foreach (var applicant in (await Ask(new ClanJoinListRequest())).Profiles)
                await Ask(new ClanJoinAcceptRequest { CharacterId = applicant.CharacterId });
        }

        var members = (await Ask(new ClanStatusRequest())).Clan!.Members;
        Assert.InRange(members.Count, 10, 13);
        Assert.All(members, member => Assert.InRange(member.Power - own.Power, -50, Constants.ClanMemberBattleAssistPowerThreshold));

        using var friend = await Caller.Join(Host.Address, "another device");
        await friend.Ask(new ClanJoinRequest { ClanId = founded.Id });
        await Ask(new ClanJoinAcceptRequest { CharacterId = friend.Account.CharacterId });
        await Ask(new ClanMemberPromoteRequest { CharacterId = members.First(member => member.MemberType == ClanMemberType.Warrior).Profile.CharacterId });
        await Ask(new ClanLeaveRequest());
        members = (await friend.Ask(new ClanStatusRequest())).Clan!.Members;
        Assert.Equal(friend.Account.CharacterId, members.Single(member => member.MemberType == ClanMemberType.Leader).Profile.CharacterId);
    }

    [Fact]
    public async Task A_clanmate_has_about_the_past_of_a_real_player_and_loses_nothing_of_it_by_growing()
    {
        await Start();
        Host.EditPlayer(Player.Account.CharacterId, player =>
        {
            var mate = MadeUpPlayers.Create(player.Work, 200);
            Assert.InRange(mate.Character.Level, 15, 26);
            Assert.InRange(mate.Character.Statistics.Campaign.TotalBattles, 22, 36);

            // An earlier version made veterans of beginners.
            mate.Character.Statistics.Campaign = new() { TotalBattles = 160, TotalPassedLevels = 900, KilledMonsters = 9000, KilledBosses = 53 };
            mate.Character.Statistics.Snapshot = new() { TotalBattles = 20, TotalPassedMissions = 13, KilledMonsters = 1100 };
            for (var power = 250; power < MadeUpPlayers.HighestPower; power += 50)
            {
                var before = Past(mate.Character);
                MadeUpPlayers.Train(mate, power);
                Assert.All(before.Zip(Past(mate.Character)), number => Assert.True(number.First <= number.Second));
            }

            Assert.True(mate.Character.Statistics.Campaign.TotalBattles > 160);
        });

        static int[] Past(CharacterDto character) =>
        [
            character.Level, character.Xp, character.Campaign.Missions.Count,
            .. new[] { character.Statistics.Campaign, character.Statistics.Snapshot }.SelectMany(it =>
                (int[])[it.TotalBattles, it.TotalPassedMissions, it.TotalPassedLevels, it.KilledMonsters, it.KilledBosses]),
        ];
    }

    [Fact]
    public async Task Players_are_made_up_even_when_all_names_are_taken()
    {
        await Start();
        const string takeAllNames = """
            CREATE TRIGGER all_taken BEFORE INSERT ON made_up_players WHEN new.name NOT LIKE 'Archer%' BEGIN SELECT RAISE(IGNORE); END
            """;
        Sql.Run(Folder.DatabaseFile, takeAllNames);
        var clan = (await Ask(new ClanDetailsRequest { ClanId = (await Search())[0].Id })).Clan;
        Assert.Distinct(clan.Members.Select(member => member.Profile.Name));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(500)]
    public async Task A_founder_who_answers_nobody_is_asked_by_the_same_few_and_not_by_whom_she_sent_away(int requiredPower)
    {
        Constants.InitialCrystal = Constants.ClanCreateCrystalCost;
        await Start();
        await Ask(new ClanCreateRequest { Name = "Owls", AccessType = ClanAccessType.Private, Badge = new(), RequiredPower = requiredPower });
        await TravelTo(Now.AddHours(1));
        var sentAway = (await Ask(new ClanJoinListRequest())).Profiles[0].CharacterId;
        await Ask(new ClanJoinRejectRequest { CharacterId = sentAway });
        for (var day = 0; day < 30; day++)
        {
            await TravelTo(Now.AddDays(1));
            Assert.DoesNotContain((await Ask(new ClanJoinListRequest())).Profiles, applicant => applicant.CharacterId == sentAway);
        }

        const string countFree = "SELECT count(*) FROM made_up_players WHERE character NOT IN (SELECT character FROM clan_members)";
        Assert.InRange((long)Sql.Run(Folder.DatabaseFile, countFree)!, 4, 12);
    }

    async Task<List<ClanInfoDto>> Search(string text = "") => (await Ask(new ClanSearchByTextV2Request { Text = text })).Clans;
}
