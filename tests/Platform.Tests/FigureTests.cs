using Platform.Models;

namespace Platform.Tests;

public class FigureTests : Trial
{
    [Fact]
    public void All_figures_can_be_built()
    {
        foreach (var name in ModelBook.Standard.Names)
            Assert.NotNull(ModelBook.Standard.Find(name));
    }

    [Theory]
    [InlineData("  bone root 0 0", "line 3: the bone's place is missing")]
    [InlineData("  bone arm hand 0 0 0", "line 3: there is no bone 'hand'")]
    [InlineData("  bone root 0 0 0\n  gold | root blob 0 0 0 1", "line 4: 'blob' is no shape")]
    [InlineData("  bone root 0 0 0\n  goold | root ball 0 0 0 1", "line 4: there is no material 'goold'")]
    [InlineData("  bone root 0 0 0\n  gold | root ball 0 0 0 1 trun=1,2,3", "line 4: there is no option 'trun' here")]
    [InlineData("  bone root 0 0 0\n  gold melt=.1 | root plate 0 0 0 1 0 0 1 0 1 1", "line 4: a plate cannot melt")]
    [InlineData("  bone root 0 0 0\n  clip Idle 1\n    root turn | .5 0 0 0 | .2 0 0 0", "line 5: each key must come later than the one before")]
    [InlineData("  bone root 0 0 0\n  use nobody | root", "line 4: there is no model 'nobody'")]
    public void A_mistake_is_answered_with_its_place(string lines, string fault)
    {
        var book = new ModelBook();
        book.Read("figures.txt", $"material gold #FFF2A6 #FFC835 #EA8617 #74320F\nmodel thing\n{lines}");
        Assert.StartsWith($"figures.txt, {fault}", Assert.Throws<FormatException>(() => book.Find("thing")).Message);
    }

    [Fact]
    public void A_figure_moves_its_skin_and_carries_what_it_holds()
    {
        var book = new ModelBook();
        book.Read("figures.txt", """
            material gold #FFF2A6 #FFC835 #EA8617 #74320F
            model post
              bone root 0 0 0
              bone arm root .5 1 0 pair
              gold | arm box .5 1 0 .2 .2 .2
              clip Wave 1
                arm turn | 0 0 0 0 | 1 line 0 0 90
                at .5 Greet
                mark .75 PrepareToAttack
            model stick from=post size=2
            """);
        var post = new SceneObject("post").Add(new ModelRenderer { Model = book.Find("stick") });
        var model = post.Model!;
        Assert.Equal((2f, 3), (model.Size, model.Bones.Length));
        Assert.Equal([-0.6f, 0.6f], new[] { model.Mesh.Lower.X, model.Mesh.Upper.X }, (a, b) => MathF.Abs(a - b) < 0.01f);
        Assert.Equal(["Greet", ""], model.Movements[0].Events.Select(said => said.Method));

        var held = new SceneObject("held");
        held.Transform.SetParent(post.Transform, keepWorld: false);
        held.Transform.LocalPosition = new(1, 0, 0);
        var thing = held.Add(new ModelRenderer { Model = book.Find("post"), CarriedBy = "armR" });
        post.Show(model.Clips[0], 1);
        post.Figure!.Settle(0, post.Place);
        // The arm's joint is twice as far as written, and what points right from it now points up.
        Assert.True((thing.Place.Translation - new System.Numerics.Vector3(1, 4, 0)).Length() < 0.01f, thing.Place.Translation.ToString());
    }
}
