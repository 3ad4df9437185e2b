using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Weapons;
using Platform;

namespace Game.Worlds.Components;

/// <summary>The hero as the menus show her. Whenever she is switched on she turns round once in her clothes.</summary>
public sealed class PlayerUIViewComponent : Component, IUpdate
{
    WeaponType? currentWeapon;
    AnimStateUIPlayer previous, waiting;
    bool isInitialized;

    public ArmorType ArmorType { get; init; }
    public Animator Animator { get; init; } = null!;
    public PlayerWeapon[] PlayerWeapons { get; init; } = [];

    /// <summary>Takes the weapon and holds it up.</summary>
    public void SetWeapon(WeaponType weapon)
    {
        DefaultSetWeapon(weapon);
        waiting = AnimStateUIPlayer.Weapon;
    }

    public void DefaultSetWeapon(WeaponType weapon)
    {
        if (currentWeapon != weapon)
            PlayerWeapon.ShowOnly(PlayerWeapons, weapon);
        currentWeapon = weapon;
        TellWeapon();
    }

    /// <summary>The animation takes the place of one that still waits.</summary>
    public void PlayAnimation(AnimStateUIPlayer state) => waiting = state;

    public void Empty() { }

    public void Update()
    {
        if (!isInitialized)
        {
            isInitialized = true;
            TellWeapon();
            waiting = AnimStateUIPlayer.Clothes;
        }
        if (!Animator.Triggers.Contains(waiting.ToString()))
            return;

        if (previous != waiting)
            Animator.ResetTrigger(previous.ToString());
        Animator.Trigger(waiting.ToString());
        previous = waiting;
        waiting = AnimStateUIPlayer.None;
    }

    protected override void OnEnabled() => isInitialized = false;

    void TellWeapon()
    {
        Animator.Set(nameof(AnimStateUIPlayer.WeaponType), (int)currentWeapon.GetValueOrDefault());
        Animator.Advance(0);
    }
}
