using Game;
using Game.Tutorials;
using Game.UI;
using Game.UI.Views;
using Journeys;
using Platform;

namespace Client.Tests.Tutorials;

public class ElementTests : Journey
{
    const ElementType Type = ElementType.FuseButton;

    [Fact]
    public void The_registry_gives_the_first_of_a_type_and_the_cache_the_last()
    {
        Player.Start();
        var (provider, cache) = (Player.Service<IElementProvider>(), Player.Service<ElementCache>());
        var first = new SceneObject("first").Transform.Tag(Type).Object;
        List<string> told = [];
        provider.Subscribe(provider.Lifetime, Type, element => told.Add(element.Object.Name));
        var second = new SceneObject("second").Transform.Tag(Type).Object;
        Assert.Equal((first, second), (provider.Get(Type)!.Target, cache[Type]!.Target));

        first.Active = false;
        Assert.Same(second, provider.Get(Type)!.Target);
        Assert.Null(cache[Type]);

        first.Active = true;
        Scene.DestroyNow(second);
        Assert.Same(first, provider.Get(Type)!.Target);
        Assert.Equal(["first", "second", "first"], told);
    }

    [Fact]
    public void A_tap_reaches_both_the_button_and_its_tag()
    {
        Player.Start();
        var taps = 0;
        Player.Service<UIConfig>().InfoPopup.Open(new InfoPopupData { AcceptEvent = () => taps++, DisabelCloseBtn = true });
        Player.Until(() => Player.CanTap(ScriptLocalization.OK));
        Sight.Find(ScriptLocalization.OK)[0].Get<Button>(Find.Parents)!.Tag(Type);
        var element = Player.Service<ElementCache>()[Type]!;
        element.OnClick.Subscribe(element.Lifetime, _ => taps++);

        Player.Tap(ScriptLocalization.OK);
        Assert.Equal(2, taps);
    }
}
