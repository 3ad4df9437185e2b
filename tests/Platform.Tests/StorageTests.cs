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

    [Fact]
    public void A_damaged_file_is_set_aside_and_a_cut_write_harms_nothing()
    {
        Preferences.Plain.Set("gold", 12);
        Preferences.Plain.Save();
        Frames(1);
        Host.Minimise();
        File.WriteAllText(Path.Combine(Folder, "preferences.json.new"), "{ \"gold\": 1");
        Restart();
        Assert.Equal(12, Preferences.Plain.GetInt("gold"));

        File.WriteAllText(Path.Combine(Folder, "preferences.json"), "{ \"gold\": 1");
        Restart();
        Assert.Equal(0, Preferences.Plain.GetInt("gold"));
        Assert.Single(Directory.GetFiles(Folder, "preferences.json.damaged-*"));
    }

    [Fact]
    public void Credentials_can_be_stored_again_after_their_key_was_damaged()
    {
        Preferences.Protected.Set("token", "old");
        Restart();
        File.WriteAllText(Path.Combine(Folder, "key"), "cut");
        Restart();
        Assert.False(Preferences.Protected.Has("token"));

        Preferences.Protected.Set("token", "new");
        Restart();
        Assert.Equal("new", Preferences.Protected.GetText("token"));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(Folder, "key")));
    }

    [Fact]
    public void The_id_of_the_device_is_its_owners_alone()
    {
        var id = Device.Id;
        Restart();
        Assert.Equal(id, Device.Id);
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(Folder, "device.json")));
    }
}
