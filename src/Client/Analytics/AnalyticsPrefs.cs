using Game.Descriptions;
using Platform;

namespace Game.Analytics;

/// <summary>How often each mission was begun on this device.</summary>
public static class AnalyticsPrefs
{
    public static int GetRunCountInWorld(Chapter chapter, Mission mission) => Preferences.Plain.GetInt(Key(chapter, mission));

    public static void SaveRunInWorld(Chapter chapter, Mission mission)
    {
        Preferences.Plain.Set(Key(chapter, mission), GetRunCountInWorld(chapter, mission) + 1);
        Preferences.Plain.Save();
    }

    static string Key(Chapter chapter, Mission mission) => $"WORLD_KEY{chapter.ToInt()}_{mission.ToInt()}";
}
