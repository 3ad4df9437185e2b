using System.Collections.Concurrent;
using System.Net;
using System.Net.Http;
using System.Net.Sockets;
using System.Text;
using Microsoft.Data.Sqlite;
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
        await Until(() => second.IsOwn);

        using var same = new Caller(address) { Token = player.Token };
        Assert.Equal("Robin", (await same.Profile()).Name);
    }

    [Fact]
    public async Task Whoever_shares_a_server_finds_the_one_that_takes_over_elsewhere()
    {
        var first = await folder.Start(ServerFolder.SparePort());
        await using var second = await folder.Start(port: 0);
        await using var third = await folder.Start(port: 0);
        await first.DisposeAsync();
        using var stranger = new TcpListener(IPAddress.Loopback, new Uri(first.Address).Port);
        stranger.Start();
        foreach (var server in (GameServer[])[second, third])
            await (await server.Connect(CancellationToken.None)).DisposeAsync();
        Assert.True(second.IsOwn != third.IsOwn);
    }

    [Fact]
    public async Task A_start_waits_for_a_server_that_is_ending()
    {
        Directory.CreateDirectory(folder.Data);
        var ending = FolderLock.TryTake(Path.Combine(folder.Data, "lock"))!;
        var starting = folder.Start();
        await Task.Delay(600);
        Assert.False(starting.IsCompleted);

        ending.Dispose();
        await using var server = await starting;
        Assert.True(server.IsOwn);
    }

    [Fact]
    public async Task A_folder_has_its_own_server_whoever_has_the_port()
    {
        await PlayAsRobin();
        using var another = new ServerFolder();
        await using var foreign = await another.Start(ServerFolder.SparePort());
        await using var own = await folder.Start(new Uri(foreign.Address).Port);
        Assert.True(own.IsOwn && own.Address != foreign.Address);
        Assert.Equal("Robin", await NameOf(own, "a device"));

        // Nor does a stale or forged address lead to the other one.
        File.WriteAllText(Path.Combine(folder.Data, "address"), foreign.Address);
        Assert.Null(await FolderProof.FindServer(folder.Data));
        Assert.Equal(foreign.Address, await FolderProof.FindServer(another.Data));
    }

    /// <summary>An administrator may have any port, so there this only sees that the server answers.</summary>
    [Fact]
    public async Task A_port_that_the_system_keeps_for_others_is_no_obstacle()
    {
        await using var server = await folder.Start(port: 1);
        using var player = await Caller.Join(server.Address);
    }

    [Theory]
    [InlineData("locks")]
    [InlineData("opens alone")]
    public async Task A_start_waits_for_a_backup_that_keeps_the_database_and_says_so(string way)
    {
        await PlayAsRobin();
        var delays = new ConcurrentQueue<string>();
        var backup = way == "locks" ? Lock() : new FileStream(folder.DatabaseFile, FileMode.Open, FileAccess.Read, FileShare.None);
        var starting = GameServer.Start(folder.Options() with { Delayed = report => delays.Enqueue(report.Term) });
        while (delays.IsEmpty && !starting.IsCompleted)
            await Task.Delay(50);
        Assert.False(starting.IsCompleted);
        Assert.Equal("Server/Busy", delays.First());

        backup.Dispose();
        await using var server = await starting;
        Assert.Equal("Robin", await NameOf(server, "a device"));

        IDisposable Lock()
        {
            var connection = new SqliteConnection($"Data Source={folder.DatabaseFile};Pooling=False");
            connection.Open();
            connection.BeginTransaction();
            return connection;
        }
    }

    [Fact]
    public async Task A_program_that_has_the_database_open_and_shares_it_is_no_obstacle()
    {
        await PlayAsRobin();
        using var other = new FileStream(folder.DatabaseFile, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite);
        Assert.Equal("Robin", await NameAtNextStart());
    }

    [Fact]
    public async Task A_database_that_takes_nothing_is_known_before_anybody_plays()
    {
        await PlayAsRobin();
        var obstacle = Directory.CreateDirectory($"{folder.DatabaseFile}-wal");
        Assert.Equal("Server/CannotWrite", (await Assert.ThrowsAsync<ServerException>(() => folder.Start())).Report.Term);

        obstacle.Delete();
        Assert.Equal("Robin", await NameAtNextStart());
    }

    [Fact]
    public async Task A_game_that_cannot_take_over_says_why_and_does_so_as_soon_as_it_can()
    {
        var first = await folder.Start(ServerFolder.SparePort());
        await using var second = await folder.Start(new Uri(first.Address).Port);
        var announcement = Path.Combine(folder.Data, "address");
        File.Delete(announcement);
        var obstacle = Directory.CreateDirectory(announcement);
        using var player = new Caller(first.Address);
        await first.DisposeAsync();

        // An answer, even a bad one, would make a client give its call up. A connection that breaks as it comes about fails with the socket's own error.
        while (second.Trouble is null)
            await Assert.ThrowsAnyAsync<Exception>(() => player.Post(new TimeRequest()));
        Assert.Equal("Server/CannotWrite", second.Trouble!.Term);

        obstacle.Delete();
        await Until(() => second.Trouble is null);
        Assert.True(second.IsOwn);
    }

    [Fact]
    public async Task What_a_full_disk_does_not_take_gets_no_answer_and_can_be_sent_again()
    {
        await using var server = await folder.Start();
        using var player = await Caller.Join(server.Address);
        void Limit(int pages) => server.EditPlayer("a device", it => it.Work.Database.Read($"PRAGMA max_page_count = {pages}"));
        Limit(400);
        await Assert.ThrowsAsync<HttpRequestException>(async () =>
        {
            while (true)
                (await Caller.Join(server.Address, $"{Guid.NewGuid()}")).Dispose();
        });
        Assert.Equal("Server/DiskFull", server.Trouble!.Term);

        Limit(1 << 20);
        await player.Ask(new RenameRequest { Name = "Robin" });
        Assert.Equal(("Robin", null), ((await player.Profile()).Name, server.Trouble));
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
    [InlineData("garbled where devices are looked up")]
    [InlineData("garbled in the text of a profile")]
    [InlineData("garbled in the id of an account")]
    [InlineData("sound, but with another name")]
    public async Task A_damaged_database_is_set_aside_with_a_message_and_its_copy_goes_on(string damage)
    {
        await PlayAsRobin();
        var file = folder.DatabaseFile;

        // As after a kill: then only the database itself can tell that it is damaged.
        if (damage != "sound, but with another name")
            File.Delete($"{file}.sum");
        if (damage == "deleted")
            File.Delete(file);
        else if (damage == "garbled where devices are looked up")
            Garble(file, index: "sqlite_autoindex_accounts_3");
        else if (damage == "garbled in the text of a profile")
            Sql.Run(file, "UPDATE profiles SET content = replace(content, 'Name', 'Na\"e')");
        else if (damage == "garbled in the id of an account")
            Sql.Run(file, "UPDATE tokens SET account = 'x' || substr(account, 2)");
        else
            File.WriteAllBytes(file, damage switch
            {
                "overwritten" => new byte[9000],
                "cut short" => File.ReadAllBytes(file)[..9000],
                "emptied" => [],
                _ => Encoding.Latin1.GetBytes(ServerFolder.ReadRaw(file).Replace("Robin", "Robot")),
            });

        Assert.Equal("Robin", await NameAtNextStart());
        Assert.Equal("Server/GameRestored", Assert.Single(folder.Warnings));
        if (damage != "deleted")
            Assert.Contains(Assert.Single(Directory.GetFiles(folder.Data, "*.damaged-*")), Assert.Single(folder.Logged));
    }

    /// <summary>The damaged text can be read as well as ever.</summary>
    [Theory]
    [InlineData("Robot", 1)]
    [InlineData("Robin", 0)]
    public async Task After_a_kill_a_wrong_letter_costs_nothing_that_came_before_or_after_the_copy(string found, int damages)
    {
        await KillWithRobinAndMarian();
        File.WriteAllBytes(folder.DatabaseFile, Encoding.Latin1.GetBytes(ServerFolder.ReadRaw(folder.DatabaseFile).Replace("Robin", found)));

        await using var server = await folder.Start();
        Assert.Equal(("Robin", "Marian"), (await NameOf(server, "a device"), await NameOf(server, "another device")));
        Assert.Empty(folder.Warnings);
        Assert.Equal(damages, Directory.GetFiles(folder.Data, "*.damaged-*").Length);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4096)]
    public async Task A_file_that_is_damaged_while_the_game_runs_costs_nothing_at_its_end(int place)
    {
        await using (var server = await folder.Start())
        {
            using var player = await Caller.Join(server.Address);
            await player.Ask(new RenameRequest { Name = "Robin" });
            using var file = new FileStream(folder.DatabaseFile, FileMode.Open, FileAccess.Write, FileShare.ReadWrite) { Position = place };
            file.Write(new byte[40_000]);
        }

        Assert.Equal("Robin", await NameAtNextStart());
    }

    [Fact]
    public async Task A_battle_that_the_copy_lacks_is_paid_to_who_fought_it_and_once()
    {
        folder.Settings.Constants.EnergyForBattle = 0;
        await PlayAsRobin();
        var (process, address) = await folder.StartAlone();
        var result = new BattleCompleteRequest { Chapter = 1, Mission = 1, Level = 1, GainedGold = 126 };
        using (var player = await Caller.Join(address))
            result.BattleId = (await player.Ask(new BattleBeginRequest { Chapter = 1, Mission = 1 })).BattleId;
        process.Kill();
        await process.WaitForExitAsync();
        File.Delete(folder.DatabaseFile);

        await using var server = await folder.Start();
        using var other = await Caller.Join(server.Address, "another device");
        using var same = await Caller.Join(server.Address);
        Assert.Equal(126, (await other.Ask(result)).IgnoredGold);
        Assert.Equal(126, (await same.Ask(result)).InventoryDelta!.Gold);
        Assert.Null((await same.Ask(result)).InventoryDelta);

        // Nor is it paid again when so many battles have followed that it is forgotten.
        for (var i = 0; i < 60; i++)
            await same.Fight(new());
        Assert.Equal(126, (await same.Ask(result)).IgnoredGold);
    }

    [Fact]
    public async Task A_server_alone_tells_its_console_of_the_damage()
    {
        await PlayAsRobin();
        File.WriteAllBytes(folder.DatabaseFile, []);
        var (process, _) = await folder.StartAlone();
        Assert.StartsWith("GameRestored ", await process.StandardError.ReadLineAsync());
    }

    [Theory]
    [InlineData("deleted", false)]
    [InlineData("deleted", true)]
    [InlineData("emptied", false)]
    [InlineData("a changed letter", true)]
    public async Task What_is_lost_with_the_log_comes_from_the_copy_if_that_is_newer_and_never_in_silence(string damage, bool isCopyNewer)
    {
        await PlayAsRobin();
        var (process, address) = await folder.StartAlone();
        using (var player = await Caller.Join(address))
            await player.Ask(new RenameRequest { Name = "Marian" });
        process.Kill();
        await process.WaitForExitAsync();
        var (database, log, copy) = (folder.DatabaseFile, $"{folder.DatabaseFile}-wal", $"{folder.DatabaseFile}.copy");
        if (isCopyNewer)
        {
            File.Copy(database, copy, overwrite: true);
            File.Copy(log, $"{copy}-wal");
            Sql.Run(copy, "PRAGMA wal_checkpoint(TRUNCATE)");
        }

        var bytes = File.ReadAllBytes(log);
        bytes[100]++;
        File.WriteAllBytes(log, damage == "emptied" ? [] : bytes);
        if (damage == "deleted")
            File.Delete(log);

        Assert.Equal(isCopyNewer ? "Marian" : "Robin", await NameAtNextStart());
        Assert.Equal("Server/GameRestored", Assert.Single(folder.Warnings));
        await NameAtNextStart();
        Assert.Single(folder.Warnings);
    }

    [Fact]
    public async Task Without_a_sound_copy_a_new_game_begins_but_not_in_silence()
    {
        await PlayAsRobin();
        foreach (var file in Directory.GetFiles(folder.Data, "accounts.db*"))
            File.WriteAllText(file, new string('x', 9000));

        Assert.NotEqual("Robin", await NameAtNextStart());
        await NameAtNextStart();
        Assert.Equal("Server/GameLost", Assert.Single(folder.Warnings));
        Assert.Equal(2, Directory.GetFiles(folder.Data, "*.damaged-*").Length);
    }

    [Theory]
    [InlineData("substr(state, 9)", false)]
    [InlineData("substr(state, 9)", true)]
    [InlineData("replace(state, 'Inventory', 'Inventorz')", false)]
    [InlineData("replace(state, 'equipment', 'equipmenz')", true)]
    public async Task Only_an_unreadable_account_goes_back_to_the_copy(string damage, bool whileRunning)
    {
        await KillWithRobinAndMarian();

        void Damage() => Sql.Run(folder.DatabaseFile, $"UPDATE accounts SET state = {damage} WHERE state LIKE '%Robin%'");
        if (!whileRunning)
            Damage();
        await using (var server = await folder.Start())
        {
            if (whileRunning)
                Damage();
            Assert.Equal(("Robin", "Marian"), (await NameOf(server, "a device"), await NameOf(server, "another device")));
        }

        Assert.Equal("Server/PlayerRestored", Assert.Single(folder.Warnings));
        Assert.Equal(1L, Sql.Run(folder.DatabaseFile, "SELECT count(*) FROM damaged_accounts"));
    }

    [Fact]
    public async Task The_damage_to_a_made_up_player_is_mended_in_silence()
    {
        await using (var server = await folder.Start())
        {
            using var player = await Caller.Join(server.Address);
            await player.Ask(new Shared.Protocol.Clans.MaxClanPowerRequest());
        }

        Sql.Run(folder.DatabaseFile, "UPDATE accounts SET state = 'null' WHERE number = (SELECT max(number) FROM accounts)");
        await NameAtNextStart();
        Assert.Equal(1L, Sql.Run(folder.DatabaseFile, "SELECT count(*) FROM damaged_accounts"));
        Assert.Empty(folder.Warnings);
    }

    [Fact]
    public async Task An_unreadable_account_without_a_copy_begins_anew_under_its_ids()
    {
        await using var server = await folder.Start();
        using var player = await Caller.Join(server.Address);
        Sql.Run(folder.DatabaseFile, "UPDATE accounts SET state = 'null'");

        Assert.Equal(player.Account.CharacterId, (await player.Profile()).Id);
        Assert.Equal("Server/PlayerLost", Assert.Single(folder.Warnings));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_lost_or_damaged_key_costs_no_account(bool isLost)
    {
        await PlayAsRobin();
        var key = Path.Combine(folder.Data, "secrets.key");
        if (isLost)
            File.Delete(key);
        else
            File.WriteAllText(key, "damaged");
        Assert.Equal("Robin", await NameAtNextStart());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public async Task An_older_database_is_brought_up_to_date_and_keeps_no_device_id(int version)
    {
        Directory.CreateDirectory(folder.Data);
        var state = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Support", "player-state-0.json"));
        Sql.Run(folder.DatabaseFile, $"""
            {string.Concat(Schema.Steps[..version])} PRAGMA user_version = {version};
            INSERT INTO accounts (id, number, device, state) VALUES ('{state}' ->> '$.AccountId', 1001, 'a device', '{state}');
            INSERT INTO guests (token, device) VALUES (x'01', 'a device'), (x'02', NULL);
            """);
        File.Copy(folder.DatabaseFile, $"{folder.DatabaseFile}.copy");

        await using var server = await folder.Start();
        Assert.All(folder.Files, file => Assert.False(ServerFolder.ReadRaw(file).Contains("a device"), file));
        Assert.Matches("""^\{"Version":\d+,(?!.*Dto)""", (string)Sql.Run(folder.DatabaseFile, "SELECT state FROM accounts")!);
        Assert.Equal((long)NotifyFlags.QuestsUpdated, Sql.Run(folder.DatabaseFile, "SELECT flags FROM change_flags"));
        Assert.Equal("Robin", Sql.Run(folder.DatabaseFile, "SELECT content ->> '$.Name' FROM profiles"));

        using var player = await Caller.Join(server.Address);
        var character = await player.Profile();
        Assert.Equal(("Robin", 3), (character.Name, character.Inventory.Items.OfType<ResourceItemDto>().Single().Count));
        Assert.Contains(character.Inventory.Items, item => item is EquipmentItemDto { Level: 1 });
        Assert.Empty(folder.Warnings);
    }

    [Fact]
    public async Task An_account_of_a_newer_version_is_not_taken_for_damage()
    {
        await PlayAsRobin();
        Sql.Run(folder.DatabaseFile, "UPDATE accounts SET state = json_set(state, '$.Version', 99)");
        Assert.Contains("newer version", (await Assert.ThrowsAsync<ServerException>(() => folder.Start())).Message);
        Assert.Equal(0L, Sql.Run(folder.DatabaseFile, "SELECT count(*) FROM damaged_accounts"));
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

    /// <summary>Changes one letter of the device's hash in an index, and leaves the table as it is.</summary>
    static void Garble(string file, string index)
    {
        var start = (int)(long)Sql.Run(file, $"SELECT (rootpage - 1) * page_size FROM sqlite_schema, pragma_page_size WHERE name = '{index}'")!;
        var bytes = File.ReadAllBytes(file);
        bytes[start + bytes.AsSpan(start).IndexOf(Encoding.ASCII.GetBytes(Secrets.HashDevice("a device")!))]++;
        File.WriteAllBytes(file, bytes);
    }

    static async Task Until(Func<bool> holds)
    {
        for (var tries = 0; !holds() && tries < 600; tries++)
            await Task.Delay(50);
    }

    /// <summary>The copy knows only Robin.</summary>
    async Task KillWithRobinAndMarian()
    {
        await PlayAsRobin();
        var (process, address) = await folder.StartAlone();
        using (var other = await Caller.Join(address, "another device"))
            await other.Ask(new RenameRequest { Name = "Marian" });
        process.Kill();
        await process.WaitForExitAsync();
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
        return await NameOf(server, "a device");
    }

    static async Task<string> NameOf(GameServer server, string device)
    {
        using var player = await Caller.Join(server.Address, device);
        return (await player.Profile()).Name;
    }
}
