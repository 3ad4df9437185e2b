/*
 * Builds a grid with a cell for each sound, and a Player that plays them and watches their texts.
 * Build reads the finished files from the content builder's folder, draws the first take of each
 * sound as a wave and registers all its takes with the Player under the cell's index. When a text
 * changes, the Player writes the files again in a background task and loads the scene anew, which
 * brings in the new waves and clips.
 */
using System.Runtime.InteropServices;
using ContentBuilder.Reading;
using ContentBuilder.Sounds;
using Platform;

namespace Visual.Scenes;

/// <summary>
/// All sounds as pictures of their waves. The up and down arrows go from one to the next and play it, Enter plays it again, Backspace ends all;
/// a click plays too. When a text in content/sounds is saved, what changed is made anew and can be heard at once.
/// </summary>
sealed class SoundBoard : InterfaceScene
{
    const int Columns = 6, Width = 176, Height = 92;

    static readonly Colour plain = Colour.Parse("#1B1F4E"), marked = Colour.Parse("#6A48C4");

    /// <summary>
    /// Has to stay above the next line: static fields are set in the order of the text, and both
    /// paths need this one.
    /// </summary>
    static readonly string repository = FindRepository();
    static readonly string texts = Path.Combine(repository, "content"), files = Path.Combine(repository, "src", "ContentBuilder", "bin", "game-data");

    /// <summary>Each sound library has one of them, in turn.</summary>
    static readonly string[] colours = ["#FFD36B", "#FF9A76", "#8EE39A", "#9CC8FF", "#E3B1FF", "#F2F2F2"];

    protected override void Build(UiRect screen)
    {
        AddGround(screen, "Sounds");
        var build = new SoundBuild(texts, new Problems());
        var sounds = build.Sounds;
        var player = screen.Object.Add(new Player());
        for (var i = 0; i < sounds.Count; i++)
        {
            // The copy in index is new in each turn of the loop. The click handlers would
            // otherwise share i, which ends at sounds.Count.
            var (sound, index) = (sounds[i], i);
            var takes = SoundBuild.FilesOf(sound).Select(file => SoundClip.Read(sound.Name, File.ReadAllBytes(Path.Combine(files, file)))!).ToArray();
            var cell = screen.AddPart(sound.Name).Place(12 + i % Columns * Width, 124 + i / Columns * Height, Width - 6, Height - 6);
            var ground = cell.Object.Add(new Image { Colour = plain });
            var colour = colours[build.Libraries.IndexOf(sound.Library) % colours.Length];
            cell.AddPart("Wave").Place(4, 4, Width - 14, 52).Object
                .Add(new Image { Sprite = new Sprite(Picture(takes[0])), Colour = Colour.Parse(colour) });
            cell.AddText($"{sound.Name}", new TextStyle(FontWeight.SemiBold, 15, Colour.White)).Place(2, 58, Width - 10, 24);
            cell.Object.Add(new PointerEvents()).Clicked.Add(_ => player.Play(index));
            player.Sounds.Add((takes, (float)sound.Volume, ground));
        }
    }

    /// <summary>How far the wave goes up and down at each place.</summary>
    static Texture Picture(SoundClip clip)
    {
        const int width = Width - 14, height = 52;
        var samples = Samples(clip);
        var pixels = new byte[width * height * 4];
        // All pixels are white and only their alpha is set below, so the image's colour tints the
        // wave.
        Array.Fill(pixels, (byte)255);
        for (var x = 0; x < width; x++)
        {
            // The product is taken as a long, since 14 million samples times 161 is beyond an int.
            // If there are fewer samples than columns, Max still gives each column one sample.
            var part = samples.AsSpan((int)((long)samples.Length * x / width), Math.Max(1, samples.Length / width));
            // Starting at 0 keeps the middle line in every column, so silence shows as a thin
            // line.
            short lowest = 0, highest = 0;
            foreach (var sample in part)
                (lowest, highest) = (Math.Min(lowest, sample), Math.Max(highest, sample));
            for (var y = 0; y < height; y++)
            {
                // Rows become sample levels with 0 at the middle: row 13 of 52 gives 13 * 65536 /
                // 52 = 16384 and is lit if the column's highest sample reaches that.
                var level = (height / 2 - y) * 65536 / height;
                pixels[(y * width + x) * 4 + 3] = (byte)(level >= lowest && level <= highest ? 255 : 0);
            }
        }
        return new Texture(width, height, pixels);
    }

    static short[] Samples(SoundClip clip)
    {
        const int waveHeader = 44;
        // What does not open as QOA is taken as a wave file with 16-bit samples after a header of
        // 44 bytes.
        if (QoaReader.Open(clip.Data) is not { } song)
            return MemoryMarshal.Cast<byte, short>(clip.Data.AsSpan(waveHeader)).ToArray();

        var samples = new short[song.Length * song.Channels];
        song.Read(samples, loops: false);
        return samples;
    }

    static string FindRepository()
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Tolvane.slnx")))
            folder = Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException("The sounds are shown from within the repository.");
        return folder;
    }

    /// <summary>Plays by key, and watches the texts.</summary>
    sealed class Player : Component, IUpdate
    {
        const float Look = 0.5f;

        public readonly List<(SoundClip[] Takes, float Volume, Image Ground)> Sounds = [];

        /// <summary>Stays the same when the scene is built anew.</summary>
        static int chosen;

        SoundSource source = null!;
        DateTime seen = LastChange();
        float nextLook;
        int turn;
        bool isMaking;

        protected override void OnWake() => source = Object.Add(new SoundSource());

        protected override void OnStart() => Sounds[chosen].Ground.Colour = marked;

        public void Update()
        {
            if (Keys.WentDown(Key.Down))
                Play((chosen + 1) % Sounds.Count);
            if (Keys.WentDown(Key.Up))
                Play((chosen + Sounds.Count - 1) % Sounds.Count);
            if (Keys.WentDown(Key.Enter))
                Play(chosen);
            if (Keys.WentDown(Key.Backspace))
                source.Stop();
            // The keys are handled before this return, so they still work during a build, while no
            // second build can start.
            if (isMaking || Clock.RealNow < nextLook)
                return;

            nextLook = Clock.RealNow + Look;
            if (LastChange() > seen)
                MakeAgain();
        }

        public void Play(int index)
        {
            if (index != chosen)
                source.Stop();
            // The old cell is found through chosen, so it has to lose its mark before chosen
            // changes.
            Sounds[chosen].Ground.Colour = plain;
            chosen = index;
            var (takes, volume, ground) = Sounds[chosen];
            ground.Colour = marked;
            // The turn counts on across all sounds and the remainder picks the take: with 3 takes,
            // a turn of 4 plays index 1.
            source.PlayOnce(takes[turn++ % takes.Length], volume);
        }

        async void MakeAgain()
        {
            // Set before the build, so a text with problems is not tried again at each look, only
            // after another save.
            seen = LastChange();
            isMaking = true;
            var problems = new Problems();
            await Task.Run(() =>
            {
                var build = new SoundBuild(texts, problems);
                if (!problems.Any)
                    build.Write(files);
            });
            isMaking = false;
            foreach (var problem in problems.Lines)
                Log.Write(LogType.Warning, problem);
            if (!problems.Any)
                Scene.Load(nameof(SoundBoard));
        }

        /// <summary>
        /// Max throws on an empty folder, so at least one file has to be there.
        /// </summary>
        static DateTime LastChange() => Directory.EnumerateFiles(Path.Combine(texts, "sounds")).Max(File.GetLastWriteTimeUtc);
    }
}
