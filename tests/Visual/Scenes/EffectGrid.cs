using System.Numerics;
using Platform;
using Platform.Effects;
using Platform.Rooms;

namespace Visual.Scenes;

/// <summary>The effects of one file in a grid, at their size in a battle, again and again. The picture catches each early in its life.</summary>
abstract class EffectGrid(string file, string chapter, int columns = 3) : VisualScene
{
    const float Round = 2.5f, Width = 11, Depth = 24, Caught = 0.3f;

    /// <summary>Names of figures, each with the effects that are shown on it.</summary>
    static readonly Dictionary<string, string[]> bearers = new()
    {
        ["plumdrop"] = ["hit", "hit-critical", "burning", "frozen", "poisoned", "target"],
        ["archer"] = ["heal", "level-up", "stars", "ability", "revive", "critical-shot", "shield", "coins", "coin-taken", "hero-ring"],
    };

    public override float PictureAt => 2;

    public override void Build()
    {
        // Without perspective, every cell of the grid has the same size.
        var camera = Stage.BattleCamera(0);
        (camera.Orthographic, camera.HalfHeight) = (true, Width * 16 / 9 / 2);
        camera.Transform.Position = new Vector3(Width / 2, 0, Depth / 2) - camera.Transform.Forward * 30;
        new SceneObject("Room").Add(new Room { Style = RoomStyle.Standard[chapter], Height = (int)Depth });

        var names = EffectBook.Standard.NamesIn($"effects/{file}.txt").ToList();
        var rowDepth = (Depth - 1.5f) / ((names.Count + columns - 1) / columns);
        foreach (var (i, name) in names.Index())
        {
            var place = new Vector3((i % columns + 0.5f) * Width / columns, 0, Depth - 0.5f - (i / columns + 0.5f) * rowDepth);
            Caption.Add(name, Caption.Name, place + new Vector3(0, 0.3f, -0.42f * rowDepth));
            foreach (var bearer in bearers.Where(bearer => bearer.Value.Contains(name)))
                Stage.Add(bearer.Key, "Idle", place, 180);

            var (spot, seconds) = (new SceneObject(name).Transform, EffectBook.Standard.SecondsOf(name));
            spot.Position = place;
            if (float.IsFinite(seconds))
                spot.Object.Add(new Again(Round, () => Play(name, spot), wait: PictureAt - seconds * Caught));
            else
                Play(name, spot);
        }
    }

    static void Play(string name, Transform spot)
    {
        var (kind, place) = (name.Split('-')[0], spot.Position);
        var aside = kind switch { "hit" or "muzzle" => new Vector3(0.2f, 0.5f, -0.2f), "coins" => new Vector3(1.2f, 0, 0), _ => default };
        var effect = EffectBook.Standard.Play(name, place + aside);
        effect.Target = spot;
        effect.Shaken = kind == "boss" ? Camera.All[0].Transform : null;
        if (effect.Object.Get<Trail>(Find.Children) != null)
            Motions.Value(0f, 360f, 0.75f, angle => Circle(effect.Transform, place, angle), effect).Ease(Ease.Linear).Loops(-1);
        else if (effect.Object.Get<Line>(Find.Children) != null)
        {
            effect.Transform.Position = place + new Vector3(-1.2f, 0, -1);
            effect.End = place + new Vector3(1.2f, 0, 1);
        }
    }

    static void Circle(Transform shot, Vector3 middle, float degrees)
    {
        shot.Euler = new Vector3(0, degrees, 0);
        shot.Position = middle + shot.Forward * 0.85f + new Vector3(0, 0.5f, 0);
    }
}

sealed class EffectsOfHits() : EffectGrid("hits", "meadow");

sealed class EffectsOfWeight() : EffectGrid("weight", "swamp", columns: 2);

sealed class EffectsOfShots() : EffectGrid("shots", "meadow");

sealed class EffectsOfWarnings() : EffectGrid("warnings", "swamp");

sealed class EffectsOfGifts() : EffectGrid("gifts", "forge");
