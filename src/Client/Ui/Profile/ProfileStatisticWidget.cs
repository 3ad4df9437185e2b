using Game.Social;
using Game.Utils.ExtensionMethods;
using Game.Worlds;
using Platform;
using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;

namespace Game.UI.Views;

/// <summary>A player's figures, clan and prizes, as a column that is as high as they need.</summary>
public sealed class ProfileStatisticWidget : APropertyBindableBehaviour
{
    [Inject] readonly ServerAuthorizationModel authorization = null!;
    [Inject] readonly HeroStatsCalculator hero = null!;
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly ClanActions clanActions = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly UserTalentController talents = null!;

    ProfileDto profile = null!;
    ClanDto? clan;

    /// <summary>Battles and kills; a profile window shows those itself.</summary>
    public bool ShowTotals { get; init; } = true;

    /// <summary>Only the player's own hero can be worked out here.</summary>
    public bool ShowMaxHPAndAttack => profile.CharacterId == authorization.CharacterId.Current;

    public int SuccessfulBattles => Totals.SuccessfulBattles;
    public string Power => profile.Power.ToCommaString();
    public string MaxHP => hero.MaxHealth.ToStatString();
    public string AttackValue => hero.Damage.ToStatString();
    public string CampaignText => string.Format(
        profile.CampaignLevel > 0 ? ScriptLocalization.Profile_Room : ScriptLocalization.Profile_Mission,
        profile.CampaignChapter, profile.CampaignMission, profile.CampaignLevel);

    public bool InClan => ClanName != null;
    public string? ClanName => clan?.Name ?? profile.Clan?.Name;
    public string? ClanPower => profile.Clan?.Power.ToCommaString();
    public string PlayerMemberType => profile.Clan is { } member ? ScriptLocalization.Get("clans_" + member.MemberType.ToString().ToLowerInvariant()) : "";

    ProfileTotals Totals => ProfileTotals.Of(profile.Statistics);

    public void Init(ClanDto? itsClan, ProfileDto shown)
    {
        clan = itsClan;
        profile = shown;
        MakeBindReadyAndRebindAll();
    }

    /// <summary>The own hero's figures may change while they show, as the server confirms some things late.</summary>
    public void FollowHero(Lifetime lifetime)
    {
        equipment.OnEquipmentsChange.Subscribe(lifetime, RebindAll);
        equipment.OnSlotChange.Subscribe(lifetime, _ => RebindAll());
        talents.OnTalentsChange.Subscribe(lifetime, RebindAll);
    }

    /// <summary>Does nothing in another player's profile: the way there leads through a clan's list, to which this would lead back.</summary>
    public void ShowMyClanInfo()
    {
        if (clans.ItsMe(profile.CharacterId))
            clanActions.ShowClanInfo(clans.MyClanInfo!);
    }

    protected override void Build(UiRect root)
    {
        root.Object.Add(new VerticalGroup { Spacing = 12 });
        var facts = root.AddFacts();
        if (ShowTotals)
            facts.AddTotals(() => Totals.TotalBattles, () => SuccessfulBattles, () => Totals.KilledMonsters, () => Totals.AverageKilledMonsters);
        facts.AddFact("profile/power", () => ScriptLocalization.Profile_Power, () => Power);
        facts.AddFact("profile/signpost", () => ScriptLocalization.Profile_Progress, () => CampaignText);
        facts.AddFact("talent/strength", () => ScriptLocalization.Profile_Attack, () => AttackValue).ShowIf(() => ShowMaxHPAndAttack);
        facts.AddFact("ability/max-health", () => ScriptLocalization.Profile_Health, () => MaxHP).ShowIf(() => ShowMaxHPAndAttack);

        var row = root.AddGrid(1, ProfilePieces.Width, 140).AddPart("Clan").AsListRow(height: 140);
        row.OnTap(ShowMyClanInfo);
        row.AddPicture("menu/clan").PreferredSize(100, 100).ShowIf(() => !InClan).IsMuted = true;
        row.AddClanFlag(() => profile.Clan?.Badge, 112).ShowIf(() => InClan);
        row.AddRowTitle(() => ClanName ?? ScriptLocalization.Profile_NoClan, isLiteral: true)
            .AddText(() => PlayerMemberType, Theme.Note, Alignment.Left).ShowIf(() => InClan);
        row.AddStat(ClanPieces.PowerIcon, () => ClanPower, 200).ShowIf(() => InClan);
    }
}
