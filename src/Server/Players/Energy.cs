namespace Server.Players;

static class Energy
{
    /// <summary>
    /// Adds the whole periods that have passed; before every read and every change. The time stamp moves by whole periods as well, so it is never two periods old below the cap;
    /// at the cap it is now, and the next period starts when energy is spent.
    /// </summary>
    public static void RegenerateEnergy(this Player player)
    {
        var inventory = player.Character.Inventory;
        var (cap, period) = (player.Settings.Constants.EnergyMax, player.Settings.Constants.EnergyRegenPeriod);
        if (inventory.Energy < cap && period > TimeSpan.Zero)
        {
            var periods = Math.Max((player.Now - inventory.EnergyRegenTimestamp).Ticks / period.Ticks, 0);
            inventory.Energy = (int)Math.Min(inventory.Energy + periods, cap);
            inventory.EnergyRegenTimestamp += periods * period;
            if (inventory.EnergyRegenTimestamp > player.Now) inventory.EnergyRegenTimestamp = player.Now;
        }

        if (inventory.Energy >= cap) inventory.EnergyRegenTimestamp = player.Now;
    }
}
