using Game.Sessions;
using PellucorSDK;
using Platform;

namespace Journeys.Tests;

/// <summary>
/// One file of all that client and server keep is damaged, and the game is started on it. What waited there must arrive as it does without the damage,
/// but for what the last minute has brought, and nothing may be missing without a word. For a long sweep by hand, <c>DAMAGE_SEEDS=0-129</c> does so ten
/// times with each of these seeds.
/// </summary>
public class DamagedFolderJourneys : AccountJourney
{
    const string Setting = "a setting", ChangedByte = "a changed byte";

    static readonly string[] damages =
        [ChangedByte, "a cut", ChangedByte, "emptiness", ChangedByte, "zeros", ChangedByte, "a loss", ChangedByte, ChangedByte];

    /// <summary>These files are written by hand or for the journey, and are not damaged.</summary>
    static readonly string[] leftOut = ["settings.json", "switches.json", "lock"];

    /// <summary>The files of a game that was ended while all kinds of things waited in it.</summary>
    readonly Dictionary<string, byte[]> files = [];

    sealed record Outcome(int Gold, int Crystals, bool IsSignedIn, int Setting);

    public static TheoryData<int, int> Runs()
    {
        var seeds = Environment.GetEnvironmentVariable("DAMAGE_SEEDS")?.Split('-');
        var (first, last, times) = seeds is [var from, var to] ? (int.Parse(from), int.Parse(to), damages.Length) : (0, 1, 2);
        TheoryData<int, int> runs = [];
        for (var seed = first; seed <= last; seed++)
            runs.Add(seed, times);
        return runs;
    }

    [Theory]
    [MemberData(nameof(Runs))]
    public void A_damaged_file_costs_at_most_the_last_minute_and_nothing_in_silence(int seed, int times)
    {
        // The log tells of all damage.
        Player.Expect("Error: ");
        Fill(isKilled: seed % 2 == 1);
        Restore();
        var (whole, _) = Play();
        var goldOfMission = Player.Session.LastResult!.Gold;
        Player.Quit();

        var random = new Random(seed);
        List<string> findings = [];
        foreach (var damage in damages.Take(times))
        {
            Restore();
            var file = Damage(damage, random);
            try
            {
                var (found, words) = Play();
                Player.Quit();
                Console.Error.WriteLine($"Seed {seed}, {damage} in {file}: {(found == whole ? "nothing is lost" : found)} {words}");
                var isLastMinute = found with { Gold = whole.Gold } == whole && found.Gold >= whole.Gold - goldOfMission;
                if (found != whole && !(isLastMinute && words != ""))
                    findings.Add($"{damage} in {file}: {found} {words}");
            }
            catch (Exception failure)
            {
                findings.Add($"{damage} in {file}: {failure}");
            }
        }

        Assert.True(findings is [], $"Seed {seed}, {whole} without damage, {goldOfMission} gold in the mission\n{string.Join("\n", findings)}");
    }

    /// <summary>A sign-in, a setting, a result and a purchase that the server could not take, and a mission under way.</summary>
    void Fill(bool isKilled)
    {
        Player.Start(Account.Ready.Strong().MissionDone(1, 4).Level(30).Crystals(100));
        OpenOverlay();
        SignInByCode();
        CloseOverlay();
        Preferences.Plain.Set(Setting, 1);

        Server.SetFaults(
            new { Path = "*/battle/complete", Status = 503, Calls = 1000 },
            new { Path = "/lobby/api/v1/market/google/*", Status = 503, Calls = 1000 });
        FightIntoSecondRoom();
        Player.Session.KillSession(GameTerminatingType.FromMenu);
        Player.ReturnToLobby();
        Player.GoToBankTab("currency/crystal");
        Player.Tap("Price", near: "ShopCrystals_pack_01");
        Player.Answer("Buy");
        Player.ReturnToLobby();

        // After a kill the copies are a minute old at most: here they are from this moment.
        Server.Stop();
        Server.Start();
        Player.Minimise(TimeSpan.FromSeconds(1));
        var before = Read(Path.Combine(Player.DataFolder, "preferences.json"));
        FightIntoSecondRoom();
        if (isKilled)
        {
            Player.Kill();
            File.WriteAllBytes(Path.Combine(Player.DataFolder, "preferences.json.copy"), before);
        }
        else
        {
            Player.Quit();
            Server.Stop();
        }

        string[] all =
        [
            .. Directory.GetFiles(Player.DataFolder, "*", SearchOption.AllDirectories),
            .. Directory.GetFiles(Server.DataFolder, "*", SearchOption.AllDirectories),
            .. Directory.GetFiles(Path.GetDirectoryName(Server.StoreKeyFile)!, "store.key*"),
        ];
        foreach (var file in all.Where(file => Path.GetFileName(file) != "lock"))
            files[file] = Read(file);
        Server.Stop();
    }

    void FightIntoSecondRoom()
    {
        Player.StartMission(1, 5);
        Player.FightUntil(() => Player.Session.GetGameSession().CurrentMissionLevel.Step.Index == 1 && Player.World is { Control.IsPlaying: true });
    }

    void Restore()
    {
        Server.Stop();
        foreach (var folder in (string[])[Player.DataFolder, Server.DataFolder])
            Directory.Delete(folder, recursive: true);
        foreach (var file in Directory.GetFiles(Path.GetDirectoryName(Server.StoreKeyFile)!, "store.key*"))
            File.Delete(file);
        foreach (var (file, content) in files)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllBytes(file, content);
        }
    }

    /// <summary>Gives the name of the file that it has damaged.</summary>
    string Damage(string how, Random random)
    {
        var all = files.Keys.Where(file => !leftOut.Contains(Path.GetFileName(file)) && files[file] is not []).Order(StringComparer.Ordinal);

        // One download stands for all.
        string[] targets = [.. all.DistinctBy(file => file.EndsWith(".zip") ? ".zip" : file)];
        var file = targets[random.Next(targets.Length)];
        byte[] bytes = [.. files[file]];
        if (how == ChangedByte)
            bytes[random.Next(bytes.Length)] ^= (byte)random.Next(1, 256);
        File.WriteAllBytes(file, how switch
        {
            "a cut" => bytes[..random.Next(1, bytes.Length)],
            "emptiness" => [],
            "zeros" => new byte[bytes.Length],
            _ => bytes,
        });
        if (how == "a loss")
            File.Delete(file);
        return Path.GetFileName(file);
    }

    /// <summary>Starts, and goes to the lobby as a person would who wants everything back.</summary>
    (Outcome Outcome, string Words) Play()
    {
        var warned = Server.Warnings.Count();
        HashSet<string> words = [];
        Server.Start();
        Server.SetFaults();
        Player.Launch();
        Player.Until(() =>
        {
            Heed();
            return Player.IsInGame;
        });
        Player.Pass(1);
        Heed();
        Player.ReturnToLobby();
        Player.Until(() => Player.Service<SessionLootDepositController>().DepositStorageIsEmpty && Store.Pending.Count == 0, seconds: 90);
        Player.ReturnToLobby();
        Player.CheckBalances();
        words.UnionWith(Server.Warnings.Skip(warned));
        var (inventory, isSignedIn) = (Player.OnServer.Inventory, OrvellId.CurrentAccount is { IsRegistered: true });
        return (new(inventory.Gold, inventory.Crystal, isSignedIn, Preferences.Plain.GetInt(Setting)), string.Join(", ", words));

        void Heed()
        {
            words.UnionWith(Sight.Texts().Intersect([ScriptLocalization.FileRestored_Text, ScriptLocalization.FileLost_Text]));
            if (Player.Host.Offers(ScriptLocalization.LinkAccount_Restore))
            {
                words.Add(ScriptLocalization.LinkAccount_Restore);
                Player.Answer(ScriptLocalization.LinkAccount_Restore);
            }

            // A damaged download costs a restart, and comes again.
            if (Player.CanTap(ScriptLocalization.offline_re))
                Player.Tap(ScriptLocalization.offline_re);
        }
    }

    static byte[] Read(string path)
    {
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        var content = new byte[file.Length];
        file.ReadExactly(content);
        return content;
    }
}
