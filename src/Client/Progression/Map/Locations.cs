using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Map;

/// <summary>What the chapters are called, and their pictures.</summary>
public static class Locations
{
    public static string NameOf(ChapterId chapter) => ScriptLocalization.Get($"LocationName{(int)chapter}");

    public static string DescriptionOf(ChapterId chapter) => ScriptLocalization.Get($"LocationDesc{(int)chapter}");

    public static Sprite PictureOf(ChapterId chapter, bool isDungeon = false) =>
        Sprite.Of($"location/{(isDungeon ? "dungeon/" : "")}{Math.Clamp((int)chapter, 1, MapLayout.Chapters.Length)}");
}
