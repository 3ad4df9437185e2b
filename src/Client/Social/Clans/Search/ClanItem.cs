using Game.Assets.Scripts.Extensions;
using Game.UI;
using Game.Utils.ExtensionMethods;
using Platform;
using Settings.Game;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>A clan as a row of a list; a tap opens its card.</summary>
public class ClanItem : APropertyBindableBehaviour
{
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly ClanActions actions = null!;
    [Inject] readonly UserModel user = null!;

    bool useHighlighting;

    public string? ClanName => Clan?.Name;
    public string ClanTag => $"#{Clan?.Tag}";
    public Country Country => Clan?.Country ?? Country.International;
    public bool ClanIsPublic => Clan is not { AccessType: ClanAccessType.Private };
    public string? AccessType => Clan?.AccessType.ToLocalizedString();
    public string MemberCount => $"{Clan?.MembersCount}/{settings.Constants.ClanMaxMembers}";
    public string Power => Clan?.CurrentPower.ToCommaString() ?? "";
    public string RequiredPower => $"{Clan?.RequiredPower.ToCommaString()}+";
    public BadgeDto? ClanFlag => Clan?.Badge;
    public bool Highlight => useHighlighting && clans.IsMyClan(Clan);

    protected ClanInfoDto? Clan { get; private set; }

    /// <summary>The colour of the required power: red when the player has less.</summary>
    Colour RequirementColour => Clan?.RequiredPower > user.Power.Current && !clans.IsMyClan(Clan) ? EButtonColor.Red.Light() : Theme.Mist;

    public void Init(ClanInfoDto? clan, bool highlighting)
    {
        Clan = clan;
        useHighlighting = highlighting;
        MakeBindReadyAndRebindAll();
    }

    public void ShowClanInfo()
    {
        if (Clan != null)
            actions.ShowClanInfo(Clan);
    }

    public void CopyTag()
    {
        if (Clan != null)
            actions.CopyTag(Clan);
    }

    protected override void Build(UiRect root)
    {
        var row = root.AsListRow(() => Highlight ? RowState.Own : RowState.Plain, height: 164);
        row.OnTap(ShowClanInfo);
        row.AddClanFlag(() => ClanFlag, 132);
        AddTerms(row.AddRowTitle(() => ClanName, isLiteral: true));

        var numbers = row.AddColumn(10, Alignment.Right);
        numbers.AddStat(ClanPieces.PowerIcon, () => Power, 200);
        numbers.AddStat("menu/friends", () => MemberCount, 200);
    }

    /// <summary>In a column: where the clan is from, and whom it takes.</summary>
    protected void AddTerms(UiRect column, bool namesCountry = false)
    {
        var terms = column.AddRow(12).PreferredSize(height: 58);
        terms.Object.Get<LineGroup>()!.Stretches = false;
        terms.AddCountryBadge(() => Country);
        if (namesCountry)
            terms.AddText(() => $"{Country.ToLocalizedString()} ·", Theme.Mark, Alignment.Left).Tinted(Theme.Mist);
        terms.AddPicture("mark/lock").PreferredSize(44, 44).ShowIf(() => !ClanIsPublic).KeepsAspect = true;
        terms.AddText(() => AccessType, Theme.Mark, Alignment.Left).Tinted(Theme.Mist);
        terms.AddPicture(ClanPieces.PowerIcon).PreferredSize(42, 42).ShowIf(() => Clan?.RequiredPower > 0);
        terms.AddText(() => RequiredPower, Theme.Mark, Alignment.Left).ShowIf(() => Clan?.RequiredPower > 0).BindColour(() => RequirementColour);
    }
}
