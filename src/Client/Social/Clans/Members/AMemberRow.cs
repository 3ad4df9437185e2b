using Game.Assets.Scripts.Extensions;
using Game.UI;
using Platform;
using Shared.Types.Dtos.Profile;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>
/// What all rows of members begin with: number, portrait with level, name and rank. A tap opens the member's
/// actions, one on the portrait the profile.
/// </summary>
public abstract class AMemberRow : APropertyBindableBehaviour
{
    [Inject] readonly ClanActions actions = null!;
    [Inject] readonly ServerAuthorizationModel authorization = null!;
    [Inject] readonly AvatarController avatars = null!;

    public int Index { get; protected set; }
    public bool ItsMe => Profile?.CharacterId == authorization.CharacterId.Current;

    public abstract string MemberName { get; }
    public abstract int Level { get; }
    public abstract int Power { get; }
    public abstract ClanMemberType MemberType { get; }

    /// <summary>None when the member is no longer known.</summary>
    protected abstract ProfileDto? Profile { get; }

    public void OnClick() => actions.OpenMemberActions((UiRect)Transform, Profile);
    public void OpenProfile() => actions.OpenProfile(Profile);

    protected sealed override void Build(UiRect root)
    {
        var row = root.AsListRow(() => ItsMe ? RowState.Own : RowState.Plain);
        row.Object.Get<LineGroup>()!.Spacing = 16;
        row.OnTap(OnClick);
        row.AddText(() => $"{Index}", Theme.Number).PreferredSize(50, 60);

        var portrait = row.AddAvatar(() => avatars.FaceOf(Profile), 116);
        portrait.OnTap(OpenProfile);
        ((UiRect)portrait.Transform).AddBadge("violet", "", 104, 100).Bind(() => $"{Level}");

        var title = row.AddRowTitle(() => MemberName, isLiteral: true);
        title.Object.Get<LineGroup>()!.Padding = new Margins(14, 0, 0, 0);
        var rank = title.AddRow(8).PreferredSize(height: 44);
        rank.AddPicture(() => ClanPieces.SignOf(MemberType)).PreferredSize(44, 44);
        rank.AddText(() => MemberType.ToLocalizedString(), Theme.Note, Alignment.Left);
        BuildEnd(row);
    }

    /// <summary>Adds what stands at the row's right.</summary>
    protected abstract void BuildEnd(UiRect row);
}
