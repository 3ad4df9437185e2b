using Game.UI;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Views;
using Platform;
using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;
using Shared.Types.Enums;

namespace Game.Social;

public sealed class ClanMemberActionPopupData : UIData
{
    /// <summary>The row or name beside which the popup opens.</summary>
    public UiRect? Anhor;

    public required ProfileDto Profile;
}

/// <summary>What the player can do with a member: always look at the profile, and what the ranks allow.</summary>
public sealed class ClanMemberActionPopup : UIView<ClanMemberActionPopupData>
{
    const float Width = 560, EdgeRoom = 200;

    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly ClanActions actions = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    UiRect window = null!;

    public bool MemberIsKickable => Member?.MemberType == ClanMemberType.Warrior;
    public bool CanPromote => clans.CanPromoteMember(Member);
    public bool CanDemote => clans.CanDemoteMember(Member) && !MemberIsKickable;
    public bool CanKick => clans.CanKickMember(Member);

    /// <summary>None for somebody who is not in the player's clan, or no longer.</summary>
    ClanMemberDto? Member => clans.GetClanMember(Data!.Profile.CharacterId);

    public void OnProfileClick()
    {
        CloseSelf();
        actions.OpenProfile(Data!.Profile);
    }

    public void OnPromoteClick() => Ask(
        ScriptLocalization.clan_promote_up,
        Member?.MemberType == ClanMemberType.Elder ? ScriptLocalization.clan_promote_text_lead : ScriptLocalization.clan_promote_text,
        clans.PromoteMember);

    public void OnDemoteClick() => Ask(ScriptLocalization.clan_demote_up, ScriptLocalization.clan_demote_text, clans.DemoteMember);
    public void OnKickClick() => Ask(ScriptLocalization.clan_exclude_confirm_up, ScriptLocalization.clan_exclude_confirm, clans.KickMember);

    protected override void Build(UiRect root)
    {
        var shade = root.AddShade(0.4f);
        shade.Object.Add<PointerEvents>().Pressed.Wire(_ => CloseSelf());
        root.AddCloseSignals(WindowType.Popup);

        window = root.AddWindow("").Anchor(Alignment.Centre, 170, 0, Width, 0).Rect;
        window.Object.Add(new VerticalGroup { Padding = new Margins(40, 28, 40, 44), Spacing = 16 });
        window.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        window.AddPlayerText(() => Data!.Profile.Name, Theme.Heading, Alignment.Centre).PreferredSize(height: 72);
        window.AddButton(EButtonColor.Blue, () => ScriptLocalization.Member_Profile, OnProfileClick);
        window.AddButton(EButtonColor.Green, () => ScriptLocalization.Member_Promote, OnPromoteClick).ShowIf(() => CanPromote);
        window.AddButton(EButtonColor.Gray, () => ScriptLocalization.Member_Demote, OnDemoteClick).ShowIf(() => CanDemote);
        window.AddButton(EButtonColor.Red, () => ScriptLocalization.Member_Exclude, OnKickClick).ShowIf(() => CanKick);
        WindowMotion.Add(root.Object, window);
    }

    protected override void OnOpen()
    {
        clans.OnClanChange.Subscribe(Lifetime, _ => RebindAll());
        if (Data!.Anhor.Live() is not { } anchor)
            return;

        // At the anchor's height, as far as it stays clear of the top bar and the dock.
        var root = (UiRect)Transform;
        Layout.Rebuild(window);
        var reach = Math.Max(0, (root.Size.Y - window.Size.Y) / 2 - EdgeRoom);
        var height = root.ToLocal(anchor.ToWorld(new(anchor.Local.Centre, 0))).Y - root.Local.Centre.Y;
        window.Anchored = window.Anchored with { Y = Math.Clamp(height, -reach, reach) };
    }

    /// <summary>The action is for the member as it is now: promoting one who has meanwhile become an elder would hand over the clan unasked.</summary>
    void Ask(string title, string text, Action<ClanMemberDto?> act)
    {
        var (id, rank) = (Data!.Profile.CharacterId, Member?.MemberType);
        CloseSelf();
        uiConfig.InfoPopup.Open(new InfoPopupData
        {
            Title = title,
            Content = text,
            AcceptEvent = () =>
            {
                if (clans.GetClanMember(id) is { } member && member.MemberType == rank)
                    act(member);
            },
        });
    }
}
