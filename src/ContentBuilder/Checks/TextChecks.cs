using ContentBuilder.Battle;
using ContentBuilder.Reading;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace ContentBuilder.Checks;

/// <summary>Texts whose keys follow from the data: a new boss, task or chapter needs a text with its name, too.</summary>
sealed class TextChecks(ContentBuild content) : ContentChecks(content)
{
    public override void Run()
    {
        var places = Content.Places;
        foreach (var boss in Battle.Enemies.Where(enemy => enemy.IsBoss))
            Need(places.Of(boss), boss.LocalizationKey ?? $"boss_{boss.View}_name");
        foreach (var chapter in Content.Campaign.Chapters.Values)
            Need(chapter.Place, $"LocationName{chapter.Number}", $"LocationDesc{chapter.Number}");
        foreach (var calendar in Settings.RewardsCalendars)
            Need(places.Of(calendar), calendar.TitleKey, calendar.DescriptionKey);
        foreach (var task in Settings.Tasks)
            Need(places.Of(task), $"daily_tasks_{task.Type}{(task.Type == TaskType.CompletedDailyQuests ? task.Count : "")}");

        CompetitionTaskDescriptor[] contests = [.. Settings.CvcTasks, .. Settings.PvpTasks, .. Settings.LadderTasks];
        foreach (var task in contests)
            Need(places.Of(task), $"CompetitionTask_{task.Type}", $"CompetitionTask_{task.Group}");
    }

    void Need(Place place, params string[] keys)
    {
        foreach (var key in keys.Where(key => !Content.Texts.Has($"Client/{key}")))
            Refuse(place, $"no text \"{key}\"; write it in content/texts");
    }
}
