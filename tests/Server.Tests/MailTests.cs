/*
 * Checks how long letters stay and who may claim their gifts, using the letters a new account
 * finds in its list. Time is moved with TravelTo, always counted from Noon.
 */
namespace Server.Tests;

public class MailTests : ServerTest
{
    [Fact]
    public async Task A_gift_is_claimed_once_and_only_by_its_receiver()
    {
        await Start();
        // Single also checks that a newcomer has exactly one letter with a gift.
        var gift = (await Ask(new MailListRequest())).Mails.Single(mail => mail.Attachment != null);
        using var other = await Caller.Join(Host.Address, "another device");
        // Knowing the id is not enough: another account may neither claim the letter nor mark it
        // as read.
        Assert.Equal(400, (await other.Post(new MailClaimRequest { MailId = gift.Id })).Status);
        Assert.Equal(400, (await other.Post(new MailReadRequest { MailIds = [gift.Id] })).Status);

        Assert.Equal(gift.Attachment!.Gold, (await Ask(new MailClaimRequest { MailId = gift.Id })).InventoryDelta!.Gold);
        await Refused(ErrorCode.MailAlreadyClaimed, new MailClaimRequest { MailId = gift.Id });
    }

    [Fact]
    public async Task A_read_letter_goes_after_a_week_unless_its_gift_still_waits()
    {
        await Start();
        await Ask(new MailReadRequest { MailIds = (await Ask(new MailListRequest())).Mails.ConvertAll(mail => mail.Id) });
        await TravelTo(Noon.AddDays(8));
        // All letters were marked as read, but the gift was not claimed, so that one letter is
        // left after eight days.
        Assert.NotNull(Assert.Single((await Ask(new MailListRequest())).Mails).Attachment);
    }

    [Fact]
    public async Task A_gift_waits_however_late_the_player_comes()
    {
        await Start();
        await TravelTo(Noon.AddDays(400));
        Assert.NotNull(Assert.Single((await Ask(new MailListRequest())).Mails).Attachment);
    }

    [Fact]
    public async Task Who_finished_the_campaign_before_there_was_a_letter_for_it_gets_it_once()
    {
        await Start();
        // Writes the missions straight into the stored player. No call has finished the campaign,
        // so the letter can only come from a later start.
        Host.EditPlayer("a device", player => player.Character.Campaign.Missions.AddRange(
            Rules.CampaignMissions.Select(row => new CampaignMissionDto { Chapter = row.Chapter, Mission = row.Mission, Level = row.NumberOfLevels })));
        // The first round has to create the letter, and the second must not add another.
        for (var signIn = 0; signIn < 2; signIn++)
        {
            await Start();
            Assert.Single((await Ask(new MailListRequest())).Mails, mail => mail.TitleKey == "NewsEnd_Title");
        }
    }
}
