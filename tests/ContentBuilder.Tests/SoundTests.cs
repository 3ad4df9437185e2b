using ContentBuilder.Reading;
using ContentBuilder.Sounds;
using Platform;

namespace ContentBuilder.Tests;

public sealed class SoundTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("tolvane-sounds").FullName;

    string Output => Path.Combine(folder, "output");

    /// <summary>A small library with an instrument, two sounds and a song.</summary>
    const string Small = """
        library loudness -18, output World
        instrument lute, lowest e3
          string, decay 0.6
        instrument drum, lowest a2, drum yes
          skin, decay 0.2
        sound 1 Hit, takes 2
          skin a2, decay 0.3
        sound 2 Jingle
          lute g4 d5, every 0.1
        song 3 Tune, tempo 120
          key G major
          section verse
            chords G | C
            lute   g4 - b4 - d5 - b4 - | c5 - e5 - c5 - - -
            drum   x . o .
          play verse verse verse verse verse verse verse verse verse verse verse verse verse verse verse verse
        """;

    (SoundBuild Build, List<string> Problems) Build(string text, bool write = false)
    {
        Directory.CreateDirectory(Path.Combine(folder, "sounds"));
        File.WriteAllText(Path.Combine(folder, "sounds", "Small.txt"), text);
        var problems = new Problems();
        var build = new SoundBuild(folder, problems);
        if (write && !problems.Any)
            made = build.Write(Output);
        return (build, [.. problems.Lines]);
    }

    int made;

    [Fact]
    public void Only_what_changed_is_made_again()
    {
        Assert.Empty(Build(Small, write: true).Problems);
        Assert.Equal(3, made);
        Assert.True(File.Exists(Path.Combine(Output, "Sounds/Small/Hit.2.wav")));

        Build(Small, write: true);
        Assert.Equal(0, made);

        Build(Small.Replace("takes 2", "takes 1"), write: true);
        Assert.Equal(1, made);
        Assert.False(File.Exists(Path.Combine(Output, "Sounds/Small/Hit.2.wav")));

        // Both the jingle and the tune are played on it.
        Build(Small.Replace("takes 2", "takes 1").Replace("string, decay 0.6", "string, decay 0.7"), write: true);
        Assert.Equal(2, made);
    }

    [Theory]
    [InlineData("g4 - b4 -", "g4 - bb4 -", "Small.txt:14: bb4 is neither in the key nor in G")]
    [InlineData("| c5 - e5 - c5 - - -", "| c#5 - - - e5 - - -", "Small.txt:14: c#5 is neither in the key")]
    [InlineData("| c5 - e5 - c5 - - -", "| f5 - - - - - - -", "Small.txt:14: f5")]
    [InlineData("c5 - e5 - c5 - - -", "c5 - e5 - c5 - -", "Small.txt:14: 7 words don't share out a bar of 4 beats")]
    [InlineData("chords G | C", "chords G | H", "Small.txt:12: \"H\" is no chord")]
    [InlineData("drum   x", "drumm  x", "Small.txt:15: no instrument \"drumm\"; did you mean \"drum\"?")]
    [InlineData("  skin a2, decay 0.3", "  skin a2, decay 0.3\n    noise, decay 0.1", "Small.txt:8: this line is indented further")]
    [InlineData("    drum   x", "      drum   x", "Small.txt:15: this line is indented further")]
    [InlineData("skin a2, decay 0.3", "skin a2, deca 0.3", "did you mean \"Decay\"?")]
    [InlineData("every 0.1", "every -0.1", "Small.txt:9: lute is struck before the sound begins")]
    [InlineData("library", "library \"", "Small.txt:1: a text without its closing quote")]
    [InlineData("skin a2, decay 0.3", "skin a2, gain -200, decay 0.3", "")]
    [InlineData("play verse verse verse", "play verse", "Tune repeats after 56 s; a song takes 60 at least")]
    [InlineData("skin a2, decay 0.3", "noise, grain 30, decay 0.05", "Small.txt:6: Hit ")]
    public void A_mistake_is_answered_with_file_and_line(string text, string by, string message)
    {
        var problems = Build(Small.Replace(text, by), write: true).Problems;
        if (message == "")
            Assert.Empty(problems);
        else
            Assert.Contains(problems, line => line.Contains(message));
    }

    [Theory]
    [InlineData("nothing", "")]
    [InlineData("silence", "can't be heard")]
    [InlineData("spike", "has peaks of -0.4 dB")]
    [InlineData("softer", "is 6.0 dB softer than its library")]
    [InlineData("cut", "clicks where its end meets its beginning")]
    public void What_would_disturb_a_listener_is_told(string fault, string message)
    {
        const double loudness = -18;
        // A minute holds a whole number of waves, so the tone goes round without a seam.
        var tone = Enumerable.Range(0, 61 * Synthesiser.Rate).Select(i => (float)Math.Sin(i * Math.Tau * 200 / Synthesiser.Rate)).ToArray();
        Mastering.Level([tone], loudness, isSong: true);
        if (fault == "silence")
            Array.Clear(tone);
        if (fault == "spike")
            tone[5000] = 0.95f;
        if (fault == "softer")
            Synthesiser.Scale(tone, 0.5);
        if (fault == "cut")
            tone = tone[..^40];

        var told = Mastering.Check([tone], loudness, isSong: true).ToList();
        if (message == "")
            Assert.Empty(told);
        else
            Assert.StartsWith(message, Assert.Single(told));
    }

    [Fact]
    public void Every_shot_has_several_takes_and_none_begins_hard()
    {
        using var content = new ContentFixture();
        var shots = new SoundBuild(content.Folder, new Problems()).Sounds.Where(sound => sound.Library.Name == "Shot").Cast<ShortSound>().ToList();
        Assert.NotEmpty(shots);
        Assert.All(shots, shot =>
        {
            Assert.True(shot.Takes >= 3, $"{shot.Name} has {shot.Takes} takes");
            var samples = ShortSoundMaker.Make(shot, take: 1);
            var half = samples.Max(Math.Abs) / 2;
            var rise = Array.FindIndex(samples, sample => Math.Abs(sample) > half) * 1000.0 / Synthesiser.Rate;
            Assert.True(rise >= 3, $"{shot.Name} is half as loud as ever after {rise} ms");
            Assert.NotEqual(samples, ShortSoundMaker.Make(shot, take: 2));
        });
    }

    [Fact]
    public void Music_reads_back_as_it_was_written_and_goes_round_without_a_gap()
    {
        const int length = 12345;
        float[][] channels = [new float[length], new float[length]];
        for (var i = 0; i < length; i++)
            (channels[0][i], channels[1][i]) = (0.5f * MathF.Sin(i * 0.05f), 0.3f * MathF.Sin(i * 0.21f));
        var original = channels.Select(channel => channel.ToArray()).ToArray();
        var reader = QoaReader.Open(QoaFile.Write(channels))!;
        Assert.Equal((2, length, Synthesiser.Rate), (reader.Channels, reader.Length, reader.Rate));

        reader.Position = length - 100;
        var samples = new short[400];
        Assert.Equal(200, reader.Read(samples, loops: false));
        reader.Position = length - 100;
        Assert.Equal(400, reader.Read(samples, loops: true));
        for (var i = 0; i < samples.Length; i++)
        {
            var at = (length - 100 + i / 2) % length;
            Assert.Equal(channels[i % 2][at], samples[i] / 32767f, 4);
            Assert.Equal(original[i % 2][at], samples[i] / 32767f, 0.01f);
        }
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
