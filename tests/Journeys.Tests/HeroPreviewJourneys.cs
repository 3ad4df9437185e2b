using Game.Core;
using Game.UI;
using Game.Worlds.Components;
using Platform;

namespace Journeys.Tests;

public class HeroPreviewJourneys : Journey
{
    [Fact]
    public void The_hero_shows_what_is_worn_turns_by_a_drag_and_gets_no_pet_that_came_too_late()
    {
        Player.Start(Account.Ready.Wearing(SlotType.LeftPet, EquipmentItemRarity.Rare).Wearing(SlotType.RightPet, EquipmentItemRarity.Rare, variant: 1));
        var screen = UiTemplate.Screen("Preview", CanvasLayers.Service);
        screen.AddNight(above: 0);
        screen.Object.Active = false;
        var setter = UIPlayerPrefabComponent.Add(screen).Anchor(Alignment.Centre, 0, 0, 1000, 800);
        screen.Object.Active = true;
        var lifetime = Player.Service<UIContext>().Lifetime;
        setter.Init(lifetime, null);
        var hero = setter.GetUIPlayerPrefabComponent()!;
        Player.Service<IInjector>().Inject(hero);
        hero.Initialize(lifetime);
        Player.Until(() => hero.Object.Get<PlayerUIViewComponent>(Find.Children) != null && PetsShown() == 2);
        Player.Picture("Worn", after: 2);

        var facing = hero.Root.Euler.Y;
        Player.Drag(ScriptedPlayer.Pixel(0.5f, 0.5f), ScriptedPlayer.Pixel(0.65f, 0.5f));
        Player.Until(() => MathF.Abs(hero.Root.Euler.Y - facing) > 45);
        hero.ZoomCameraToHero(true);
        Player.Picture("Zoomed", after: 1.5);

        hero.Initialize(lifetime, default, default, Kalvo.Engine.Descriptions.Pets.PetType.Earth, default);
        hero.Initialize(lifetime, default, default, default, default);
        Player.Pass(1);
        Assert.Equal(0, PetsShown());

        int PetsShown() => hero.Transform.Children.Where(place => place.Object.Name.StartsWith("Pet"))
            .Sum(place => place.Children.Count(pet => pet.Object.Active));
    }
}
