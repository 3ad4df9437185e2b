using Platform;

namespace Game.UI.Map;

public enum MissionSpriteKind { MissionOpened = 0, MissionLocked = 1, MissionActive = 2, DungeonOpened = 3, DungeonLocked = 4 }

public static class MissionSpritesPreset
{
    public static Sprite GetMissionSprite(MissionSpriteKind kind) => Sprite.Of(kind switch
    {
        MissionSpriteKind.MissionOpened => "map/node/green",
        MissionSpriteKind.MissionActive => "map/node/gold",
        MissionSpriteKind.DungeonOpened => "map/dungeon",
        MissionSpriteKind.DungeonLocked => "map/dungeon-shut",
        _ => "map/node/gray",
    });
}
