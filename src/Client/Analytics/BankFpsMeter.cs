using Platform;

namespace Game.Analytics;

/// <summary>Reports when the shop runs slowly, with how many offers it shows. The shop makes one each time that it opens.</summary>
public sealed class BankFpsMeter(Func<int> countTriggerOffers, Func<int> countSpecialOffers)
{
    const float SampleSeconds = 10;

    static readonly float[] thresholds = [5, 10, 15, 20];

    [Inject] readonly Events events = null!;
    [Inject] readonly AnalyticsContext analytics = null!;

    float seconds, frames, sumOfRates;

    public void Init(Lifetime lifetime) => events.OnUpdate.Subscribe(lifetime, Sample);

    void Sample()
    {
        if (Clock.FrameTime <= 0)
            return;

        frames++;
        sumOfRates += 1 / Clock.FrameTime;
        seconds += Clock.FrameTime;
        if (seconds <= SampleSeconds)
            return;

        var average = sumOfRates / frames;
        seconds = frames = sumOfRates = 0;
        if (Array.Find(thresholds, threshold => average < threshold) is > 0 and var fps)
            analytics.LogBackEndEvent(
                "store_fps_low", new() { ["trigger_offer"] = countTriggerOffers(), ["special_offer"] = countSpecialOffers(), ["fps"] = fps });
    }
}
