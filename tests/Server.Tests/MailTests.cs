using Shared.Protocol.Lobby;

namespace Server.Tests;

public class MailTests : ServerTest
{
    [Fact]
    public async Task A_gift_is_claimed_once_and_only_by_its_receiver()
    {
        await Start();
        var gift = (await Ask(new MailListRequest())).Mails.Single(mail => mail.Attachment != null);
        using var other = await Caller.Join(Host.Address, "another device");
        Assert.Equal(ErrorCode.MailNotFound, await other.Refused(new MailClaimRequest { MailId = gift.Id }));
        Assert.Equal(ErrorCode.MailNotFound, await other.Refused(new MailReadRequest { MailIds = [gift.Id] }));

        Assert.Equal(gift.Attachment!.Gold, (await Ask(new MailClaimRequest { MailId = gift.Id })).InventoryDelta!.Gold);
        Assert.Equal(ErrorCode.MailAlreadyClaimed, await Refused(new MailClaimRequest { MailId = gift.Id }));
    }

    [Fact]
    public async Task A_read_letter_goes_after_a_week_unless_its_gift_still_waits()
    {
        await Start();
        await Ask(new MailReadRequest { MailIds = (await Ask(new MailListRequest())).Mails.ConvertAll(mail => mail.Id) });
        await TravelTo(Noon.AddDays(8));
        Assert.NotNull(Assert.Single((await Ask(new MailListRequest())).Mails).Attachment);
    }
}
