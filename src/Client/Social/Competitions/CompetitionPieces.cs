using Game.Social;
using Game.Utils.ExtensionMethods;
using Platform;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>What the screens of the competitions have in common.</summary>
static class CompetitionPieces
{
    public const string PointsIcon = "competition/points";

    static readonly string[] Metals = ["gold", "steel", "copper"];

    /// <summary>A cup for the first three places, and a plain medal for the others.</summary>
    public static Sprite TrophyOf(int place) => Sprite.Of(MetalOf(place) is { } metal ? $"competition/cup-{metal}" : "competition/medal");

    /// <summary>None beyond the third place.</summary>
    public static string? MetalOf(int place) => Metals.ElementAtOrDefault(place - 1);

    public static string NameOf(LeagueType league) => ScriptLocalization.Get($"clan_league{(int)league + 1}");

    /// <param name="round">From 0.</param>
    public static string NameOfRound(int round) => ScriptLocalization.Get($"competition_Stage{round + 1}");

    /// <summary>A number of points after their icon.</summary>
    public static UiRect AddPoints(this UiRect parent, Func<long> points, TextStyle style, Alignment alignment = Alignment.Left)
    {
        var row = parent.AddRow(style.Size / 5, alignment).Named("Points");
        row.AddPicture(PointsIcon).PreferredSize(style.Size * 1.25f, style.Size * 1.25f).KeepsAspect = true;
        row.AddText(() => points().ToCommaString(), style);
        return row;
    }

    /// <summary>What the end of the present stage leads to.</summary>
    public static string TimerLabelOf(CompetitionController competition) =>
        competition.IsFinished ? ScriptLocalization.competition_nextIn
        : competition.IsUpcoming || competition.Stage == competition.Rules!.Matchmaking ? ScriptLocalization.competition_startsIn
        : competition is BracketController ? ScriptLocalization.Competition_StageEndsIn
        : ScriptLocalization.competition_endsIn;

    /// <summary>The timer in a window's header, with room for words before the time.</summary>
    public static void AddStageTimer(this UiRect header, Func<string> text)
    {
        var place = header.AddTimerPill(text).PreferredSize(640);
        var pill = (UiRect)place.Children[0];
        pill.Anchor(Alignment.Left, 0, 0, 240, 56).Pivot = new(0, 0.5f);
        pill.Anchored = default;
    }

    /// <summary>A picture and a sentence on paper, as high as they need in a column.</summary>
    public static UiRect AddNotice(this UiRect column, Func<string> picture, Func<string> text)
    {
        var paper = column.AddPicture("panel/paper").Named("Notice").Rect;
        paper.Object.Add(new HorizontalGroup { Padding = new Margins(32, 28, 40, 32), Spacing = 28, Alignment = Alignment.Left, Stretches = false });
        paper.AddPicture(() => Sprite.Of(picture())).PreferredSize(140, 140);
        paper.AddText(text, Theme.Paper with { Size = 36 }, Alignment.Left, wraps: true).PreferredSize(0, share: 1);
        return paper;
    }
}
