using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Game.Nodes.Enemies.Animations;
using Platform.Effects;
using Platform.Models;

namespace ContentBuilder.Checks;

/// <summary>Whatever the battle's data names as its view is there to be seen, and moves as it is told: a figure of content/models, or an effect of content/effects.</summary>
sealed class ViewChecks(ContentBuild content) : ContentChecks(content)
{
    readonly List<string> figures = [.. ModelBook.Standard.Names], effects = [.. EffectBook.Standard.Names];

    public override void Run()
    {
        foreach (var enemy in Battle.Enemies)
        {
            Check(enemy, "figure", enemy.View, figures);
            CheckClip(enemy.View, "Idle", Content.Places.Of(enemy, "View"));
            if (enemy.Graph != null)
                CheckPlayedClips(enemy);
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
            foreach (var clip in (string[])["Idle", "Attack"])
                CheckClip(pet.View, clip, Content.Places.Of(pet, "View"));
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

    void CheckPlayedClips(EnemyDescription enemy)
    {
        foreach (var step in Content.Battle.BehaviourOf(enemy.Graph!).Nodes.Where(node => node.Is<AnimationNode>()))
            CheckClip(enemy.View, $"{step.Field(nameof(AnimationNode.Animation))}", step.Place);
    }

    void CheckClip(string? view, string clip, Place place)
    {
        if (ModelBook.Standard.Find(view ?? "") is { } figure && figure.Clip(clip) == null)
            Refuse(place, $"{view} has no clip \"{clip}\"; write one in content/models, or play another");
    }
}
