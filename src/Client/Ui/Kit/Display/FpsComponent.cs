using Platform;

namespace Game.UI;

/// <summary>Shows the frames a second, with the lowest, the highest and the average since it started.</summary>
public sealed class FpsComponent : Component, IUpdate
{
    string version = "";
    float current, minimum = 1000, maximum, accumulated, sumOfReadings, countdown;
    int frames, readings;

    public required Label Text { get; init; }

    /// <summary>Otherwise the rate changes only at the end of an interval.</summary>
    public bool UpdateFpsEveryFrame { get; init; } = true;

    public float UpdateInterval { get; init; } = 1;

    public void Update()
    {
        if (Clock.RealFrameTime <= 0)
            return;

        frames++;
        accumulated += 1 / Clock.RealFrameTime;
        if (UpdateFpsEveryFrame)
            current = accumulated / frames;
        if (current < minimum)
            minimum = current;
        else if (current > maximum)
            maximum = current;

        countdown -= Clock.RealFrameTime;
        if (countdown <= 0)
            EndInterval();
        Text.Text = $"{current:0.0} v:{version} \n min:{minimum:0.0}, max:{maximum:0.0}, avg:{sumOfReadings / Math.Max(1, readings):0.0}";
    }

    protected override void OnStart()
    {
        version = Resources.BuiltIn.Load<string>("build_version") ?? "";
        countdown = UpdateInterval;
    }

    void EndInterval()
    {
        current = accumulated / frames;
        sumOfReadings += current;
        readings++;
        countdown = UpdateInterval;
        accumulated = frames = 0;
    }
}
