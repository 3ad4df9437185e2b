using Platform;

namespace Game;

/// <summary>Holds the game still and saves the screen once in every language, for the pictures of a store. Then it destroys its object.</summary>
public sealed class ScreenShotsHelper : Component
{
    const float SettleSeconds = 0.2f;

    public void Init(string savePath, Action onComplete) => StartRoutine(Capture(savePath, onComplete));

    IEnumerator<Wait> Capture(string savePath, Action onComplete)
    {
        var (scale, chosen) = (Clock.Scale, Terms.Language);
        Clock.Scale = 0;
        foreach (var language in Terms.Languages)
        {
            Terms.Language = language;
            yield return Wait.RealSeconds(SettleSeconds);
            Screen.Save($"{savePath}/{language}_{Screen.Width}x{Screen.Height}.png");
            yield return Wait.RealSeconds(SettleSeconds);
        }

        Terms.Language = chosen;
        Clock.Scale = scale;
        onComplete();
        Scene.Destroy(Object);
    }
}
