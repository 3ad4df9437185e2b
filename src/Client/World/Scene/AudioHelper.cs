using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;

namespace Game.Worlds;

public static class AudioHelper
{
    public static void PlayMusic(World world) =>
        Game.Audio.PlayBackgroundMusic(world.LevelType == LevelType.Boss ? AudioId.BossMusic : SongOf(world.MissionDescription));

    /// <summary>A chapter's song goes on from room to room. The dungeons of the third chapter have no song of their own.</summary>
    public static AudioId SongOf(MissionDescription mission) => (mission.ChapterId, mission.Type) switch
    {
        (ChapterId.Chapter1, MissionType.Dungeon) => AudioId.AmbientWorld5,
        (ChapterId.Chapter2, MissionType.Dungeon) => AudioId.AmbientWorld4,
        (ChapterId.Chapter2, _) => AudioId.AmbientWorld2,
        (ChapterId.Chapter3, _) => AudioId.AmbientWorld3,
        _ => AudioId.AmbientWorld1,
    };
}
