using ContentBuilder.Battle;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Game.Nodes.Enemies.Animations;
using Platform.Effects;
using Platform.Models;

namespace ContentBuilder.Checks;

/// <summary>
/// Every view that the battle's data names exists and has the clips that it is told to play: a figure of
/// content/models, or an effect of content/effects.
/// </summary>
sealed class ViewChecks(ContentBuild content) : ContentChecks(content)
{
    /// <summary>The parameter by which the battle tells a clip how fast to play.</summary>
    const string Timing = "PrepareToAttack";

    readonly List<string> figures = [.. ModelBook.Standard.Names], effects = [.. EffectBook.Standard.Names];

    public override void Run()
    {
        foreach (var enemy in Battle.Enemies)
        {
            Check(enemy, "figure", enemy.View, figures);
            CheckClips(enemy.View, UsualClips(enemy), Content.Places.Of(enemy, "View"));
            if (enemy.Graph != null && ModelBook.Standard.Find(enemy.View ?? "") is { } figure)
                CheckSteps(enemy.Graph, figure);
        }
        foreach (var bullet in Battle.Bullets)
        {
            if (bullet.Type == BulletType.Line)
                Check(bullet, "effect", bullet.View, effects);
            else
                Check(bullet, "figure", bullet.View, figures);
        }
        foreach (var pet in Battle.Pets)
        {
            Check(pet, "figure", pet.View, figures);
            CheckClips(pet.View, "Idle Attack", Content.Places.Of(pet, "View"));
        }
        foreach (var marker in Battle.PointAttacks)
            foreach (var kind in (string[])["mark", "strike"])
                Check(marker, "effect", $"{kind}-{marker.View}", effects);
        foreach (var line in Battle.TrajectoryLines)
            Check(line, "effect", $"line-{line.View}", effects);
    }

    void Check(object record, string kind, string? view, List<string> known)
    {
        if (!known.Contains(view ?? ""))
            Refuse(record, "View", $"no {kind} \"{view}\" for its View; {Names.Suggestion(view ?? "", known)}");
    }

    /// <summary>The clips that a figure plays by itself, without a step of its behaviour.</summary>
    static string UsualClips(EnemyDescription enemy) => enemy switch
    {
        { IsBoss: true } => "Idle Run Damage Death Appear IntroBegin IntroEnd",
        { IsFighter: true } => "Idle Run Damage Death Appear",
        { IsCharacter: true } => "Idle Attack Death Appear",
        _ => "Idle",
    };

    void CheckSteps(GraphDescription graph, Model figure)
    {
        foreach (var step in Content.Battle.BehaviourOf(graph).Steps)
        {
            var clips = step.Is<AnimationNode>() ? $"{step.Field(nameof(AnimationNode.Animation))}" : step.Verb!.Clips;
            CheckClips(figure.Name, clips, step.Place);

            // In one tick a step only starts its clip.
            if (step.Verb!.Lasts is { } ticks && step.Constant(ticks) == 1)
                continue;

            foreach (var clip in figure.Clips.Where(clip => clips.Split(' ').Contains(clip.Name) && clip.SpeedFrom != Timing))
                Refuse(step.Place, $"the clip \"{clip.Name}\" of {figure.Name} keeps a time of its own; write \"speed={Timing}\" behind its length");
        }
    }

    void CheckClips(string? view, string clips, Place place)
    {
        if (ModelBook.Standard.Find(view ?? "") is not { } figure)
            return;

        foreach (var clip in clips.Split(' ', StringSplitOptions.RemoveEmptyEntries).Where(clip => figure.Clip(clip) == null))
            Refuse(place, $"{view} has no clip \"{clip}\"; write one in content/models, or play another");
    }
}
