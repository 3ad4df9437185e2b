using System.Numerics;
using Game.Tutorials;
using Game.UI;
using Platform;

namespace Client.Tests.Tutorials;

public class PointerTests : Trial
{
    [Fact]
    public void An_arrows_picture_follows_it_under_another_parent_and_ends_with_it()
    {
        var page = UiRect.New("Page");
        var place = page.AddPart("Place");
        var arrow = place.AddPart("Arrow");
        var picture = arrow.AddPicture("mark/lock").Object;
        arrow.Object.Add(new ArrowComponent { ActionType = ArrowActionType.ContainerParent, Container = place });
        arrow.Position = new(30, 40, 0);
        Frames(1);
        Assert.Equal((page, arrow.Position), (picture.Transform.Parent, picture.Transform.Position));

        arrow.Object.Active = false;
        Assert.False(picture.Active);
        Scene.Destroy(arrow.Object);
        Frames(1);
        Assert.Null(picture.Live());
    }

    [Fact]
    public void A_place_on_a_canvas_is_where_the_worlds_camera_shows_it()
    {
        var canvas = UiRect.New("Screen").Object.Add(new Canvas { Camera = new SceneObject("Interface's camera").Add<Camera>() });
        var world = new SceneObject("World's camera").Add(new Camera { Orthographic = true, HalfHeight = 10 });
        world.Transform.Position = new(500, 0, -50);
        Frames(1);
        var height = ((UiRect)canvas.Transform).Size.Y;
        Assert.Equal(0, Vector3.Distance(new(0, height / 4, 0), canvas.WorldToCanvasPosition(new(500, 5, 0))), 0.01);
    }
}
