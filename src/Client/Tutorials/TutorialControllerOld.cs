using Game.Worlds;

namespace Game.Tutorials;

/// <summary>Knows the tutorial's level in which the hero is given a weapon.</summary>
public sealed class TutorialControllerOld : Controller
{
    public const string TutorialLevelTag = "tutorial.drop";

    public bool IsTutorialSpawnWeapon(World world) => world.LevelDescription.Extra?.Tag == TutorialLevelTag;
}
