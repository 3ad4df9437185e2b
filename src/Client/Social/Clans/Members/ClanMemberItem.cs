using Game.UI;
using Game.Utils.ExtensionMethods;
using Platform;
using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>A member of any clan, with its power and when it was last here.</summary>
public class ClanMemberItem : AMemberRow
{
    ClanMemberDto member = null!;

    public override string MemberName => member.Profile.Name;
    public override int Level => member.Profile.Level;
    public override int Power => member.Power;
    public override ClanMemberType MemberType => member.MemberType;
    public bool IsOnline => member.Profile.OnlineStatus;
    public string LastActivity => IsOnline ? ScriptLocalization.online : (Game.ServerTime - member.Profile.LastActivity) switch
    {
        { Days: > 0 and var days } => string.Format(ScriptLocalization.Member_DaysAgo, days),
        { Hours: > 0 and var hours } => string.Format(ScriptLocalization.Member_HoursAgo, hours),
        { Minutes: var minutes } => string.Format(ScriptLocalization.Member_MinutesAgo, Math.Max(1, minutes)),
    };

    protected override ProfileDto Profile => member.Profile;

    /// <summary>The strongest first, each with its number; equals keep the server's order.</summary>
    public static List<(ClanMemberDto Member, int Number)> ByPower(ClanDto? clan) =>
        [.. (clan?.Members ?? []).OrderByDescending(member => member.Power).Select((member, index) => (member, index + 1))];

    public void Init(ClanMemberDto shown, int number)
    {
        member = shown;
        Index = number;
        MakeBindReadyAndRebindAll();
    }

    protected override void BuildEnd(UiRect row)
    {
        var end = row.AddColumn(10, Alignment.Right).PreferredSize(240);
        end.Object.Get<LineGroup>()!.Stretches = false;
        end.AddStat(ClanPieces.PowerIcon, () => Power.ToCommaString(), 190);
        var presence = end.AddRow(8, Alignment.Right).PreferredSize(240, 32);
        presence.AddPicture("clan/online").PreferredSize(26).ShowIf(() => IsOnline).KeepsAspect = true;
        presence.AddText(() => LastActivity, Theme.Small, Alignment.Right).EverySecond();
    }
}
