namespace Platform;

/// <summary>What stands in for a rewarded video: a countdown in a window that can be closed before its end.</summary>
sealed class AdvertVideo(Label countdown, Action watched) : Component, IUpdate
{
    const float Seconds = 5;

    float left = Seconds;

    /// <summary>One of the two answers comes, at the start of a later frame.</summary>
    public static void Play(string service, Action watched, Action closedEarly)
    {
        SystemWindow? window = null;
        void End(Action answer)
        {
            window!.Close();
            FrameLoop.Post(answer);
        }

        window = new SystemWindow(service, back: () => End(closedEarly));
        var countdown = window.Column.AddText("", Theme.Giant).PreferredSize(height: 240);
        window.AddButton("red", "Close early", () => End(closedEarly));
        countdown.Object.Add(new AdvertVideo(countdown, () => End(watched)));
    }

    public void Update()
    {
        left -= Clock.RealFrameTime;
        countdown.Text = $"{Math.Max(1, (int)MathF.Ceiling(left))}";
        if (left <= 0) watched();
    }
}
