/*
 * Fills a meadow room with thirty monsters in a grid and sixty shots that never end, as a steady
 * load. Build only sets things up; afterwards each Flight moves its own shot every frame and
 * brings it back at the opposite edge, so the number of shots stays the same.
 */
using System.Numerics;
using Platform;
using Platform.Effects;
using Platform.Models;
using Platform.Rooms;

namespace Visual.Scenes;

/// <summary>A battle at its fullest: thirty monsters, sixty shots. Its speed is what benchmarks/README.md tells.</summary>
sealed class Crowd : VisualScene
{
    static readonly string[] monsters = ["plumdrop", "leapling", "spitbloom", "duskwing", "rattleshot", "mossfist"];

    public override void Build()
    {
        Stage.BattleCamera(3);
        new SceneObject("Room").Add(new Room { Style = RoomStyle.Standard["meadow"], Height = 18 })[4, 6] = CellKind.Water;
        Stage.Add("archer", "AttackBowCircle", new Vector3(5.5f, 0, 3), 0);
        // Six kinds in rows of six give each column one kind and one clip. The last, i = 29,
        // stands at x 10, z 15.
        for (var i = 0; i < 30; i++)
            Stage.Add(monsters[i % monsters.Length], i % 2 == 0 ? "Idle" : "Run", new Vector3(1 + i % 6 * 1.8f, 0, 7 + i / 6 * 2), 180, i * 0.17f);
        for (var i = 0; i < 60; i++)
        {
            var shot = EffectBook.Standard.Make("shot");
            shot.Add(new ModelRenderer { Model = ModelBook.Standard.Find(i % 3 == 0 ? "seed" : "arrow") });
            shot.Add(new Flight(new Vector3(i * 3.7f % 11, 0.5f, i * 5.3f % 17), i * 137.5f));
        }
    }

    /// <summary>Flies straight on, and comes in again at the other side.</summary>
    sealed class Flight(Vector3 place, float yaw) : Component, IUpdate
    {
        /// <summary>
        /// This field starts from the constructor parameter of the same name and hides it in
        /// Update.
        /// </summary>
        Vector3 place = place;

        public void Update()
        {
            var way = new Vector3(MathF.Sin(yaw * MathF.PI / 180), 0, MathF.Cos(yaw * MathF.PI / 180));
            place += way * Clock.FrameTime * 7;
            // The remainder keeps its sign in C#, so the room's size is added first: -0.2 becomes
            // 10.8, and 11.2 becomes 0.2.
            var inside = new Vector3((place.X + 11) % 11, place.Y, (place.Z + 17) % 17);
            (Transform.Position, Transform.Euler) = (inside, new Vector3(0, yaw, 0));
            // Without this the trail would be drawn right across the room, from the old edge to
            // the new.
            if (inside != place)
                Object.Get<Trail>(Find.Children)?.Clear();
            place = inside;
        }
    }
}
