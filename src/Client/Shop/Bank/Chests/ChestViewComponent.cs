using Game.Utils.Extensions;
using Game.Worlds.ViewTemplates;
using Platform;
using Platform.Effects;
using Shared.Types.Enums;

namespace Game.UI;

/// <summary>The names of a chest's clips.</summary>
public enum ChestAnimationState { Idle = 0, Open = 1, NextPrize = 2 }

/// <summary>The effects that shine while a chest stands open, with each prize, and when the lock springs.</summary>
public enum ChestEffectType { Idle = 0, Collect = 1, Unlock = 2 }

/// <summary>A chest's figure and its effects. The events of its clips tell when the lid is open.</summary>
public sealed class ChestViewComponent : Component
{
    readonly Dictionary<ChestEffectType, SceneObject> effects = [];
    Animator animator = null!;
    Signal? chestIsOpen;

    public ISignalSubsribe ChestIsOpen => chestIsOpen!;

    /// <summary>The tutorial's chest looks like the common one.</summary>
    public static ChestViewComponent Template(ChestType type) => Templates.Local($"Chest{type}", () => Build(type).Object).Get<ChestViewComponent>()!;

    public void Init(Lifetime lifetime)
    {
        chestIsOpen = new(lifetime);
        PlayAnimationState(ChestAnimationState.Idle, reopening: false);
    }

    /// <param name="reopening">Only the effect of a prize begins anew; the lid stays as it is.</param>
    public void PlayAnimationState(ChestAnimationState state, bool reopening)
    {
        if (reopening)
        {
            effects[ChestEffectType.Collect].Active = false;
            effects[ChestEffectType.Collect].Active = true;
            return;
        }

        if (state == ChestAnimationState.Open)
            effects[ChestEffectType.Unlock].Active = true;
        animator.Play($"{state}");
    }

    /// <summary>An event of the clips, as is the next.</summary>
    public void OpenChestAnimationAction() => chestIsOpen?.Fire();

    public void OnFinishOpenChest() => effects[ChestEffectType.Idle].Active = true;

    static ChestViewComponent Build(ChestType type)
    {
        var root = new SceneObject("Chest");
        var skin = root.Transform.AddModel($"chest-{type.Material()}");
        skin.CastsShadow = false;

        // Each clip stays in its last pose: an open chest does not shut by itself.
        var plan = new AnimatorPlan(AnimatorPlan.Of(skin.Model!.Movements).States.Select(state => new AnimatorState(state.Name, state.Clip)));
        var chest = new ChestViewComponent { animator = root.Add(new Animator { Plan = plan, RealTime = true }) };
        foreach (var kind in Enum.GetValues<ChestEffectType>())
        {
            chest.effects[kind] = root.Transform.AddEffect($"chest-{kind.ToString().ToLowerInvariant()}", isActive: false);
            chest.effects[kind].Get<Effect>()!.RealTime = true;
        }

        return root.Add(chest);
    }
}
