using Kalvo.Engine.Descriptions.Weapons;
using Platform;

namespace Game.Worlds.Components;

/// <summary>The triggers of a hero's animator in a battle, and the endings of its clips' names.</summary>
public enum AnimStatePlayer
{
    None, Idle, PrepareRunThrow, PrepareRunBow, RunThrow, RunBow, Death, AttackBowCircle, AttackThrowCircle, AttackThrowBegin, AttackBowBegin, Appear,
    Revive, Damage,
}

/// <summary>The parameters of a hero's animator in the menus; <see cref="WeaponType"/> is a number, the others are triggers.</summary>
public enum AnimStateUIPlayer { None, Idle, WeaponType, Weapon, Clothes }

/// <summary>The ring below a hero: the player's own, or that of a companion.</summary>
public enum AuraView { None = -1, Normal, Coop }

/// <summary>What shows while a kind of weapon is held.</summary>
public sealed record PlayerWeapon(WeaponType WeaponType, params SceneObject[] WeaponObjects)
{
    /// <summary>Shows the objects of one kind and hides those of all others.</summary>
    public static void ShowOnly(PlayerWeapon[] weapons, WeaponType held)
    {
        foreach (var weapon in weapons)
            foreach (var part in weapon.WeaponObjects)
                part.Active = weapon.WeaponType == held;
    }
}
