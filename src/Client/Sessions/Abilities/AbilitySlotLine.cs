using Game.Tutorials;
using Game.UI.Presets;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI;

/// <summary>The card of an offered ability: a reel spins through other abilities and stops on it, and its cell takes the reel's middle.</summary>
public sealed class AbilitySlotLine : ALifetimeInitializeBindableBehaviour
{
    public const float Height = 730;

    const int ReelSize = 6, TargetIndexOffsetStart = 3, TargetIndexOffsetSpread = 2;

    /// <summary>The place of the sprite that is in the middle when a reel starts.</summary>
    const int FirstShown = 1;

    // Each reel takes longer to start than the one before it, by more than a turn of its sprites lasts: they stop from left to right.
    const float FirstAccelerationTime = 0.5f, AccelerationTimeStep = 0.35f;

    [Inject] readonly AbilitySkillsPreset preset = null!;

    PassiveAbilityItem cell = null!;
    SlotLine line = null!;
    List<PlayerPassiveAbility> items = [];
    int targetOffset;

    public Action<PlayerPassiveAbility>? OnClick { get => cell.OnClick; set => cell.OnClick = value; }
    public ISignalSubsribe OnSlotStopped => line.OnSlotStopped;
    public bool IsSkillIconEnabled { get; private set => Change(ref field, value); }

    public void InitItem(Lifetime lifetime, PlayerPassiveAbility ability, bool showTooltip, bool canChoose, bool animated, float delay)
    {
        SetLifetime(lifetime);
        cell.Init(lifetime, ability, showTooltip, canChoose, animated, delay);
        MakeBindReadyAndRebindAll();
    }

    /// <param name="offset">The line's place in its window.</param>
    public void InitSlot(List<PlayerPassiveAbility> available, int offset)
    {
        targetOffset = offset;
        FillReel(available);
        line.AccelerationTime = FirstAccelerationTime + offset * AccelerationTimeStep;
        line.Initialize(Lifetime!);
        line.OnSlotStopped.Subscribe(Lifetime!, () =>
        {
            IsSkillIconEnabled = true;
            cell.Bounce();
        });
    }

    public void Spin()
    {
        IsSkillIconEnabled = false;
        // One clatter for all reels of a window, which spin together.
        if (targetOffset == 0)
            UiSound.Play(AudioId.Roll);
        line.Spin(items.Select(preset.GetSprite));
        line.Stop(items.IndexOf(cell.PassiveAbility));
    }

    /// <summary>Spins on from the ability that shows to another one.</summary>
    public void Respin(PlayerPassiveAbility ability, List<PlayerPassiveAbility> available)
    {
        var shown = cell.PassiveAbility;
        cell.Init(Lifetime!, ability, showTooltip: true, canChoose: true, animated: true);
        FillReel(available);
        Put(shown, FirstShown);
        Spin();
    }

    protected override void Build(UiRect root)
    {
        line = SlotLine.Add(root.AddAbilityCard(Height));
        cell = root.AddPart<PassiveAbilityItem>().Fill().Tag(ElementType.TutorialSkill).ShowIf(() => IsSkillIconEnabled);
    }

    protected override void OnLifetimeInitialized() { }

    void FillReel(List<PlayerPassiveAbility> available)
    {
        var target = cell.PassiveAbility;
        items = available.FindAll(ability => preset.GetFrameType(ability) == preset.GetFrameType(target));
        items.Shuffle();
        items = [.. items.Take(ReelSize)];

        // Late in a session few abilities are left; a reel needs three.
        while (items.Count <= FirstShown + 1)
            items.Add(target);

        var place = (TargetIndexOffsetStart + targetOffset * TargetIndexOffsetSpread) % items.Count;
        Put(target, place == FirstShown ? FirstShown + 1 : place);
    }

    /// <summary>An ability that is on the reel already changes places with the one at this place.</summary>
    void Put(PlayerPassiveAbility ability, int place)
    {
        var oldPlace = items.IndexOf(ability);
        if (oldPlace >= 0)
            items[oldPlace] = items[place];
        items[place] = ability;
    }
}
