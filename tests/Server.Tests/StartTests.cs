using System.Net;
using System.Net.Sockets;
using Server.Storage;

namespace Server.Tests;

/// <summary>What a server finds when it starts: its port, and the database of the last time.</summary>
public sealed class StartTests : IDisposable
{
    readonly ServerFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Fact]
    public async Task A_second_start_uses_the_running_server_and_takes_over_when_that_is_killed()
    {
        var (process, address) = await folder.StartAlone(ServerFolder.SparePort());
        folder.Switch("""{"Faults":[{"Status":503,"Calls":9}]}""");
        await using var second = await folder.Start(new Uri(address).Port);
        Assert.Equal((false, address), (second.IsOwn, second.Address));

        folder.Switch("{}");
        using var player = await Caller.Join(second.Address);
        await player.Ask(new RenameRequest { Name = "Robin" });
        process.Kill();
        for (var tries = 0; !second.IsOwn && tries < 600; tries++) await Task.Delay(50);

        using var same = new Caller(address) { Token = player.Token };
        Assert.Equal("Robin", (await same.Profile()).Name);
    }

    [Fact]
    public async Task A_start_waits_for_the_port_of_a_server_that_is_ending()
    {
        using var ending = new TcpListener(IPAddress.Loopback, ServerFolder.SparePort());
        ending.Start();
        var starting = folder.Start(((IPEndPoint)ending.LocalEndpoint).Port);

        // While a server closes its data it keeps the port, and breaks off every call.
        for (var broken = 0; broken < 2 && !starting.IsCompleted;)
        {
            await Task.Delay(10);
            if (!ending.Pending()) continue;

            using var call = await ending.AcceptSocketAsync();
            await call.ReceiveAsync(new byte[1]);
            broken++;
        }

        ending.Stop();
        await using var server = await starting;
        Assert.True(server.IsOwn);
    }

    [Fact]
    public async Task A_port_of_another_program_is_named()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var port = ((IPEndPoint)listener.LocalEndpoint).Port;
        var starting = folder.Start(port);
        using var asker = await listener.AcceptSocketAsync();
        await asker.ReceiveAsync(new byte[1000]);
        await asker.SendAsync("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"u8.ToArray());

        Assert.Contains($"Port {port} is taken", (await Assert.ThrowsAsync<ServerException>(() => starting)).Message);
        Assert.False(Directory.Exists(folder.Data));
    }

    [Fact]
    public async Task Settings_that_cannot_be_used_are_named()
    {
        var options = new ServerOptions { Port = 0, DataFolder = folder.Data, SettingsPath = ServerOptions.ShippedBundle };
        var failure = await Assert.ThrowsAsync<ServerException>(() => GameServer.Start(options));
        Assert.Contains(ServerOptions.ShippedBundle, failure.Message);
    }

    [Theory]
    [InlineData("overwritten")]
    [InlineData("cut short")]
    [InlineData("emptied")]
    [InlineData("deleted")]
    [InlineData("garbled in one account")]
    [InlineData("garbled where devices are looked up")]
    public async Task A_damaged_database_is_set_aside_with_a_message_and_its_copy_goes_on(string damage)
    {
        await PlayAsRobin();
        var file = folder.DatabaseFile;
        if (damage == "deleted") File.Delete(file);
        else if (damage == "garbled in one account") Sql.Run(file, "UPDATE accounts SET state = substr(state, 9)");
        else if (damage == "garbled where devices are looked up") Garble(file, index: "sqlite_autoindex_accounts_3");
        else File.WriteAllBytes(file, damage switch { "overwritten" => new byte[9000], "cut short" => File.ReadAllBytes(file)[..9000], _ => [] });

        Assert.Equal("Robin", await NameAtNextStart());
        Assert.Contains("goes on from the copy", Assert.Single(folder.Warnings));
        if (damage != "deleted") Assert.Contains(Assert.Single(Directory.GetFiles(folder.Data, "*.damaged-*")), Assert.Single(folder.Logged));
    }

    [Fact]
    public async Task A_first_session_that_is_lost_with_its_log_is_not_lost_in_silence()
    {
        var (process, address) = await folder.StartAlone();
        (await Caller.Join(address)).Dispose();
        process.Kill();
        await process.WaitForExitAsync();
        File.Delete($"{folder.DatabaseFile}-wal");

        await NameAtNextStart();
        Assert.Contains("was damaged", Assert.Single(folder.Warnings));
    }

    [Fact]
    public async Task Without_a_sound_copy_a_new_game_begins_but_not_in_silence()
    {
        await PlayAsRobin();
        foreach (var file in Directory.GetFiles(folder.Data, "accounts.db*")) File.WriteAllText(file, new string('x', 9000));

        Assert.NotEqual("Robin", await NameAtNextStart());
        await NameAtNextStart();
        Assert.Contains("a new game begins", Assert.Single(folder.Warnings));
        Assert.Equal(2, Directory.GetFiles(folder.Data, "*.damaged-*").Length);
    }

    [Fact]
    public async Task A_database_of_the_first_version_is_brought_up_to_date()
    {
        await PlayAsRobin();
        var old = Path.Combine(folder.Data, "old.db");
        Sql.Run(old, $"""
            {Schema.Steps[0]} PRAGMA user_version = 1; ATTACH '{folder.DatabaseFile}' AS played;
            INSERT INTO accounts SELECT id, number, device, state, 'a call', 'its answer' FROM played.accounts;
            """);
        File.Move(old, folder.DatabaseFile, overwrite: true);

        await (await folder.Start()).DisposeAsync();
        Assert.Equal((long)Schema.Steps.Length, Sql.Run(folder.DatabaseFile, "PRAGMA user_version"));
        Assert.Equal("its answer", Sql.Run(folder.DatabaseFile, "SELECT answer FROM kept_answers"));
        Assert.Equal("Robin", await NameAtNextStart());
        Assert.Empty(folder.Warnings);
    }

    [Fact]
    public async Task A_database_of_a_newer_version_is_left_alone()
    {
        await PlayAsRobin();
        Sql.Run(folder.DatabaseFile, "ALTER TABLE accounts RENAME TO people; PRAGMA user_version = 99");
        var before = File.ReadAllBytes(folder.DatabaseFile);

        Assert.Contains("newer version", (await Assert.ThrowsAsync<ServerException>(() => folder.Start())).Message);
        Assert.Equal(before, File.ReadAllBytes(folder.DatabaseFile));
    }

    /// <summary>Changes one letter of the device's name in an index, and leaves the table as it is.</summary>
    static void Garble(string file, string index)
    {
        var start = (int)(long)Sql.Run(file, $"SELECT (rootpage - 1) * page_size FROM sqlite_schema, pragma_page_size WHERE name = '{index}'")!;
        var bytes = File.ReadAllBytes(file);
        bytes[start + bytes.AsSpan(start).IndexOf("a device"u8)]++;
        File.WriteAllBytes(file, bytes);
    }

    async Task PlayAsRobin()
    {
        await using var server = await folder.Start();
        using var player = await Caller.Join(server.Address);
        await player.Ask(new RenameRequest { Name = "Robin" });
    }

    async Task<string> NameAtNextStart()
    {
        await using var server = await folder.Start();
        using var player = await Caller.Join(server.Address);
        return (await player.Profile()).Name;
    }
}
