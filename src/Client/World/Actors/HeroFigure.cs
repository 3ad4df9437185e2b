using System.Numerics;
using Game.Descriptions;
using Game.Utils.InstanceManagement;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.Worlds;

/// <summary>What the hero and her companion do alike: they wear their equipment, run, and begin each volley with a first attack.</summary>
sealed class HeroFigure
{
    readonly int ticksPerSecond;
    bool isAttacking;

    public HeroFigure(IPrefabInstanceFactory factory, GDDescriptions descriptions, Armor armor, Weapon weapon, Vector3 place, Transform parent, float size = 1)
    {
        var path = new ResourcesPath().GetPlayerPreset(descriptions.GetArmor(armor.Id)?.Type ?? default);
        View = factory.Instantiate(Resources.BuiltIn.Need<LevelPlayerComponent>(path), place, Quaternion.Identity, parent);
        View.Transform.LocalScale = new Vector3(size);
        Model.SetWeapon(descriptions.GetWeapon(weapon.Id)?.Type ?? default);
        ticksPerSecond = descriptions.Constants.TicksPerSecond;
    }

    public LevelPlayerComponent View { get; }
    public PlayerViewComponent Model => View.ViewComponent;

    public void MoveTo(Vector3 place, Quaternion facing)
    {
        View.TargetRotation = facing;
        View.TargetPosition = place;
    }

    public void Run()
    {
        isAttacking = false;
        Model.PlayRunAnimation();
    }

    /// <summary>Within a volley a delay of n ticks shoots every n + 1.</summary>
    public void Attack(int ticks)
    {
        Model.PlayAttackAnimation(isAttacking ? ticks + 1 : ticks, ticksPerSecond, isFirstAttack: !isAttacking);
        isAttacking = true;
    }
}
