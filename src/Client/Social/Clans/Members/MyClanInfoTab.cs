using Game.UI;
using Platform;
using Shared.Types.Dtos;

namespace Game.Social;

/// <summary>The player's clan: its cups and members, and the ways to change and to leave it.</summary>
public sealed class MyClanInfoTab : ATab
{
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly ClanActions actions = null!;

    public ClanDto? Clan => clans.MyClanInfo;
    public bool CanEdit => clans.CanEdit;

    public override void UpdateView() => MakeBindReadyAndRebindAll();

    protected override void Build(UiRect root)
    {
        root.AddWell(bottom: 152).AddRecyclingList(
            () => ClanMemberItem.ByPower(Clan), (ClanMemberItem row, (ClanMemberDto Member, int Number) item) =>
                row.Init(item.Member, item.Number), spacing: 12);

        var bar = root.AddRow(18).AlongBottom(28, 108, margin: 32);
        bar.AddPart<ClanCupShelf>().Bind(() => Clan);
        bar.AddPart("Gap").PreferredSize(0, share: 1);
        bar.AddButton(EButtonColor.Blue, () => ScriptLocalization.Button_Edit, () => actions.Edit(), "glyph/pencil", Theme.Number)
            .PreferredSize(320, 108).ShowIf(() => CanEdit);
        bar.AddIconButton(EButtonColor.Red, "glyph/exitRun", () => actions.ExitClan()).Named("Leave").PreferredSize(116, 108);
    }

    protected override void OnLifetimeInitialized() { }
}
