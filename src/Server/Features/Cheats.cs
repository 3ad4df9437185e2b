using Server.Players;
using Shared.Protocol.Lobby;

namespace Server.Features;

/// <summary>Small fixed grants for developers. They work only in development mode.</summary>
static class Cheats
{
    const int Gold = 10_000, Crystals = 1000, Energy = 30, Keys = 3;

    public static CheatGoldResponse Answer(Player player, CheatGoldRequest request) => Grant<CheatGoldResponse>(player, () => player.Inventory.AddGold(Gold));

    public static CheatCrystalResponse Answer(Player player, CheatCrystalRequest request) =>
        Grant<CheatCrystalResponse>(player, () => player.Inventory.AddCrystals(Crystals));

    public static CheatEnergyResponse Answer(Player player, CheatEnergyRequest request) =>
        Grant<CheatEnergyResponse>(player, () => player.Inventory.AddEnergy(Energy));

    /// <summary>Gives any one item.</summary>
    public static CheatEquipmentResponse Answer(Player player, CheatEquipmentRequest request) => Grant<CheatEquipmentResponse>(player, () =>
    {
        if (RandomChoice.Choose([.. player.Settings.AllEquipment()]) is { } item)
            player.Inventory.Add(item.NewItem());
        player.Inventory.RefuseIfOverfilled();
    });

    public static CheatResourceResponse Answer(Player player, CheatResourceRequest request) => Grant<CheatResourceResponse>(player, () =>
    {
        for (var key = ResourceItemType.CommonKey; key <= ResourceItemType.MythicKey; key++)
            player.Inventory.AddKeys(key, Keys);
    });

    /// <summary>The experience that the next level lacks.</summary>
    public static CheatLevelupResponse Answer(Player player, CheatLevelupRequest request) => Grant<CheatLevelupResponse>(player, () =>
    {
        if (player.Settings.Levelups.Find(row => row.Level == player.Character.Level + 1) is { } next)
            player.Inventory.AddXp(next.CumulativeXp - player.Character.Xp);
    });

    /// <summary>The calendar is told that it began a day earlier, and has not been looked at today.</summary>
    public static CheatJumpToCalendarOrNextDayResponse Answer(Player player, CheatJumpToCalendarOrNextDayRequest request) =>
        Grant<CheatJumpToCalendarOrNextDayResponse>(player, () =>
        {
            var run = FindRun(player, request.CalendarId);
            run.FirstDay = run.FirstDay.AddDays(-1);
            run.LastDay = default;
            player.AdvanceCalendars();
        });

    public static CheatRefreshCalendarResponse Answer(Player player, CheatRefreshCalendarRequest request)
    {
        RequireDevelopmentMode(player);
        var run = FindRun(player, request.CalendarId);
        run.FirstDay = player.Now.Date;
        run.LastDay = default;

        var calendar = player.FindCalendar(request.CalendarId)!;
        calendar.IsActive = true;
        calendar.CurrentDayNumber = 0;
        calendar.UnclaimedDays.Clear();
        player.AdvanceCalendars();
        return new() { CalendarRewards = player.Character.CalendarRewards };
    }

    static TResponse Grant<TResponse>(Player player, Action give) where TResponse : new()
    {
        RequireDevelopmentMode(player);
        give();
        return new();
    }

    static void RequireDevelopmentMode(Player player)
    {
        if (!player.Work.Context.Switches.Current.DevelopmentMode)
            throw new Refusal(ErrorCode.CheatsDisabled);
    }

    static CalendarRun FindRun(Player player, int id) => player.State.Calendars.GetValueOrDefault(id) ?? throw new Refusal(ErrorCode.InvalidCalendarDescriptor);
}
