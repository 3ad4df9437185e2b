using Game.Presets;
using Game.Utils.ExtensionMethods;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Weapons;
using Platform;
using Platform.Models;
using static Game.Worlds.ViewTemplates.ViewTemplate;

namespace Game.Worlds.ViewTemplates;

/// <summary>The hero in each kind of armour, for battles and for the menus.</summary>
public static class HeroTemplates
{
    /// <summary>Heroes are drawn larger than their bodies, as monsters are.</summary>
    const float BattleSize = 1.14f;

    static readonly (WeaponType Type, string Model, string Hand)[] weapons =
    [
        (WeaponType.Bow, "bow", "holdL"), (WeaponType.Boomerang, "boomerang", "holdR"), (WeaponType.Knife, "knife", "holdR"), (WeaponType.Axe, "axe", "holdR"),
    ];

    /// <summary>The template with her <see cref="PlayerUIViewComponent"/>.</summary>
    public static string MenuPath(ArmorType armor) => $"Characters/Hero/PRF_MenuHero_{armor}";

    internal static void Register(ResourcesPath paths)
    {
        foreach (var armor in Enum.GetValues<ArmorType>())
        {
            RegisterPooled(paths.GetPlayerPreset(armor), () => BuildForBattle(armor));
            ViewTemplate.Register(MenuPath(armor), () => BuildForMenu(armor));
        }
    }

    internal static MonoPoolItemReference Invincibility() => new(RegisterPooled("Effects/Invincibility", () =>
    {
        var root = new SceneObject("Invincibility");
        var bubble = root.Transform.AddModel("shield-bubble", BattleSize);
        bubble.Material = new Material("Shield");
        bubble.CastsShadow = false;
        return root.Add(new InvincibilityComponent { Bubble = bubble });
    }));

    static LevelPlayerComponent BuildForBattle(ArmorType armor)
    {
        var root = new SceneObject("Hero");
        var skin = root.Transform.AddModel(FigureOf(armor), BattleSize);
        var auras = root.Transform.AddChild("Auras");
        auras.AddEffect("hero-ring", isActive: false);
        auras.AddEffect("companion-ring", isActive: false);

        var figure = root.Add(new PlayerViewComponent
        {
            Animator = root.Add(new Animator { Plan = PlanOf<AnimStatePlayer>(skin.Model!) }),
            PlayerWeapons = AddWeapons(skin),
            AuraContainer = auras,
            SandParticleSystem = root.Transform.AddEffect("steps").Get<Particles>(Find.Children),
        });
        return root.Add(new LevelPlayerComponent { ViewComponent = figure, Skin = skin, RotationSpeed = 0.45f });
    }

    static PlayerUIViewComponent BuildForMenu(ArmorType armor)
    {
        var root = new SceneObject("Hero");
        var skin = root.Transform.AddModel(FigureOf(armor));
        var animator = root.Add(new Animator { Plan = PlanOf<AnimStateUIPlayer>(skin.Model!), RealTime = true });
        return root.Add(new PlayerUIViewComponent { ArmorType = armor, Animator = animator, PlayerWeapons = AddWeapons(skin) });
    }

    static string FigureOf(ArmorType armor) => armor == ArmorType.Undefined ? "hero" : $"hero-{armor.ToString().ToLowerInvariant()}";

    /// <summary>The clips that the states name. A clip that is not asked for again ends in standing: the hero lowers her bow when no enemy is left.</summary>
    static AnimatorPlan PlanOf<TStates>(Model model) where TStates : struct, Enum
    {
        var usual = AnimatorPlan.Of(model.Movements.Where(clip => Enum.IsDefined(typeof(TStates), clip.Name)));
        return new AnimatorPlan(
            usual.States.Select(state => new AnimatorState(state.Name, state.Clip) { Next = state.Next, IsOverlay = model.Clip(state.Name)!.IsOverlay }),
            usual.Transitions);
    }

    static PlayerWeapon[] AddWeapons(ModelRenderer carrier) =>
    [
        .. weapons.Select(weapon =>
        {
            var held = carrier.Transform.AddModel(weapon.Model);
            held.CarriedBy = weapon.Hand;
            held.Object.Active = false;
            return new PlayerWeapon(weapon.Type, held.Object);
        }),
    ];
}
