using Game;
using Game.Core;
using Game.UI.Presets;
using Platform;

namespace Client.Tests.Assets;

public class ResourceTests : Trial
{
    const string Path = "Things/Barrel";

    readonly List<string> said = [];
    readonly Lifetime.Definition scope = Lifetime.Eternal.DefineNested();
    readonly PrefabResourceBundleManager templates = new();

    public ResourceTests()
    {
        Templates.Register(Path, _ => new SceneObject("Barrel"));
        Resources.BuiltIn.Put("ResourceReferences", new ResourceReferenceData { References = [new("1", "Old/Barrel"), new("1", Path)] });
    }

    sealed class Preset : IPrefabPreset<string>
    {
        public TaskCompletionSource<SceneObject?> Answer { get; private set; } = new();

        public bool Contains(string key) => key == "Crate";

        public Task<SceneObject?> GetPrefab(string key, CancellationToken token)
        {
            var answer = Answer = new();
            token.Register(() => answer.TrySetCanceled(token));
            return answer.Task;
        }
    }

    public override void Dispose()
    {
        scope.Terminate();
        base.Dispose();
    }

    [Fact]
    public void Released_copies_come_back_and_wrong_ones_are_refused()
    {
        var barrel = templates.GetPrefab(Path);
        var copy = barrel.Instantiate();
        barrel.Release(copy);
        Assert.Equal($"pool contains this gameObject: {Path}", Assert.Throws<ArgumentException>(() => barrel.Release(copy)).Message);
        Assert.Equal(
            $"gameObject not in instance list: {Path}, value in pool: False",
            Assert.Throws<ArgumentException>(() => barrel.Release(new SceneObject("Other"))).Message);
        Assert.Equal($"value can't bee null:{Path}", Assert.Throws<NullReferenceException>(() => barrel.Release((Component?)null)).Message);
        Assert.EndsWith("prefab path: Nothing", Assert.Throws<InvalidOperationException>(() => templates.GetPrefab("Nothing").Instantiate()).Message);
        Assert.Same(copy, barrel.Instantiate());

        barrel.Release(copy);
        Scene.Destroy(copy);
        var next = barrel.Instantiate();
        Assert.NotNull(next.Live());
        templates.Dispose();
        barrel.Release(next);
        Assert.Null(next.Live());
    }

    [Fact]
    public void A_finished_load_calls_every_living_subscriber_again()
    {
        var barrel = templates.GetPrefab(Path);
        var brief = scope.Lifetime.DefineNested();
        barrel.LoadAsync(scope.Lifetime, _ => said.Add("a")).LoadAsync(brief.Lifetime, _ => said.Add("b"));
        Assert.Empty(said);
        Frames(1);
        brief.Terminate();
        barrel.LoadAsync(scope.Lifetime, _ => said.Add("c"));
        Assert.Equal(["a", "b", "a", "c"], said);
    }

    [Fact]
    public void A_preset_that_fails_calls_back_and_is_asked_again_but_a_cancelled_request_is_silent()
    {
        var preset = new Preset();
        var crate = templates.GetPrefab("Things/Crate", preset);
        Ask(request => request.Terminate());
        Ask(_ => preset.Answer.SetException(new IOException("cut off")));
        Ask(_ => preset.Answer.SetResult(Resources.BuiltIn.Load<SceneObject>(Path)));
        Assert.Equal(["completed False, error True", "completed True, error False"], said);
        Assert.Equal(1, Logged.RemoveAll(entry => entry.Type == LogType.Exception));

        void Ask(Action<Lifetime.Definition> meanwhile)
        {
            var request = scope.Lifetime.DefineNested();
            crate.LoadAsync(request.Lifetime, result => said.Add($"completed {result.IsCompleted}, error {result.IsError}"));
            meanwhile(request);
            Frames(1);
            request.Terminate();
        }
    }

    [Fact]
    public void A_batch_tells_once_when_all_of_it_is_there()
    {
        var resources = new ResourceManager();
        var batch = new ResourceBatchLoader(scope.Lifetime, resources, () => said.Add("all"));
        Action? done = null;
        batch.Add<string>("Missing", text => said.Add(text ?? "none"));
        batch.Add(release => done = release);
        batch.Load();
        Frames(2);
        Assert.Equal(["none"], said);

        done!();
        scope.Terminate();
        Assert.Equal(["none", "all"], said);
        Assert.Throws<InvalidCastException>(() => resources.Get<Sprite>("Missing"));
    }

    [Fact]
    public void A_reference_gives_its_asset_or_nothing_but_never_fails()
    {
        var (known, unknown) = (new SceneObjectResourceReference("1"), new SceneObjectResourceReference("2"));
        Task<SceneObject?>[] loads = [known.LoadAsync(), known.LoadAsync(new CancellationToken(true)), unknown.LoadAsync()];
        Frames(2);
        Assert.Equal(["Barrel", null, null], loads.Select(load => load.IsCompletedSuccessfully ? load.Result?.Name : "not done"));
    }

    [Fact]
    public void A_template_is_shown_only_while_its_holder_is_enabled()
    {
        var holder = new SceneObject("Holder").Add(new AsyncResourcePrefab { Prefab = new("1") });
        Assert.Equal([0, 1, 0], new[] { false, true, false }.Select(enabled =>
        {
            holder.Enabled = enabled;
            Frames(3);
            return holder.Transform.Children.Count;
        }));
    }

    [Fact]
    public void A_portrait_shows_the_picture_of_the_chosen_avatar()
    {
        var picture = new Sprite(new Texture(1, 1, new byte[4]));
        var injector = new Injector();
        injector.ToValue(new AvatarsPreset { Images = { new(picture, AvatarType.AvatarDragon1), new(picture, AvatarType.AvatarFacebook) } });
        Assert.Same(picture, Portrait(AvatarType.AvatarDragon1).Sprite);
        Assert.False(Portrait(AvatarType.AvatarGenie1).IsReady);
        Assert.False(Portrait(AvatarType.AvatarFacebook).IsReady);
        Assert.Null(new AsyncAvatar(scope.Lifetime, null, injector).Sprite);

        AsyncAvatar Portrait(AvatarType type) => new(scope.Lifetime, new AvatarDto { CurrentAvatar = type }, injector);
    }
}
