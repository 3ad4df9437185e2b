using System.Numerics;
using Platform;
using Platform.Rooms;

namespace Visual.Scenes;

/// <summary>A boss from close by and low down, as the camera that introduces it sees it.</summary>
sealed class Roar : VisualScene
{
    public override float PictureAt => 0.9f;

    public override void Build()
    {
        var camera = Stage.BattleCamera(0).Transform;
        (camera.Position, camera.Euler) = (new Vector3(5.5f, 3.6f, 4.2f), new Vector3(17, 0, 0));
        new SceneObject("Room").Add(new Room { Style = RoomStyle.Standard["meadow"], Height = 15 });
        Stage.Add("cinderclaw", "IntroBegin", new Vector3(5.5f, 0, 11), 170);
    }
}
