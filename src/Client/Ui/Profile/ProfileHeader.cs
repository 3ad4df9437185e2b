using Platform;
using Shared.Types.Dtos.Profile;

namespace Game.UI.Views;

/// <summary>Who the player is, above the body of a profile window: portrait, level, name and id.</summary>
public sealed class ProfileHeader : APropertyBindableBehaviour
{
    const float AvatarX = 160, AvatarY = 272, AvatarSize = 216;

    [Inject] readonly ServerAuthorizationModel authorization = null!;
    [Inject] readonly AvatarController avatars = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly ToastController toasts = null!;

    ProfileDto profile = null!;

    /// <summary>Whether this is the player's own profile. Its name and level may be older than those that <see cref="UserModel"/> knows.</summary>
    public bool ShowEditNameButton => profile.CharacterId == authorization.CharacterId.Current;

    public string PlayerName => ShowEditNameButton ? user.Name.Current : profile.Name;
    public string PlayerLevel => $"{(ShowEditNameButton ? user.AccountLevel.Current : profile.Level)}";
    public string PlayerId => string.Format(ScriptLocalization.IDtext, profile.CharacterId);

    /// <summary>The frame of a profile window, with its header.</summary>
    public static (BareWindowFrame Frame, ProfileHeader Header) AddFrame(UiRect root, float bodyTop)
    {
        var frame = root.AddBareWindowFrame(EButtonColor.Violet, bodyTop, AvatarX, AvatarY);
        return (frame, frame.Top.AddPart<ProfileHeader>().Fill());
    }

    public void Init(ProfileDto shown, Lifetime lifetime)
    {
        profile = shown;
        avatars.OnAvatarsChange.Subscribe(lifetime, RebindAll);
        user.Name.SubscribeOnChange(lifetime, _ => RebindAll());
        user.AccountLevel.SubscribeOnChange(lifetime, _ => RebindAll());
        MakeBindReadyAndRebindAll();
    }

    public void CopyCharacterId() => toasts.CopyId(profile.CharacterId);

    public void OnClickEditName() => uiConfig.ChangeNamePopup.Open(new ChangeNameData { Name = user.Name.Current });

    protected override void Build(UiRect root)
    {
        root.AddAvatar(() => avatars.FaceOf(profile)).CentreAt(AvatarX, AvatarY, AvatarSize);
        root.AddIcon("currency/experience", AvatarX + 92, AvatarY + 80, 108).Rect.AddText(() => PlayerLevel, Theme.Number).Fill(24, 10, 24);
        root.AddPlayerName(() => PlayerName, () => ShowEditNameButton, OnClickEditName, Alignment.Left).Place(330, 186, 710, 100);
        root.AddIdPill(() => PlayerId, CopyCharacterId).Place(330, 290, 660, 84);
    }
}
