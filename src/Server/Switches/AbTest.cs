namespace Server.Switches;

/// <summary>A test of the remote configuration, and the group that every device is put into. Clients ask for the group "Key.Group".</summary>
sealed record AbTest(string Key, char Group, ushort Id = 1);
