using System.Numerics;
using Platform;
using Shared.Types.Enums;

namespace Game.UI;

/// <summary>A closed chest to look at.</summary>
public sealed class ChestsHelperComponent : RawObjectController
{
    Camera camera = null!;

    /// <summary>In a template: the chest's picture, a square.</summary>
    public static RawImageObjectSetter AddPreview(UiRect parent) => RawImageObjectSetter.Add(parent, "ChestPreview", () =>
    {
        // From behind the rig, since a figure looks along z.
        var rig = new SceneObject("ChestPreview");
        var helper = rig.Add(new ChestsHelperComponent { camera = RawImageObjectHelper.AddCamera(rig, new(0, 1.4f, 2.7f)) });
        helper.camera.Transform.LocalEuler = new(16, 180, 0);
        return rig.Add<RawImageObjectHelper>().Object;
    });

    /// <summary>Each kind stands at a depth of its own, on the near side of the world: the far one lies in haze.</summary>
    public void CreateChest(ChestType type, Vector3 offset)
    {
        RawImageObjectHelper.Show(ChestViewComponent.Template(type), Transform).Transform.LocalEuler = new(0, -18, 0);
        Transform.Position = new Vector3(0, 0, -1000 - (int)type * 100) + offset;
    }

    public void CameraStateChange(bool isEnabled) => camera.Enabled = isEnabled;
}
