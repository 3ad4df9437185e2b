using System.Numerics;
using Game.UI.Presets;
using Platform;

namespace Game.UI.Map;

/// <summary>The effects of the map's islands by their names. Of two entries with one name the last counts.</summary>
public sealed class MapRegionEffectsPreset : IPrefabPreset<string>
{
    public EnumEffects[] ImagesList { get; init; } = [];

    public static MapRegionEffectsPreset Standard()
    {
        const string stars = "Effects/Map/Stars";
        Templates.Register(stars, _ => StarBurst.Build());
        return new() { ImagesList = [.. MapLayout.Chapters.Select(island => new EnumEffects(LobbyMapViewPrefab.OpeningOf(island.Chapter), new(stars)))] };
    }

    public bool Contains(string key) => Find(key) != null;

    public Task<SceneObject?> GetPrefab(string key, CancellationToken token)
    {
        if (Find(key) is { } entry)
            return entry.Effect.LoadAsync(token);

        Log.Write(LogType.Warning, $"MapRegionEffectsPreset.GetPrefab {key} not found!");
        return Task.FromResult<SceneObject?>(null);
    }

    EnumEffects? Find(string key) => Array.FindLast(ImagesList, entry => entry.EffectId == key);

    public sealed record EnumEffects(string EffectId, SceneObjectResourceReference Effect);
}

/// <summary>Stars that fly out from the middle of an island.</summary>
sealed class StarBurst : Component
{
    const int Count = 18;
    const float Seconds = 2;

    public static SceneObject Build() => UiRect.New("Stars").Anchor(Alignment.Centre, 0, 0, 0, 0).Object.Add(new StarBurst()).Object;

    protected override void OnStart()
    {
        for (var i = 0; i < Count; i++)
        {
            var star = ((UiRect)Transform).AddPicture("effect/star").Anchor(Alignment.Centre, 0, 0, 90, 90);
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Count);
            Motions.MoveAnchored(star.Rect, new Vector2(cos, sin * 0.7f) * (i % 2 == 0 ? 720 : 480), Seconds).Ease(Ease.OutCubic).On(MotionClock.Real);
            Motions.Fade(star, 0, 0.8f).Delay(Seconds - 0.8f).On(MotionClock.Real);
        }

        StartRoutine(Leave());
    }

    IEnumerator<Wait> Leave()
    {
        yield return Wait.RealSeconds(Seconds);
        Scene.Destroy(Object);
    }
}
