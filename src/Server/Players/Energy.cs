namespace Server.Players;

static class Energy
{
    /// <summary>
    /// Adds the whole periods that have passed; it comes before every read and every change. The time stamp moves by as many periods, since the
    /// client asks without end while it is too old. At the cap it is now, so the next period starts when energy is spent.
    /// </summary>
    public static void RegenerateEnergy(this Player player)
    {
        var inventory = player.Character.Inventory;
        var (cap, period) = (player.Settings.Constants.EnergyMax, player.Settings.Constants.EnergyRegenPeriod);
        if (inventory.Energy < cap && period > TimeSpan.Zero && inventory.EnergyRegenTimestamp < player.Now)
        {
            var periods = (player.Now - inventory.EnergyRegenTimestamp).Ticks / period.Ticks;
            inventory.Energy = (int)Math.Min(inventory.Energy + periods, cap);
            inventory.EnergyRegenTimestamp = inventory.EnergyRegenTimestamp.AddTicks(periods * period.Ticks);
        }

        // A stamp in the future comes from a clock that was set back.
        if (inventory.Energy >= cap || inventory.EnergyRegenTimestamp > player.Now)
            inventory.EnergyRegenTimestamp = player.Now;
    }

    /// <summary>At the cap the time stamp is always now, so it is not stored: else every look at the energy would rewrite the account.</summary>
    public static void ClearIdleEnergyTimestamp(this Player player)
    {
        var inventory = player.Character.Inventory;
        if (inventory.Energy >= player.Settings.Constants.EnergyMax)
            inventory.EnergyRegenTimestamp = NewPlayer.Never;
    }
}
