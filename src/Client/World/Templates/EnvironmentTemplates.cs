using System.Numerics;
using Game.Presets;
using Game.Utils.ExtensionMethods;
using Game.Worlds.Components;
using Platform;
using Platform.Rooms;
using static Game.Worlds.ViewTemplates.ViewTemplate;

namespace Game.Worlds.ViewTemplates;

/// <summary>The room of a chapter, with its gate, its air and the bounds of the camera.</summary>
static class EnvironmentTemplates
{
    const float Width = 11, Middle = Width / 2;

    /// <summary>
    /// How far beyond the room's edges the camera's picture may reach. The far one is reckoned for a camera at its lowest; by the time the
    /// hero is there it has risen and tilted, and sees four cells less.
    /// </summary>
    const float Before = 3.8f, Behind = 17.5f, Aside = 2, FarAside = 7.5f;

    public static SceneObjectResourceReference Environment(string style) => new(Register($"Environments/{style}", () => Build(RoomStyle.Standard[style])));

    public static LevelObstacleReference Obstacle(CellKind kind) => new(RegisterPooled($"Obstacles/{kind}", () =>
    {
        var cell = new SceneObject(kind.ToString());
        cell.Add(new RoomCell { Kind = kind });
        return cell.Add<LevelObstacleComponent>();
    }));

    static LevelEnvironmentComponent Build(RoomStyle style)
    {
        var root = new SceneObject(style.Name).Transform;
        var room = root.AddChild("Room").Object.Add(new Room { Style = style });
        root.AddChild("Lamps").Object.Add(new LampEffects(room));
        var air = root.AddEffect(style.Air);
        var exit = root.AddChild("Exit", new Vector3(Middle, 0, 0));
        var top = root.AddChild("Top", new Vector3(Middle, 0, 0));
        var gate = style.MakeGate();
        exit.AddChild(gate.Transform);

        var sign = exit.AddPlate("Sign", new Vector3(0, 2.9f, 0), 150, 150);
        sign.AddPicture("battle/sign").Fill();

        return root.Object.Add(new LevelEnvironmentComponent
        {
            Elements =
            [
                room.Object.Add(new LevelBackgroundElementEnvironmentComponent { Room = room }),
                air.Add(new LevelParticleElementEnvironmentComponent { ParticleSystems = [.. air.All<Particles>().Select(OverTheRoom)] }),
                exit.Object.Add(new LevelTopElementEnvironmentComponent { Offset = Room.ExitOffset }),
                top.Object.Add(new LevelTopElementEnvironmentComponent { Offset = Behind }),
            ],
            TopCornet = top,
            BotCorner = root.AddChild("Bottom", new Vector3(Middle, 0, -Before)),
            LeftCornet = root.AddChild("Left", new Vector3(-Aside, 0, 0)),
            RightCorner = root.AddChild("Right", new Vector3(Width + FarAside, 0, 0)),
            Sign = sign.Object,
            LevelText = sign.AddText("", Theme.Giant).Fill(18, 14, 18, 34),
            BossIcon = sign.AddIcon("mark/skull", 75, 66, 96).Object,
            DoorAnimator = gate,
            OpenedDoor = exit.AddEffect("way-out", isActive: false),
        });

        static LevelParticleElementEnvironmentComponent.Container OverTheRoom(Particles particles)
        {
            particles.ShapeScale = Vector3.One;
            return new(particles, Axis3.X, Axis3.Z);
        }
    }
}
