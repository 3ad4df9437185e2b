using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Providers;
using Kalvo.Engine.Utils;

namespace Kalvo.Engine;

/// <summary>Everything a run depends on. With the inputs played during the run it determines the run completely.</summary>
[Serializable]
public sealed class EngineConfiguration
{
    /// <summary>The last tick; only a debug environment has this limit.</summary>
    public int MaxTicks;

    /// <summary>The tick at which a new engine stands, at least 1; no rewind goes below it.</summary>
    public int Tick;

    public EngineEnvironment Environment;

    /// <summary>Queued at every start; for a replay, all recorded inputs.</summary>
    public Input[]? Inputs;

    public LevelDescription LevelDescription = null!;
    public PlayerDescription[] PlayersDescription = [];
    public DescriptionsProvider Providers = null!;
    public int RandomSeed;
    public LevelModifiers Modifiers;
    public LevelType LevelType;
    public DropProvider DropProvider = new(null);
    public PlayType PlayType;

    /// <summary>How much loot the battle may give at most; without it, any amount.</summary>
    public LootLimit? LootLimitation;

    public PlayerDescription? GetPlayerDescription(PlayerIndex index)
    {
        foreach (var player in PlayersDescription)
            if (player.PlayerIndex == index)
                return player;
        return null;
    }

    /// <summary>A copy that shares nothing; the descriptions are left out.</summary>
    public EngineConfiguration Clone()
    {
        var copy = (EngineConfiguration)MemberwiseClone();
        copy.Providers = null!;
        return DeepClone.Clone(copy);
    }
}

public static class EngineConfigurationPreparation
{
    public static readonly IComparer<PlayerDescription> PlayerDescriptionComparer =
        EngineLevelValidator.Create<PlayerDescription>((x, y) => x.UserId.CompareTo(y.UserId));

    /// <summary>Sorts the players by account and gives the enemies of the level their parameters.</summary>
    public static EngineConfiguration Prepare(EngineConfiguration configuration)
    {
        Array.Sort(configuration.PlayersDescription, PlayerDescriptionComparer);
        LevelDescriptionUtils.Prepare(configuration.LevelDescription, configuration.Providers);
        return configuration;
    }
}
