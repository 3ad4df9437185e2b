using Platform;

namespace Game.Core;

public enum TimerKind
{
    ChestAd = 0,
    SpecialOffers = 1,
    VideoForEnergy = 2,
    TriggeredOffers = 3,
    DailyQuest = 4,
    Tournament = 5,
    VideoForGold = 6,
    VideoForCrystal = 7,
    UpgradeEquipmentByAd = 8,
    InitializeIAP = 9,
}

public enum TimerAction { Added = 0, Updated = 1, Finished = 2 }

/// <summary>A moment of server time that is waited for, with actions on the way to it.</summary>
/// <param name="id">Tells timers of one kind apart; 0 is none.</param>
public sealed class TimerInfo(TimerKind timerKind, DateTime finishTime, int id = 0)
{
    public int Id => id;
    public TimerKind TimerKind { get; set; } = timerKind;
    public DateTime FinishTime { get; set; } = finishTime;

    /// <summary>The earliest first. At most one is called in a second, and none after the timer is over.</summary>
    public List<EventData> Events { get; } = [];

    public void AddEvent(DateTime time, Action callBack)
    {
        if (time < Game.ServerTime)
        {
            Log.Write(LogType.Warning, $"TimerInfo: try to add expired event. TimerId: {Id} TimerKind: {TimerKind}");
            return;
        }

        if (time > FinishTime)
        {
            Log.Write(LogType.Warning, $"TimerInfo: try to add event after finish time. TimerId: {Id} TimerKind: {TimerKind}");
            return;
        }

        var index = Events.FindIndex(other => other.Time > time);
        Events.Insert(index < 0 ? Events.Count : index, new EventData(callBack, time));
    }

    public void InvokeEvent(EventData eventData)
    {
        eventData.CallBack();
        Events.Remove(eventData);
    }

    public sealed class EventData(Action callBack, DateTime time)
    {
        public Action CallBack => callBack;
        public DateTime Time => time;
    }
}
