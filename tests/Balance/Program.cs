/*
 * Plays battles with the game's content from the command line and reports whether its balance
 * holds. The arguments are read first, then the content folder is built, and only content without
 * problems goes on to the command that the first argument names. Each command makes its reports
 * and hands their lines and verdict to Print, whose 0 or 1 becomes the exit code. The local
 * functions share the content, the number of runs and the wanted names, so those must be set
 * before a command is called.
 */
using System.Globalization;
using Balance;
using Balance.Days;
using ContentBuilder;
using ContentBuilder.Campaign;

const string Usage = """
    missions [NUMBER …]   each mission 50 to 500 times: chance, time, damage, deaths and perks ("1/5", or "2/" for a chapter)
    rooms [NAME …]        each drawing 8 times (a name, or its beginning)
    levels                every level once
    lookalikes [NUMBER …] each mission 10 times: in how many battles two monsters of a kind looked like one
    perks [NAME …]        each perk as the first of 50 battles in the last two missions of each chapter, and these without any
    days                  new accounts against a real server: 8 with 6 battles a day, 8 with 12, some who buy energy or gold
    walls                 8 to 32 new accounts who never dodge, and which mission holds them up
    month                 4 new accounts with 6 battles a day, and which quests they fulfil
    Run it in the folder that holds content/. "--runs N" plays more or less often.
    """;

// Holds for worker threads too, so percentages and decimals look alike on machines with different
// regional settings.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
int? runs = null;
// The option counts only as the last two arguments and with a number above zero. It is cut off
// here because whatever follows the command is read as a name: "rooms cave --runs 3" leaves "rooms
// cave".
if (args is [.. var before, "--runs", var number] && int.TryParse(number, out var count) && count > 0)
{
    runs = count;
    args = before;
}

if (args is not ["missions" or "rooms" or "lookalikes" or "perks" or "levels" or "days" or "walls" or "month", .. var wanted] || !Directory.Exists("content"))
    return Print([Usage], isFine: false);

var build = new ContentBuild("content");
if (build.Problems.Any)
    return Print(build.Problems.Lines, isFine: false);

using var content = new PlayableContent(build);
// The check above let eight commands through, so the last arm can only be "month".
return args[0] switch
{
    "missions" => Missions(),
    "rooms" => Rooms(),
    "lookalikes" => Lookalikes(),
    "perks" => Perks(),
    "levels" => Levels(),
    "days" => Days(),
    "walls" => Walls(),
    _ => Month(),
};

int Missions()
{
    var reports = WantedPlans().Select(plan => WithProgress(new MissionReport(content, plan, runs ?? 50))).ToList();
    return Print(reports.OrderByDescending(report => report.Miss).SelectMany(report => report.Lines()), reports.TrueForAll(report => report.IsFine));
}

int Rooms()
{
    var reports = content.Levels.GroupBy(content.RoomOf)
        .Where(uses => IsWanted(uses.Key.StartsWith))
        .Select(uses => WithProgress(new RoomReport(content, uses.Key, [.. uses], runs ?? 8)))
        .ToList();
    return Print(reports.OrderByDescending(report => report.HealthLost).Select(report => report.Line()), reports.TrueForAll(report => report.IsFine));
}

int Lookalikes()
{
    var report = new LookalikeReport(content, WantedPlans(), runs ?? 10);
    return Print(report.Lines(), report.IsFine);
}

int Perks()
{
    var perks = content.Battle.Abilities.Select(row => row.Ability).Distinct().Where(perk => IsWanted(name => name == $"{perk}"));
    var report = new PerkReport(content, perks, runs ?? 50);
    return Print(report.Lines(), report.IsFine);
}

int Levels()
{
    var results = LevelReport.Play(content);
    // False sorts before true, so the levels that are off come first, and within each group those
    // that cost the most health.
    var worstFirst = results.OrderBy(LevelReport.IsFine).ThenByDescending(result => result.HealthLost);
    return Print(worstFirst.Select(result => LevelReport.Line(content, result)), results.TrueForAll(LevelReport.IsFine));
}

int Days()
{
    var report = new DaysReport(content, runs ?? 8);
    return Print(report.Lines(), report.IsFine);
}

int Walls()
{
    var report = new WallReport(content, runs ?? 8);
    return Print(report.Lines(), report.IsFine);
}

int Month()
{
    var report = new MonthReport(content, runs ?? 4);
    return Print(report.Lines(), report.IsFine);
}

// A name must fit as a whole: "2/" takes the missions of chapter 2, while "1/5" doesn't also take
// 1/50.
IEnumerable<MissionPlan> WantedPlans() => content.Plans.Where(plan => IsWanted(name => name == $"{plan.Number}" || name == $"{plan.Number.Chapter}/"));

bool IsWanted(Func<string, bool> fits) => wanted.Length == 0 || wanted.Any(fits);

static T WithProgress<T>(T report)
{
    if (!Console.IsErrorRedirected)
        Console.Error.Write('.');
    return report;
}

// When no mission or room fits the names, the list of reports is empty and TrueForAll calls it
// fine; the empty text still makes the exit code 1.
static int Print(IEnumerable<string> lines, bool isFine)
{
    var text = string.Join('\n', lines);
    Console.WriteLine(text == "" ? "Nothing is called so." : $"\n{text}");
    return isFine && text != "" ? 0 : 1;
}
