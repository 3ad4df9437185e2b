using System.IO.Compression;

namespace Platform.Tests;

public class ResourceTests : Trial
{
    class Look : IRecord
    {
        public string Name { get; init; } = "";
        public float Height { get; init; } = 1;
        public Colour Colour { get; init; }
        public Texture? Skin { get; init; }
        public bool WasRead { get; private set; }
        public void OnRead() => WasRead = true;
    }

    protected override Options Options => base.Options with { ContentFolder = Path.Combine(Folder, "content") };

    /// <summary>The smallest picture there is: one red pixel.</summary>
    static readonly byte[] pixel = Convert.FromBase64String(
        "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8DwHwAFBQIAX8jx0gAAAABJRU5ErkJggg==");

    static Dictionary<string, byte[]> Files => new()
    {
        ["Skins/Plum.png"] = pixel,
        ["Looks/Plum.json"] = """{ "Name": "plum", "Colour": "#FF0000", "Skin": "Skins/Plum" }"""u8.ToArray(),
        ["Looks/Wrong.json"] = "{ \"Name\": \"plum\",\n \"Skin\": \"Skins/Pear\" }"u8.ToArray(),
        ["Enemies/Plum.template.json"] = """{ "Template": "Enemy", "Data": { "Name": "Plum", "Height": 2 } }"""u8.ToArray(),
        ["Skins/All.atlas.json"] = """{ "Sprites": ["currency/gold", "Skins/Plum"] }"""u8.ToArray(),
        ["Skins/Shiny.material.json"] = """{ "Colours": { "_Color": "red" }, "Textures": { "_MainTex": "Skins/Plum" } }"""u8.ToArray(),
        ["Levels.v2.txt"] = "one"u8.ToArray(),
        ["Hit.wav"] = AnimationTests.SecondAsFile(),
        ["Hit.2.wav"] = AnimationTests.SecondAsFile(),
        ["Hit.3.wav"] = AnimationTests.SecondAsFile(),
    };

    void Fill()
    {
        foreach (var (name, data) in Files)
        {
            var file = Path.Combine(Folder, "content", name);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllBytes(file, data);
        }

        Restart();
        RegisterEnemy();
    }

    static void RegisterEnemy() => Templates.Register<Look>("Enemy", (assets, look) =>
    {
        var made = new SceneObject(look.Name);
        made.Transform.LocalScale = new(look.Height);
        made.Add(new ShapeRenderer { Shared = [new Material(assets.Load<Texture>("Skins/Plum") == null ? "bare" : "skin")] });
        return made;
    });

    [Fact]
    public void A_sound_with_several_takes_never_plays_one_twice_in_a_row()
    {
        Fill();
        var clip = Resources.BuiltIn.Load<SoundClip>("Hit")!;
        var source = new SceneObject("source").Add(new SoundSource());
        for (var i = 0; i < 60; i++)
            source.PlayOnce(clip);

        var heard = Sounds.Voices.Select(voice => voice.Clip.Name).ToList();
        Assert.Equal(["Hit", "Hit.2", "Hit.3"], heard.Distinct().Order());
        Assert.All(heard.Zip(heard.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));

        Scene.Destroy(clip);
        Frames(2);
        Assert.Empty(Sounds.Voices);
    }

    [Fact]
    public void Resources_are_found_by_exact_name_and_kind()
    {
        Fill();
        var assets = Resources.BuiltIn;
        var look = assets.Load<Look>("Looks/Plum")!;
        Assert.Equal(("plum", 1f, true, 1), (look.Name, look.Colour.R, look.WasRead, look.Skin!.Width));
        Assert.Same(look, assets.Load<Look>("Looks/Plum"));
        Assert.Same(look.Skin, assets.Load<Texture>("Skins/Plum"));
        Assert.Equal("one", assets.Load<string>("Levels.v2"));
        Assert.Equal(pixel, assets.Load<byte[]>("Skins/Plum"));
        foreach (var name in new[] { "looks/Plum", "Looks/Pear", "../content/Looks/Plum", Path.Combine(Folder, "content/Looks/Plum") })
            Assert.Null(assets.Load<Look>(name));
        Assert.Null(assets.Load<SoundClip>("Looks/Plum"));
        Assert.Null(assets.Load<Sprite>("Currency/Gold"));
        Assert.Equal(["currency/gold", "Skins/Plum"], assets.Need<SpriteAtlas>("Skins/All").Sprites.Select(sprite => sprite.Name));
        Assert.Same(look.Skin, assets.Need<Material>("Skins/Shiny").GetTexture("_MainTex"));
        Assert.True(assets.Need<Clip>("archer/Idle").Loops);

        Assert.Null(assets.Load<Look>("Looks/Wrong"));
        Assert.Contains("Looks/Wrong.json, line 2: there is no Texture \"Skins/Pear\"", ExpectError("Looks/Wrong"));

        var template = assets.Load<ShapeRenderer>("Enemies/Plum")!;
        Assert.Equal(("Plum", 2f, "skin", false),
            (template.Object.Name, template.Transform.LocalScale.X, template.Shared[0].Kind, template.Object.ActiveInScene));
        Assert.True(Scene.Create(template).ActiveAndEnabled);
    }

    [Fact]
    public void A_template_that_lacks_a_resource_names_both_and_its_load_still_ends()
    {
        Templates.Register("Windows/Shop", assets => new SceneObject(assets.Need<string>("Offers")));
        var load = Resources.BuiltIn.LoadLater<SceneObject>("Windows/Shop");
        Until(load);
        Assert.Equal("The template \"Windows/Shop\" can't be built: There is no String \"Offers\".", load.Error);
        ExpectError("Windows/Shop");
    }

    [Fact]
    public void Later_loads_end_in_the_order_in_which_they_were_asked_for()
    {
        Fill();
        List<string> order = [];
        var assets = Resources.BuiltIn;
        var first = assets.LoadLater<SceneObject>("Enemies/Plum");
        var (second, none) = (assets.LoadLater<Texture>("Skins/Plum"), assets.LoadLater<Texture>("Skins/Pear"));
        first.Finished += () => order.Add("first");
        second.Finished += () => order.Add("second");
        none.Finished += () => order.Add("none");
        Until(none);
        Assert.Equal(["first", "second", "none"], order);
        Assert.Same(assets.Load<SceneObject>("Enemies/Plum"), first.Result);
        Assert.Equal((null, "There is no Texture \"Skins/Pear\"."), (none.Result, none.Error));
    }

    [Fact]
    public void Bundles_are_downloaded_once_for_each_version_and_read_as_missing_when_unloaded()
    {
        using var zip = new MemoryStream();
        using (var archive = new ZipArchive(zip, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (name, data) in Files)
                using (var entry = archive.CreateEntry(name).Open())
                    entry.Write(data);
        var calls = 0;
        var damaged = true;
        Restart(Options with { Web = _ => new(200, damaged ? "no zip"u8.ToArray() : Count(zip.ToArray())) });
        RegisterEnemy();

        var cache = Path.Combine(Folder, "cache");
        BundleCache.Add(cache);
        Assert.False(BundleCache.IsReady(cache));
        Frames(1);
        Assert.True(BundleCache.IsReady(cache));

        var failed = ContentBundle.Download("https://example.com/enemies", 7, 5);
        Until(failed);
        Assert.Null(failed.Result);
        Assert.NotNull(failed.Error);
        Assert.False(BundleCache.Has("https://example.com/enemies", 7));

        damaged = false;
        var bundle = ResultOf(ContentBundle.Download("https://example.com/enemies", 7, 5));
        Assert.Equal((true, false), (BundleCache.Has("https://example.com/enemies", 7), BundleCache.Has("https://example.com/enemies", 8)));
        ResultOf(ContentBundle.Download("https://example.com/enemies", 7, 5)).Unload(loadedObjects: false);
        bundle.Unload(loadedObjects: false);
        Assert.Equal(1, calls);

        File.WriteAllText(Directory.GetFiles(cache).Single(), "damaged in the cache");
        bundle = ResultOf(ContentBundle.Download("https://example.com/enemies", 7, 5));
        Assert.Equal(2, calls);

        var (template, skin) = (bundle.Load<SceneObject>("Enemies/Plum"), bundle.Load<Texture>("Skins/Plum"));
        Assert.NotNull(template.Live());
        bundle.Unload(loadedObjects: true);
        Assert.Null(bundle.Live());
        Assert.Null(skin.Live());
        Assert.Null(bundle.Load<Texture>("Skins/Plum"));

        byte[] Count(byte[] data)
        {
            calls++;
            return data;
        }
    }

    [Fact]
    public void A_bundle_whose_list_of_files_is_damaged_is_not_held_open()
    {
        var file = Path.Combine(Folder, "enemies.zip");
        using (var archive = ZipFile.Open(file, ZipArchiveMode.Create))
            archive.CreateEntry("Levels.txt");
        var data = File.ReadAllBytes(file);
        data[data.AsSpan().IndexOf("PK\u0001\u0002"u8)] = 0;
        File.WriteAllBytes(file, data);

        var opening = ContentBundle.Open(file);
        Until(opening);
        Assert.NotNull(opening.Error);
        using var whole = new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
    }

    static T ResultOf<T>(Operation<T> operation) where T : class
    {
        Until(operation);
        return operation.Result ?? throw new InvalidOperationException(operation.Error);
    }
}
