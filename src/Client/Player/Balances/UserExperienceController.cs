using Settings.Game;
using Settings.Game.Entity;

namespace Game;

/// <summary>The account's experience and the level that it gives.</summary>
public sealed class UserExperienceController : Controller
{
    [Inject] readonly UserModel user = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly PersistenceController persistence = null!;

    PersistenceValueSubscriber<int> lastSpan = null!, lastGained = null!;

    /// <summary>The last level of the table. It only marks where the one before ends, and nobody reaches it.</summary>
    public int GetMaxAccountLevel { get; private set; }

    public bool IsHighestLevelReached => user.AccountLevel.Current >= GetMaxAccountLevel - 1;

    public LevelupDescriptor? CurrentLevelDescriptor => Row(user.AccountLevel.Current);

    /// <summary>The row of the next level; at the top level the current one.</summary>
    public LevelupDescriptor? NextLevelDescriptor =>
        user.AccountLevel.Current == GetMaxAccountLevel ? CurrentLevelDescriptor : Row(user.AccountLevel.Current + 1);

    /// <summary>The experience gained within the current level.</summary>
    public int ExperienceAccount => lastGained.Current = user.Experience.Current - (CurrentLevelDescriptor?.CumulativeXp ?? 0);

    /// <summary>The experience between the current level and the next; 0 at the top level.</summary>
    public int DifferenceExperience => lastSpan.Current = NextLevelDescriptor?.CumulativeXp - CurrentLevelDescriptor?.CumulativeXp ?? 0;

    /// <summary>The span that a bar shows: there is none at the highest level, as no other follows.</summary>
    public int SpanToNextLevel => IsHighestLevelReached ? 0 : DifferenceExperience;

    /// <summary>May raise the level by several at once.</summary>
    public void AddAccountExperience(int amount)
    {
        var total = user.Experience.Current += amount;
        if (NextLevelDescriptor is not { } next || total < next.CumulativeXp)
            return;

        settings.Levelups.Sort((a, b) => a.CumulativeXp.CompareTo(b.CumulativeXp));
        user.AccountLevel.Current = settings.Levelups.Last(row => row.CumulativeXp <= total).Level;
    }

    protected override void OnPreinitialize()
    {
        var node = persistence[nameof(UserExperienceController)];
        lastSpan = new(Lifetime, node["PersistenceDifferenceExperience"], 0);
        lastGained = new(Lifetime, node["PersistenceExperienceAccount"], 0);
        GetMaxAccountLevel = settings.Levelups.Max(row => row.Level);
    }

    LevelupDescriptor? Row(int level) => settings.Levelups.Find(row => row.Level == level);
}
