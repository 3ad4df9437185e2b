using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.Analytics;

/// <summary>How often each mission was begun on this device.</summary>
public static class AnalyticsPrefs
{
    public static int GetRunCountInWorld(ChapterId chapter, MissionId mission) => Preferences.Plain.GetInt(KeyOf(chapter, mission));

    public static void SaveRunInWorld(ChapterId chapter, MissionId mission)
    {
        Preferences.Plain.Set(KeyOf(chapter, mission), GetRunCountInWorld(chapter, mission) + 1);
        Preferences.Plain.Save();
    }

    static string KeyOf(ChapterId chapter, MissionId mission) => $"WORLD_KEY{(int)chapter}_{(int)mission}";
}
