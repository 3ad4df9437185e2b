using System.Text;

namespace Platform.Tests;

public class StorageTests : Trial
{
    [Fact]
    public void Preferences_keep_their_kinds_over_a_restart()
    {
        var plain = Preferences.Plain;
        plain.Set("gold", 12);
        plain.Set("volume", 1f);
        plain.Set("name", (string?)null);
        plain.Save();
        Preferences.Protected.Set("token", "very secret");
        Preferences.Protected.Save();
        Frames(1);
        Restart();

        Assert.Equal((12, 1f, true), (Preferences.Plain.GetInt("gold"), Preferences.Plain.GetFloat("volume"), Preferences.Plain.Has("name")));
        Assert.Equal(("", 0, 7), (Preferences.Plain.GetText("gold"), Preferences.Plain.GetInt("volume"), Preferences.Plain.GetInt("missing", 7)));
        Assert.Equal("very secret", Preferences.Protected.GetText("token"));
        foreach (var file in Directory.GetFiles(Folder))
            Assert.DoesNotContain("very secret", File.ReadAllText(file));
    }

    [Theory]
    [InlineData("a changed letter")]
    [InlineData("cut")]
    [InlineData("emptied")]
    [InlineData("zeroed")]
    [InlineData("deleted")]
    public void What_is_read_is_whole_or_the_state_before(string damage)
    {
        var file = new SafeFile(Path.Combine(Folder, "file"));
        file.Write("one"u8.ToArray());
        file.Write("two"u8.ToArray());
        Damage(Path.Combine(Folder, "file"), damage);
        Assert.Equal(("one", FileLoss.LastChange), (file.Read(Parse), file.Loss));
        ExpectError("file");

        file.Write("six"u8.ToArray());
        Damage(Path.Combine(Folder, "file.copy"), damage);
        Assert.Equal(("six", FileLoss.None), (file.Read(Parse), file.Loss));

        File.Delete(Path.Combine(Folder, "file"));
        File.WriteAllText(Path.Combine(Folder, "file.copy"), "damaged");
        Assert.Equal((null, FileLoss.Everything), (file.Read(Parse), file.Loss));
        ExpectError("file is missing");
        ExpectError("file.copy can't be read");
        Assert.Equal((null, FileLoss.None), (file.Read(Parse), file.Loss));

        static string Parse(byte[] data) => data.Length == 3 ? Encoding.UTF8.GetString(data) : throw new InvalidDataException("it has the wrong length");
    }

    /// <summary>Only on Windows does an open file hinder the program that writes it.</summary>
    [Fact]
    public void A_file_that_a_virus_scanner_has_open_for_a_moment_is_written()
    {
        var path = Path.Combine(Folder, "file");
        var file = new SafeFile(path);
        file.Write("one"u8.ToArray());
        using var scanner = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read);
        using var end = new Timer(_ => scanner.Dispose(), null, dueTime: 200, period: Timeout.Infinite);
        file.Write("two"u8.ToArray());
        Assert.Equal("two", file.Read(Encoding.UTF8.GetString));
    }

    [Theory]
    [InlineData("preferences.json")]
    [InlineData("credentials")]
    [InlineData("device.json")]
    [InlineData("key")]
    public void After_a_clean_end_no_file_is_missed(string damaged)
    {
        Preferences.Plain.Set("gold", 12);
        Preferences.Protected.Set("token", "secret");
        var id = Device.Id;
        Restart();
        Damage(Path.Combine(Folder, damaged), "a changed letter");
        Restart();
        Assert.Equal((12, "secret", id), (Preferences.Plain.GetInt("gold"), Preferences.Protected.GetText("token"), Device.Id));
        Assert.Single(Directory.GetFiles(Folder, $"{damaged}.damaged-*"));
    }

    [Fact]
    public void After_some_quiet_seconds_the_copy_holds_the_last_change_too()
    {
        Preferences.Plain.Set("gold", 12);
        Preferences.Plain.Save();
        Frames(1);
        var path = Path.Combine(Folder, "preferences.json.copy");
        Assert.True(SpinWait.SpinUntil(IsCopied, TimeSpan.FromMinutes(1)));

        bool IsCopied()
        {
            Frames(1, seconds: 6);
            return File.Exists(path) && File.ReadAllText(path).Contains("12");
        }
    }

    [Fact]
    public void A_file_of_an_earlier_version_is_read_and_gets_its_sum()
    {
        var path = Path.Combine(Folder, "preferences.json");
        File.WriteAllText(path, """{ "gold": 12 }""");
        Restart();
        File.WriteAllText(path, File.ReadAllText(path).Replace("12", "13"));
        Restart();
        Assert.Equal(12, Preferences.Plain.GetInt("gold"));
    }

    [Fact]
    public void Credentials_can_be_stored_again_after_their_key_was_lost_with_its_copy()
    {
        Preferences.Protected.Set("token", "old");
        Restart();
        foreach (var file in Directory.GetFiles(Folder, "key*"))
            File.WriteAllText(file, "cut");
        Restart();
        Assert.Equal((false, FileLoss.Everything), (Preferences.Protected.Has("token"), Preferences.Loss));

        Preferences.Protected.Set("token", "new");
        Restart();
        Assert.Equal("new", Preferences.Protected.GetText("token"));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(Folder, "key")));
    }

    [Fact]
    public void The_id_of_the_device_is_its_owners_alone()
    {
        Restart(Options with { DataFolder = Path.Combine(Folder, "new") });
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, File.GetUnixFileMode(Folders.Persistent));

        Restart();
        var id = Device.Id;
        Restart();
        Assert.Equal(id, Device.Id);
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(Folder, "device.json")));
    }

    static void Damage(string path, string how)
    {
        var bytes = File.ReadAllBytes(path);
        if (how == "a changed letter")
            bytes[1] ^= 1;
        File.WriteAllBytes(path, how switch { "cut" => bytes[..^1], "emptied" => [], "zeroed" => new byte[bytes.Length], _ => bytes });
        if (how == "deleted")
            File.Delete(path);
    }
}
