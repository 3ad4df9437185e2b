using System.IO.Compression;
using AsyncBundles;
using Platform;

namespace Client.Tests.Assets;

/// <summary>Each bundle here holds one material; its name is the id of that asset too.</summary>
public class BundleTests : Trial
{
    const string Address = "http://127.0.0.1/";

    readonly List<string> requested = [];

    public BundleTests()
    {
        FrameLoop.Quit();
        StartLoop(call =>
        {
            requested.Add(call.Address[Address.Length..]);
            return call.Address.Contains("broken") ? new WebAnswer(500, []) : new WebAnswer(200, Zip());
        });
        AsyncAssets.Reset();
    }

    [Theory]
    [InlineData(UnloadType.HoldWhileUsed, true, false, false)]
    [InlineData(UnloadType.UnloadAfterResolve, false, false, true)]
    [InlineData(UnloadType.NeverUnload, true, true, true)]
    public void A_bundle_unloads_as_its_policy_says(UnloadType policy, bool isOpenWhileUsed, bool isOpenAfterwards, bool assetStays)
    {
        Offer(Web("a", policy));
        var reference = Load("a");
        Assert.Equal((isOpenWhileUsed, true), (Named("a").IsReady, reference.Result.Live() != null));
        reference.Dispose();
        Assert.Equal((isOpenAfterwards, assetStays), (Named("a").IsReady, reference.Result.Live() != null));
    }

    [Fact]
    public void A_new_holder_does_not_call_off_the_delay()
    {
        Offer(Web("a", delay: 2));
        Load("a").Dispose();
        Pass(1);
        var second = AsyncAssets.Retain<Material>("a");
        Pass(0.5);
        second.Dispose();
        Pass(0.4);
        Assert.True(Named("a").IsReady);
        Pass(0.2);
        Assert.False(Named("a").IsReady);
        Assert.Single(requested);
    }

    [Fact]
    public void Dependencies_come_first_and_leave_with_their_last_user_and_a_context_holds_once()
    {
        Offer(Web("a", needs: ["shared", "unknown"]), Web("b", needs: ["shared"]), Web("shared"));
        var (first, other) = (Load("a", context: this), Load("b"));
        Load("a", context: this);
        Assert.Equal(["shared", "a", "b"], requested);

        first.Dispose();
        Assert.Equal((false, true), (Named("a").IsReady, Named("shared").IsReady));
        other.Dispose();
        Assert.False(Named("shared").IsReady);
    }

    [Fact]
    public void A_download_is_tried_three_times_and_anew_when_all_holders_have_left()
    {
        Offer(Web("a", delay: 5, needs: ["broken"]), Web("broken", delay: 5));
        var reference = Load("a");
        Pass(2.2);
        Assert.False(reference.IsResolved);
        Pass(1);
        Assert.True(reference.IsFail && Load("a").IsFail);
        Assert.Equal(3, requested.Count(name => name == "broken"));

        reference.Dispose();
        Load("a");
        Assert.Equal(4, requested.Count(name => name == "broken"));
    }

    [Fact]
    public void The_queue_keeps_its_order_and_its_limit_and_forgets_what_nobody_wants()
    {
        Offer(Web("a"), Web("b"), Web("c"), Web("d"));
        while (!AsyncAssets.IsReady)
            Frames(1);
        var references = "abcd".Select(name => AsyncAssets.Retain<Material>($"{name}")).ToList();
        Assert.Equal(2, AsyncAssets.Impl.Loaders.Queue.Current.Count);
        references[2].Dispose();
        Pass(0.5);
        Assert.Equal(["a", "b", "d"], requested);
        Assert.True(references[2] is { IsResolved: false, Task.IsCompleted: true });
    }

    [Fact]
    public void Another_version_is_downloaded_and_the_same_is_not()
    {
        foreach (var hash in new[] { "1", "1", "2" })
        {
            AsyncAssets.Reset();
            Offer(new Bundle { Name = "a", Uri = Address + "a", Hash = hash });
            Load("a").Dispose();
        }

        Assert.Equal(2, requested.Count);
    }

    [Fact]
    public void Bundles_on_the_device_need_no_download_and_only_an_unknown_id_fails()
    {
        File.WriteAllBytes(Path.Combine(Folders.Persistent, "file.zip"), Zip());
        Resources.BuiltIn.Put("packed", Zip());
        Offer(new Bundle { Name = "file", Uri = "{Data}/file.zip" }, new Bundle { Name = "resource", Uri = "packed" },
            new Bundle { Name = "nowhere", Uri = "nowhere" });
        Assert.All([Load("file"), Load("resource")], reference => Assert.NotNull(reference.Result));
        Assert.True(Load("nowhere").IsFail && Load("unknown").IsFail);

        var ofAnotherKind = AsyncAssets.Retain<SoundClip>("file");
        Pass(0.1);
        Assert.True(ofAnotherKind is { IsResolved: true, IsFail: false, Result: null });
        Assert.Empty(requested);
    }

    [Fact]
    public void Whoever_releases_another_reference_when_told_stops_only_that_one()
    {
        Offer(Web("a"));
        var (first, released, last) = (AsyncAssets.Retain<Material>("unknown"), AsyncAssets.Retain<Material>("lost"), AsyncAssets.Retain<Material>("a"));
        first.ExecuteOnResolved(first.Lifetime, _ => released.Dispose());
        Pass(0.5);
        Assert.True(released is { IsResolved: false, Task.IsCompleted: true });
        Assert.NotNull(last.Result);
    }

    static Bundle Web(string name, UnloadType policy = default, float delay = 0, string[]? needs = null) =>
        new() { Name = name, Uri = Address + name, Hash = "1", UnloadType = policy, DelayToUnload = delay, Dependencies = needs };

    static void Offer(params Bundle[] bundles) => Resources.BuiltIn.Put(AssetManifestFile.Name, new AssetManifestFile
    {
        Manifest = new()
        {
            NumberOfParallelDownloads = 2,
            RetryCount = 2,
            RetryDelay = 1,
            Bundles = bundles,
            Assets = [.. bundles.Select(bundle => new Asset("thing", bundle.Name, bundle.Name))],
            KeyPaths = [new("{Data}", null, AssetPathKeyType.PersistentDataPath)],
        },
    });

    static AsyncBundle Named(string name) => AsyncAssets.Bundles.Single(bundle => bundle.Name == name);

    static AsyncReference<Material> Load(string guid, object? context = null)
    {
        var reference = AsyncAssets.Retain<Material>(guid, context);
        Pass(0.5);
        return reference;
    }

    static byte[] Zip()
    {
        using var bytes = new MemoryStream();
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
        using (var entry = archive.CreateEntry("thing.material.json").Open())
            entry.Write("""{"Kind":"plain"}"""u8);
        return bytes.ToArray();
    }
}
