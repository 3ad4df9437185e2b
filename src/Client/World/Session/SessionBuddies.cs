using Kalvo.Engine.Descriptions;

namespace Game.Worlds;

public sealed class SessionBuddyModel : ArrayPersistantModel<Buddy>
{
    public override string PersistanceName => nameof(SessionBuddyModel);
}

/// <summary>The heroes of clan members who fight along in this session.</summary>
public sealed class SessionBuddyController
{
    [Inject] readonly SessionBuddyModel model = null!;

    public Buddy[] Buddies => model.Values ?? [];
    public bool HasBuddy => Buddies.Length > 0;

    public void SetBuddies(Buddy[]? buddies) => model.Values = buddies ?? [];

    public void Reset() => model.Clear();
}
