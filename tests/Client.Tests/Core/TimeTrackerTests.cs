/*
 * Drives the tracker through a session with frames of known length and compares events, warnings
 * and the written summary. The clock stands at 0.5 when parse starts, 1.5 when it stops, 2 when
 * the worker reports a failure and 2.25 at the point. Events carry milliseconds, while the summary
 * is in seconds.
 */
using System.Globalization;
using Game.Core;
using Platform;

namespace Client.Tests.Core;

public class TimeTrackerTests : Trial
{
    [Fact]
    public void Steps_start_once_and_what_other_threads_report_arrives_on_the_main_one()
    {
        // Fixes the decimal point in the summary, which would otherwise follow the machine's
        // culture.
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        var (main, heard) = (Environment.CurrentManagedThreadId, new List<string>());
        TimeTracker.SubscribeOnEvent(Lifetime.Eternal.DefineNested().Lifetime, step =>
            heard.Add($"{step.Type} {step.Id} {step.Data.Duration}{(Environment.CurrentManagedThreadId == main ? "" : " elsewhere")}"));

        TimeTracker.StartSession();
        Frames(1, 0.5);
        TimeTracker.Start("parse");
        TimeTracker.Start("parse");
        Frames(1, 1);
        TimeTracker.Stop("parse");
        Frames(1, 0.5);
        var worker = new Thread(() => TimeTracker.Fail("parse"));
        worker.Start();
        worker.Join();
        // The worker has ended, but its event waits for a frame on the main thread.
        Assert.Equal(["Start parse 0", "Stop parse 1000"], heard);
        Frames(1, 0.25);
        Assert.Equal("Fail parse 1000", heard[^1]);

        TimeTracker.Stop("draw");
        TimeTracker.Track("point", 0);
        Assert.Equal(["Track id: parse was created", "Track id:draw not started"],
            Logged.Where(entry => entry.Type == LogType.Warning).Select(entry => entry.Text));

        TimeTracker.Print();
        // Fail keeps the measured duration 1 and ends at 2, when it was called, not when its event
        // arrived; its start is therefore 2 - 1 = 1.
        string[] summary = ["Track:parse, start:0.5, end:1.5, duration:1", "Fail:parse, start:1, end:2, duration:1", "TrackAt:point, at:2.25"];
        Assert.Equal(summary, File.ReadAllLines(Folders.Persistent + "/Logs/TimeTrackerLogs.txt"));

        TimeTracker.StartSession();
        Assert.Empty(TimeTracker.Message(false));
    }
}
