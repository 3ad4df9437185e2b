using System.Numerics;

namespace Platform;

/// <summary>What stands in for a rewarded video: a balloon rises over hills while a countdown runs. It can be closed before its end.</summary>
sealed class AdvertVideo(UiRect balloon, Bar progress, Label countdown, Action watched) : Component, IUpdate
{
    const float Seconds = 5, PictureSize = 732, BalloonSize = 260;

    float passed;

    /// <summary>One of the two answers comes, at the start of a later frame.</summary>
    public static void Play(string service, Action watched, Action closedEarly)
    {
        SystemWindow? window = null;
        void End(Action answer)
        {
            // The countdown may run out in the frame in which the player closes it.
            if (window!.Close())
                FrameLoop.Post(answer);
        }

        window = new SystemWindow(SystemWindow.Translate("A short break"), back: () => End(closedEarly));
        var picture = window.Column.AddPicture("advert/hills").PreferredSize(height: PictureSize).Rect;
        var balloon = picture.AddPicture("advert/balloon").Anchor(Alignment.Centre, 0, 0, BalloonSize, BalloonSize * 1.3f).Rect;
        var countdown = picture.AddPicture("spinner/ground").Anchor(Alignment.TopRight, -24, 24, 130, 130).Rect.AddText("", Theme.Title).Fill();
        var progress = window.Column.AddBar("gold").PreferredSize(height: 40);
        var note = SystemWindow.Translate("In place of a video of {0}. The reward comes at its end.");
        window.Column.AddText(string.Format(note, service), Theme.Note, wraps: true);
        window.AddButton("red", "Close early", () => End(closedEarly));
        picture.Object.Add(new AdvertVideo(balloon, progress, countdown, () => End(watched)));
    }

    public void Update()
    {
        passed += Clock.RealFrameTime;
        var share = MathF.Min(passed / Seconds, 1);
        balloon.Anchored = Vector2.Lerp(new(-170, -110), new(110, 130), share) + new Vector2(0, 10 * MathF.Sin(passed * 3));
        balloon.LocalEuler = new(0, 0, 4 * MathF.Sin(passed * 2));
        progress.Value = share;
        countdown.Text = $"{Math.Max(1, (int)MathF.Ceiling(Seconds - passed))}";
        if (passed >= Seconds)
            watched();
    }
}
