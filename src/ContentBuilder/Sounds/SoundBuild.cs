using System.Collections.Concurrent;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using ContentBuilder.Reading;
using Newtonsoft.Json;

namespace ContentBuilder.Sounds;

/// <summary>
/// Makes the sound files and the libraries that name them. Each sound is made again only when its text, an instrument of it
/// or the synthesiser has changed. <see cref="Mastering"/> then checks it as a player will hear it.
/// </summary>
sealed class SoundBuild
{
    /// <summary>The list of the sounds that were made, with what they were made of.</summary>
    const string Digests = "Sounds/digests.txt";

    static readonly string synthesiser =
        typeof(SoundBuild).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(data => data.Key == "Synthesiser").Value!;

    readonly Problems problems;

    public SoundBuild(string content, Problems problems)
    {
        this.problems = problems;
        var reader = new SoundReader(SourceFiles.In(content, "sounds"), problems);
        Libraries = reader.Libraries;
        Sounds = reader.All;
    }

    public List<Library> Libraries { get; }
    public List<SoundHead> Sounds { get; }

    /// <summary>Gives how many sounds had to be made.</summary>
    public int Write(string folder)
    {
        Directory.CreateDirectory(Path.Combine(folder, "Sounds"));
        Directory.CreateDirectory(Path.Combine(folder, "AudioLibraries"));
        var list = Path.Combine(folder, Digests);
        var old = File.Exists(list) ? File.ReadAllLines(list).Select(line => line.Split(' ')).ToDictionary(words => words[0], words => words[1]) : [];
        var digests = Sounds.ToDictionary(sound => sound.Name, DigestOf);
        var changed = Sounds.FindAll(sound =>
            old.GetValueOrDefault(sound.Name) != digests[sound.Name] || !FilesOf(sound).All(file => File.Exists(Path.Combine(folder, file))));

        // Songs take longest, so they come first, and one by one: handed out in runs, they would all fall to one core.
        var queue = Partitioner.Create(changed.OrderByDescending(sound => sound is Song), EnumerablePartitionerOptions.NoBuffering);
        var wrong = new List<(SoundHead Sound, string Message)>();
        Parallel.ForEach(queue, new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, sound =>
        {
            var found = Make(sound, folder).Distinct().ToList();
            lock (wrong)
                wrong.AddRange(found.Select(message => (sound, message)));
        });
        foreach (var (sound, message) in wrong)
            problems.Add(sound.Place, $"{sound.Name} {message}");

        var wanted = Sounds.SelectMany(FilesOf).Select(file => Path.GetFullPath(Path.Combine(folder, file))).Append(Path.GetFullPath(list)).ToHashSet();
        foreach (var file in Directory.GetFiles(Path.Combine(folder, "Sounds"), "*", SearchOption.AllDirectories))
            if (!wanted.Contains(Path.GetFullPath(file)))
                File.Delete(file);
        foreach (var library in Libraries)
            WriteLibrary(library, folder);
        File.WriteAllLines(list, Sounds.Where(sound => !wrong.Exists(pair => pair.Sound == sound)).Select(sound => $"{sound.Name} {digests[sound.Name]}"));
        return changed.Count;
    }

    static string DigestOf(SoundHead sound) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{synthesiser}\n{sound.Library.Loudness}\n{sound.Text}")))[..32];

    public static IEnumerable<string> FilesOf(SoundHead sound) =>
        Enumerable.Range(1, sound is ShortSound { Takes: var takes } ? takes : 1)
            .Select(take => $"{ResourceOf(sound)}{(take == 1 ? "" : $".{take}")}.{(sound is Song ? "qoa" : "wav")}");

    public static string ResourceOf(string library) => $"AudioLibraries/{library}";

    /// <summary>The files of its sounds, and its own.</summary>
    public IEnumerable<string> FilesOfLibrary(string library) =>
        Sounds.Where(sound => sound.Library.Name == library).SelectMany(FilesOf).Append($"{ResourceOf(library)}.json");

    static string ResourceOf(SoundHead sound) => $"Sounds/{sound.Library.Name}/{sound.Name}";

    static IEnumerable<string> Make(SoundHead sound, string folder)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder, ResourceOf(sound)))!);
        var take = 0;
        foreach (var file in FilesOf(sound))
        {
            var channels = sound is Song song ? SongMaker.Make(song) : [ShortSoundMaker.Make((ShortSound)sound, take++)];
            Mastering.Level(channels, sound.Library.Loudness, isSong: sound is Song);
            File.WriteAllBytes(Path.Combine(folder, file), sound is Song ? QoaFile.Write(channels) : WaveFile.Write(channels[0]));
            foreach (var message in Mastering.Check(channels, sound.Library.Loudness, isSong: sound is Song))
                yield return message;
        }
    }

    void WriteLibrary(Library library, string folder)
    {
        var clips = Sounds.Where(sound => sound.Library == library)
            .Select(sound => new { sound.Name, Key = sound.Number, Clip = ResourceOf(sound), DefaultVolume = sound.Volume, CanReplay = sound.Replay });
        var text = JsonConvert.SerializeObject(new { library.Output, Clips = clips }, Formatting.Indented);
        var path = Path.Combine(folder, $"{ResourceOf(library.Name)}.json");
        if (!File.Exists(path) || File.ReadAllText(path) != text)
            File.WriteAllText(path, text);
    }
}
