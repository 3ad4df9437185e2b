using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;

namespace Game.Worlds;

/// <summary>The hero of a clan member, who fights along. Nothing hurts her.</summary>
public sealed class BuddyActor : Actor
{
    /// <summary>Of the hero's size, so that the two can't be confused.</summary>
    const float Size = 0.72f;

    [Inject] readonly WorldTimeController time = null!;

    HeroFigure? figure;

    public int Id { get; set; }
    public Armor Armor { get; set; }
    public Weapon Weapon { get; set; }
    public Totem[] Totems { get; set; } = [];

    public override LevelActorComponent? ActorComponent => figure?.View;

    protected override void OnInitialized()
    {
        figure = new HeroFigure(Factory, Descriptions, Armor, Weapon, ToScene(Position), Roots.Players, Size);
        figure.Model.AuraView = AuraView.Coop;
        Lifetime.AddAction(() =>
        {
            figure.View.ReturnToPool();
            figure = null;
        });
    }

    protected override void OnPositionChanged() => figure?.MoveTo(ToScene(Position), GetQuaternionByPosition());

    protected override void OnStartMoving() => figure?.Run();

    protected override void OnStopMoving() => figure?.Model.PlayAnimation(AnimStatePlayer.Idle);

    protected override void OnPrepareToMove() => figure?.Model.PlayPrepareRunAnimation();

    protected override void OnTargetAttack(int ticks, Actor target)
    {
        time.Repeat(() => figure?.View.TargetRotation = GetQuaternionByPosition(target.Position), ticks);
        figure?.Attack(ticks);
    }
}
