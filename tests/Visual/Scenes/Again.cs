using Platform;

namespace Visual.Scenes;

/// <summary>Does something after a wait, and then every so many seconds.</summary>
sealed class Again(float seconds, Action act, float wait = 0) : Component, IUpdate
{
    float left = wait;

    public void Update()
    {
        if ((left -= Clock.FrameTime) > 0)
            return;

        left += seconds;
        act();
    }
}
