using Kalvo.Engine.Descriptions.Chapters;

namespace Game.Sessions;

/// <summary>The levels that this session has won, by the category of their step, so that none comes twice while there are others.</summary>
public sealed class CompletedLevelsModel : JsonPersistence<Dictionary<ChapterStepCategory, List<int>>>
{
    public override string PersistenceName => nameof(CompletedLevelsModel);

    public IReadOnlyList<int> Of(ChapterStepCategory category) => Value?.GetValueOrDefault(category) ?? [];

    public void Add(ChapterStepCategory category, int levelId) => Value = new(Value ?? []) { [category] = [.. Of(category), levelId] };

    public override void Reset() => Value = [];
}
