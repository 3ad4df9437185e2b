using Settings.Game;

namespace Server.Features.Competitions;

static class CompetitionSpeed
{
    /// <summary>Divides all durations, and gives the settings a version of their own: clients work the stages out from their copy.</summary>
    public static void SpeedUpCompetitions(this GameSettings settings, int speed)
    {
        if (speed == 1)
            return;

        settings.Version = new Version(settings.Version.Major, settings.Version.Minor, Math.Max(settings.Version.Build, 0), speed);
        foreach (var descriptor in (object[])[.. settings.CvcDescriptors, .. settings.PvpDescriptors, .. settings.LadderDescriptors])
            foreach (var duration in descriptor.GetType().GetProperties().Where(property => property.PropertyType == typeof(TimeSpan)))
                duration.SetValue(descriptor, (TimeSpan)duration.GetValue(descriptor)! / speed);
    }
}
