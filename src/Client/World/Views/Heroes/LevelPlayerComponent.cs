namespace Game.Worlds.Components;

/// <summary>A hero in a battle: the player's, or a companion.</summary>
public sealed class LevelPlayerComponent : LevelCollideableActorComponent
{
    static readonly AudioId[] steps = [AudioId.Steps1, AudioId.Steps2, AudioId.Steps3, AudioId.Steps4];

    int currentStep;

    public PlayerViewComponent ViewComponent { get; init; } = null!;

    /// <summary>Called by the run clips whenever a foot comes down.</summary>
    public void PlayRunSound() => BattleSounds.Play(GetNextStep());

    public AudioId GetNextStep()
    {
        currentStep %= steps.Length;
        return steps[currentStep++];
    }

    public override void UpdateTime(WorldTime time)
    {
        var before = Transform.LocalPosition;
        base.UpdateTime(time);
        ViewComponent.MatchStride((Transform.LocalPosition - before).Length() / time.DeltaTime);
    }

    public override void Reset()
    {
        base.Reset();
        ViewComponent.AuraView = AuraView.None;
    }
}
