namespace Game.Worlds;

/// <summary>Who offers an ability, or gave it.</summary>
public enum TypePassiveAbility { Angel = 0, Devil = 1, Roulette = 2, LevelUp = 3 }
