using ContentBuilder.Reading;
using Platform.Effects;
using Platform.Models;
using Platform.Rooms;

namespace ContentBuilder.Checks;

/// <summary>Whatever the battle's data names as its view is there to be seen: a figure of content/models, or an effect of content/effects.</summary>
sealed class ViewChecks(ContentBuild content) : ContentChecks(content)
{
    public override void Run()
    {
        // Figures and rooms are only read when they are first shown. Here each is, so that a misspelt material or light fails the build.
        foreach (var figure in ModelBook.Standard.Names) ModelBook.Standard.Find(figure);
        _ = RoomStyle.Standard;

        var (figures, effects) = (ModelBook.Standard.Names.ToList(), EffectBook.Standard.Names.ToList());
        foreach (var enemy in Battle.Enemies) Check(enemy, "figure", enemy.View, figures);
        foreach (var bullet in Battle.Bullets) Check(bullet, "figure", bullet.View, figures);
        foreach (var pet in Battle.Pets) Check(pet, "figure", pet.View, figures);
        foreach (var marker in Battle.PointAttacks) Check(marker, "effect", $"mark-{marker.View}", effects);
        foreach (var line in Battle.TrajectoryLines) Check(line, "effect", $"line-{line.View}", effects);
    }

    void Check(object record, string kind, string? view, List<string> known)
    {
        if (!known.Contains(view ?? "")) Refuse(record, "View", $"no {kind} \"{view}\" for its View; {Names.Suggestion(view ?? "", known)}");
    }
}
