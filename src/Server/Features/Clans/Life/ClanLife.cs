using Server.Jobs;
using Server.Players;
using Shared.Protocol.Chat;
using Shared.Protocol.Clans;

namespace Server.Features.Clans;

/// <summary>
/// What made-up players do around real ones. Something that happens in a clan leaves a plan for a little later; when its time has come, a made-up
/// member makes the very call that a client would make, and may be refused like one. Clans without a real player rest.
/// </summary>
sealed class ClanLife : ITimedJob
{
    /// <summary>Up to this size a clan gets an applicant every few minutes, which is enough to qualify for a tournament.</summary>
    const int YoungClanSize = 12;

    const int MaxOpenApplications = 4;

    /// <summary>After a long absence only the last hours are played.</summary>
    static readonly TimeSpan LongestCatchUp = TimeSpan.FromHours(10);

    /// <summary>There are few lines: if none were said twice, a clan would fall silent after a week.</summary>
    static readonly TimeSpan RepeatDelay = TimeSpan.FromDays(3);

    /// <summary>The numbers are stored.</summary>
    enum Deed { Decide = 0, Welcome = 1, Introduce = 2, Greet = 3, Thank = 4, Give = 5, Ask = 6, Talk = 7, Apply = 8 }

    public static void OnApplied(Clan clan, ObjectId applicant) => Plan(clan, Deed.Decide, applicant, 12, 45);

    public static void OnJoined(Clan clan, ObjectId character)
    {
        if (clan.Member(character).IsMadeUp)
        {
            Plan(clan, Deed.Introduce, character, 8, 40);
            return;
        }

        Plan(clan, Deed.Welcome, character, 5, 15);
        clan.Work.Database.Write("DELETE FROM clan_plans WHERE clan = $1 AND deed >= $2", clan.Id, Deed.Ask);
        Plan(clan, Deed.Ask, default, 25, 50);
        Plan(clan, Deed.Talk, default, 120, 400);
        Plan(clan, Deed.Apply, default, 15, 30);
    }

    public static void OnSaid(Clan clan, ObjectId sender, string text)
    {
        if (!clan.Member(sender).IsMadeUp && MadeUpLines.IsGreeting(text))
            Plan(clan, Deed.Greet, sender, 6, 25);
    }

    public static void OnEnergyAsked(Clan clan, ObjectId asker)
    {
        // A made-up player's request waits for the real ones.
        if (clan.Member(asker).IsMadeUp)
            Plan(clan, Deed.Give, asker, 200, 600);
        else
            Plan(clan, Deed.Give, asker, 5, 20);
    }

    public static void OnEnergyGiven(Clan clan, ObjectId giver, ObjectId receiver)
    {
        if (!clan.Member(giver).IsMadeUp && clan.Member(receiver).IsMadeUp)
            Plan(clan, Deed.Thank, giver, 8, 30, actor: receiver);
    }

    public DateTime? NextDue(UnitOfWork work) =>
        work.Database.Read("SELECT min(due) FROM clan_plans") is long ticks ? new DateTime(ticks, DateTimeKind.Utc) : null;

    public void Run(UnitOfWork work)
    {
        var plans = work.Database.ReadAll(
            "DELETE FROM clan_plans WHERE due <= $1 RETURNING clan, deed, subject, actor",
            row => (Clan: row.Id(0), Deed: (Deed)row.Number(1), Subject: row.Id(2), Actor: row.Id(3)), work.Now);
        foreach (var (id, deed, subject, actor) in plans)
        {
            try
            {
                if (work.FindClan(id) is { } clan)
                    Do(clan, deed, subject, actor, RandomOf(clan, deed));
            }
            catch (Refusal)
            {
                // Things have changed since the plan was made. The calls used here check before they change anything, so there is nothing to undo.
            }
        }
    }

    static void Do(Clan clan, Deed deed, ObjectId subject, ObjectId actor, Random random)
    {
        if (deed == Deed.Decide)
            Decide(clan, subject, random);
        if (clan.Members.FirstOrDefault(member => !member.IsMadeUp) is not { } real)
            return;

        var reader = clan.Work.FindPlayer(clan.FindMember(subject) is { IsMadeUp: false } ? subject : real.Id)!;
        switch (deed)
        {
            case Deed.Welcome:
                Say(Somebody(clan, random, member => member.Rank > ClanMemberType.Warrior), MadeUpLines.Welcomes, reader, random);
                break;
            case Deed.Introduce when random.Next(3) > 0:
                Say(Somebody(clan, random, member => member.Id == subject), MadeUpLines.Arrivals, reader, random);
                break;
            case Deed.Greet:
                Say(Somebody(clan, random), MadeUpLines.Greetings, reader, random);
                break;
            case Deed.Thank:
                Say(Somebody(clan, random, member => member.Id == actor), MadeUpLines.Thanks, reader, random);
                break;
            case Deed.Give:
                Give(clan, subject, random);
                break;
            case Deed.Ask:
                Plan(clan, Deed.Ask, default, 2 * 3600, 5 * 3600);
                if (Somebody(clan, random) is { } asker)
                    ClanEnergy.Answer(asker, new ClanEnergyNeedRequest());
                break;
            case Deed.Talk:
                Plan(clan, Deed.Talk, default, 3600, 4 * 3600);
                KeepUpWith(clan, reader, random);

                // Made-up members earn their points in the clan cup by the clock, without a call. So this flag makes clients fetch the new points.
                clan.Notify(NotifyFlags.CvcUpdate);
                if (random.Next(2) == 0)
                    Say(Somebody(clan, random), MadeUpLines.SmallTalk, reader, random);
                break;
            case Deed.Apply:
                Apply(clan, reader, random);
                break;
        }
    }

    /// <summary>If the clan has a real officer, that one decides about made-up applicants. A real applicant never has to wait for a real officer.</summary>
    static void Decide(Clan clan, ObjectId applicant, Random random)
    {
        if (clan.Work.IsMadeUp(applicant) && clan.Members.Any(member => member is { IsMadeUp: false, Rank: > ClanMemberType.Warrior }))
            return;
        if (Somebody(clan, random, member => member.Rank > ClanMemberType.Warrior) is not { } officer)
            return;

        if (clan.IsFull)
            Applications.Answer(officer, new ClanJoinRejectRequest { CharacterId = applicant });
        else
            Applications.Answer(officer, new ClanJoinAcceptRequest { CharacterId = applicant });
    }

    static void Give(Clan clan, ObjectId receiver, Random random)
    {
        if (clan.FindNeed(receiver) is not { } need)
            return;
        if (Somebody(clan, random, member => member.Id != receiver && !need.DonatorIds.Contains(member.Id)) is not { } giver)
            return;

        ClanEnergy.Answer(giver, new ClanEnergyDonateRequest { RequestorId = receiver });
        if (clan.Member(receiver).IsMadeUp)
            Plan(clan, Deed.Give, receiver, 600, 2400);
        else
            Plan(clan, Deed.Give, receiver, 15, 40 * need.DonatorIds.Count + 30);
    }

    /// <summary>Applicants are about as strong as the player, so that they can fight beside each other. Some places stay free for real players.</summary>
    static void Apply(Clan clan, Player player, Random random)
    {
        var waiting = clan.OpenApplications().Count;
        var size = clan.Members.Count + waiting;
        var isYoung = size < YoungClanSize && !clan.State.IsMadeUp;
        if (isYoung)
            Plan(clan, Deed.Apply, default, 10 * size, 30 * size);
        else
            Plan(clan, Deed.Apply, default, 8 * 3600, 30 * 3600);

        var constants = player.Settings.Constants;
        if (waiting >= MaxOpenApplications || size >= constants.ClanMaxMembers * 5 / 6 || (!isYoung && random.Next(2) == 0))
            return;

        var (own, least, spread) = (player.Character.Power, clan.State.RequiredPower, constants.ClanMemberBattleAssistPowerThreshold / 2);
        var power = Math.Max(own + random.Next(-spread, spread + 1), least);
        if (power > MadeUpPlayers.HighestPower)
            return;

        var applicant = MadeUpPlayers.FindFree(clan, Math.Max(own - spread, least), Math.Max(own, least) + spread) ?? MadeUpPlayers.Create(clan.Work, power);
        Applications.Answer(applicant, new ClanJoinRequest { ClanId = clan.Id });
    }

    /// <summary>Clanmates grow too: else a player would soon be too strong to take any of them along.</summary>
    static void KeepUpWith(Clan clan, Player player, Random random)
    {
        var reach = player.Settings.Constants.ClanMemberBattleAssistPowerThreshold;
        if (Somebody(clan, random) is not { } mate || mate.Character.Power >= player.Character.Power - reach)
            return;

        MadeUpPlayers.Train(mate, player.Character.Power - random.Next(reach + 1));
        clan.Notify(NotifyFlags.ClanStateUpdated);
    }

    /// <summary>Says the line that was said longest ago, as far as the chat goes back, but none that was said in the last days.</summary>
    static void Say(Player? speaker, MadeUpLines.Line[] lines, Player reader, Random random)
    {
        if (speaker is null)
            return;

        var chat = speaker.OwnClan().ReadChat().OfType<ClanChatMessageDto>().ToList();
        var line = lines.MinBy(it => (LastSaid(it), random.Next()));
        if (LastSaid(line) < speaker.Now - RepeatDelay)
            ClanChat.Answer(speaker, new ClanMessageSendRequest { Message = line.In(reader.State.Language, reader.Character.Name) });

        // In either language, since the reader's may have changed.
        DateTime LastSaid(MadeUpLines.Line line)
        {
            var (english, russian) = (line.In(Language.English, reader.Character.Name), line.In(Language.Russian, reader.Character.Name));
            return chat.FindLast(it => it.Message == english || it.Message == russian)?.Created ?? default;
        }
    }

    /// <summary>A made-up member who comes online to act; null when none fits.</summary>
    static Player? Somebody(Clan clan, Random random, Func<ClanMember, bool>? fits = null)
    {
        var members = clan.Members.Where(member => member.IsMadeUp && (fits is null || fits(member))).ToList();
        if (members.Count == 0)
            return null;

        var player = clan.Work.FindPlayer(random.Pick(members).Id)!;
        player.State.LastActivity = clan.Work.Now;
        return player;
    }

    /// <summary>The two bounds are seconds from now.</summary>
    static void Plan(Clan clan, Deed deed, ObjectId subject, int earliest, int latest, ObjectId actor = default)
    {
        var work = clan.Work;
        var pace = work.Context.Switches.Current.Life.Pace;
        if (pace == 0)
            return;

        var from = deed >= Deed.Ask && work.Context.Now - LongestCatchUp > work.Now ? work.Context.Now - LongestCatchUp : work.Now;
        var due = from.AddSeconds(RandomOf(clan, deed).Next(earliest, latest + 1) / pace);
        work.Database.Write("INSERT INTO clan_plans (due, clan, deed, subject, actor) VALUES ($1, $2, $3, $4, $5)", due, clan.Id, deed, subject, actor);
    }

    static Random RandomOf(Clan clan, Deed deed) => new((clan.Work.Now.Ticks * 31 + clan.State.Number * 1009 + (int)deed).GetHashCode());
}
