using Shared.Protocol;

namespace Server.Tests;

/// <summary>The cheats, and the switches that are no faults.</summary>
public sealed class SwitchTests : ServerTest
{
    [Fact]
    public async Task Cheats_give_in_development_mode_only()
    {
        var before = await Start();
        await Refused(ErrorCode.CheatsDisabled, new CheatGoldRequest());
        await Refused(ErrorCode.CheatsDisabled, new CheatRefreshCalendarRequest());

        Switch(new() { ["DevelopmentMode"] = true });
        Assert.True((await Delta(new CheatGoldRequest())).Gold > 0);
        Assert.True((await Delta(new CheatCrystalRequest())).Crystal > 0);
        Assert.True((await Delta(new CheatEnergyRequest())).Energy > 0);
        Assert.Single(Equipment((await Delta(new CheatEquipmentRequest())).Created));
        Assert.NotEmpty(KeysIn((await Delta(new CheatResourceRequest())).Created));
        Assert.Equal(before.Level + 1, Assert.Single((await Ask(new CheatLevelupRequest())).Levelups!).GainedLevel);

        var id = before.CalendarRewards[0].CalendarId;
        await Ask(new CheatJumpToCalendarOrNextDayRequest { CalendarId = id });
        Assert.Equal([1, 2], (await Profile()).CalendarRewards[0].UnclaimedDays);
        await Ask(new CalendarRewardClaimAllRequest { CalendarId = id });
        Assert.Equal([1], (await Ask(new CheatRefreshCalendarRequest { CalendarId = id })).CalendarRewards[0].UnclaimedDays);
        await Refused(ErrorCode.InvalidCalendarDescriptor, new CheatJumpToCalendarOrNextDayRequest { CalendarId = -1 });
    }

    [Fact]
    public async Task A_ban_and_switched_flags_are_told_once()
    {
        await Start();
        await Changes();
        Switch(new() { ["Ban"] = true, ["Flags"] = "Reserved" });
        await Refused(ErrorCode.DeniedDueToBan, new Shared.Protocol.Clans.ClanLeaveRequest());
        Assert.Equal((NotifyFlags.Banned | NotifyFlags.Reserved, NotifyFlags.None), (await Changes(), await Changes()));
        Assert.True((await Profile()).Banned);

        Switch(new() { ["Ban"] = false });
        Assert.Equal(NotifyFlags.Unbanned, await Changes());
    }

    [Fact]
    public async Task Maintenance_is_announced_before_it_begins()
    {
        await Start();
        Switch(new() { ["MaintenanceIn"] = TimeSpan.FromHours(1) });
        using var answer = await Player.Http.GetAsync("/settings");
        Assert.InRange(int.Parse(answer.Headers.GetValues(ServerHeaders.Maintenance).Single()), 3500, 3600);

        Switch(new() { ["MaintenanceIn"] = TimeSpan.Zero });
        Assert.Equal(503, (await Player.Post(new ProfileRequest())).Status);
        Assert.Equal(200, (await Player.Post(new PingRequest())).Status);
        SwitchFaults();
    }

    [Fact]
    public async Task A_fast_clock_keeps_what_it_has_gained_and_a_short_absence_can_earn_the_welcome()
    {
        await Start();
        Switch(new() { ["ClockSpeed"] = 3600 });
        var before = (await Ask(new TimeRequest())).Time;
        await Task.Delay(50);
        Switch(new() { ["DaysAway"] = 0 });
        Assert.True((await Ask(new TimeRequest())).Time - before > TimeSpan.FromMinutes(2));

        using var again = await Caller.Join(Host.Address);
        Assert.True((await ResetMirror()).ReturnRewardAvailable);
    }

    [Theory]
    [InlineData(null, "", 401)]
    [InlineData("right", "wrong", 401)]
    [InlineData("right", "right", 200)]
    public async Task A_log_is_taken_with_the_token_only_and_under_the_servers_own_name(string? expected, string sent, int status)
    {
        await Start();
        Switch(new() { ["UploadToken"] = expected });
        using var client = new Caller(Host.Address) { Token = sent };
        client.Http.DefaultRequestHeaders.Add("Dropbox-API-Arg", """{"path": "/../secrets.key"}""");
        Assert.Equal(status, (await client.Post(LocalHost.LogUploadPath, "a log", "application/octet-stream")).Status);
        Assert.Equal(status == 200 ? ["a log"] : [], Directory.GetFiles(Folder.Data, "*.txt", SearchOption.AllDirectories).Select(File.ReadAllText));
    }

    void Switch(Dictionary<string, object?> switches)
    {
        switches["ClockOffset"] = Now - DateTime.UtcNow;
        Folder.Switch(switches);
    }
}
