using Kalvo.Engine.Descriptions;

namespace Game.Worlds;

public static class AudioHelper
{
    public static void PlayMusic(World world) =>
        Game.Audio.PlayBackgroundMusic(world.LevelType == LevelType.Boss ? AudioId.BossMusic : AudioId.AmbientWorld1, true, 1);
}
