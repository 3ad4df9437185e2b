using Game.Analytics;
using Game.Net;
using Game.Shop;
using Game.UI;
using Game.UI.Presets;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;
using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;
using Shared.Types.Enums;

namespace Game;

/// <summary>Which portraits the player owns, can buy and wears. The server decides; this keeps its last answer.</summary>
public sealed class AvatarController : Controller
{
    const string WasOpenKey = "AvatarsWasOpen";

    [Inject] readonly IInjector injector = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly UserProfileController profile = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly AvatarsPreset portraits = null!;
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;

    Signal onAvatarsChange = null!;
    AvatarDto? record;

    /// <summary>There is a new record, or a change has failed and the old choice must show again.</summary>
    public ISignalSubsribe OnAvatarsChange => onAvatarsChange;

    /// <summary>The settings say which portrait the default one is.</summary>
    public AvatarType CurrentAvatar => record is { CurrentAvatar: not AvatarType.AvatarArcherDefault and var chosen }
        ? chosen
        : settings.Avatars.Find(row => row.Id == settings.Constants.DefaultAvatarDescriptorId)?.Type ?? AvatarType.AvatarArcherDefault;

    public bool AvatarsWasOpen
    {
        get => Preferences.Plain.GetInt(WasOpenKey) == 1;
        set
        {
            Preferences.Plain.Set(WasOpenKey, value ? 1 : 0);
            Preferences.Plain.Save();
        }
    }

    public void SetAvatarInfo(AvatarDto? avatars)
    {
        if (avatars == null)
            return;

        record = avatars;
        onAvatarsChange.Fire();
    }

    /// <summary>What was bought or won is the player's own at once, also when it can't be put on yet.</summary>
    public void Add(List<AvatarType>? avatars)
    {
        if (record == null || avatars is null or [])
            return;

        record.AvailableAvatars = [.. (record.AvailableAvatars ?? []).Union(avatars)];
        onAvatarsChange.Fire();
    }

    public void UpdateAvatars() => rpc.Rpc.Request(new AvatarGetRequest()).OnSuccess(answer => SetAvatarInfo(answer.Avatar));

    public void SetCurrentAvatar(AvatarType type) => rpc.Rpc.Request(new AvatarSetRequest { AvatarType = type }).Subscribe(result =>
    {
        if (!result.IsSuccess)
        {
            onAvatarsChange.Fire();
            return;
        }

        analytics.SendAvatarStatusEvent(0, $"{type}", GetAnalyticsAvatarType(type));
        SetAvatarInfo(result.Result?.Avatar);
    });

    /// <summary>The free avatars and those that the player owns.</summary>
    public List<AvatarInfo> GetAvailableAvatars() =>
        ByWeight(settings.Avatars.Where(row => row.IsFree || Owns(row.Type)).Select(row => new AvatarInfo { AvatarDescriptor = row }));

    /// <summary>What the bank sells and the player lacks.</summary>
    public List<AvatarInfo> GetPremiumAvatars(bool withDiscount) =>
        ByWeight(bank.GetPremiumAvatars(withDiscount).Where(info => !Owns(info.AvatarDescriptor.Type)));

    public AvatarKind GetFrameKind(AvatarType? type) =>
        type == AvatarType.AvatarFacebook ? AvatarKind.Social : Describe(type) is { IsFree: false } ? AvatarKind.Premium : AvatarKind.Free;

    /// <summary>A player who owns only the first portrait is shown that there are others.</summary>
    public bool CanShowNotifications(AvatarType type) => record is { AvailableAvatars.Count: 1 } && record.CurrentAvatar != type;

    public AsyncAvatar GetMyAvatar() => GetAvatar(record ?? profile.Character?.Avatar);
    public AsyncAvatar GetAvatar(AvatarDto? avatars) => new(Lifetime, avatars, injector);
    public Sprite? GetAvatar(AvatarDescriptor descriptor) => portraits.GetSprite(descriptor.Type);

    /// <summary>Somebody's portrait with its frame, for <c>AddAvatar</c>. For the player it is always the latest one, not that of the profile.</summary>
    public AvatarFace FaceOf(ProfileDto? player) =>
        player?.CharacterId == profile.MyId ? MyFace : new(GetAvatar(player?.Avatar).Sprite, GetFrameKind(player?.Avatar?.CurrentAvatar));

    public AvatarFace MyFace => new(GetMyAvatar().Sprite, GetFrameKind(CurrentAvatar));

    public string GetAnalyticsAvatarType(AvatarType type) => type == AvatarType.AvatarFacebook || Describe(type) != null ? $"{GetFrameKind(type)}" : "None";

    protected override void OnPreinitialize() => onAvatarsChange = new(Lifetime);

    protected override void OnInitialize() => profile.OnProfileReceived.Subscribe(Lifetime, () => SetAvatarInfo(profile.Character?.Avatar));

    static List<AvatarInfo> ByWeight(IEnumerable<AvatarInfo> avatars) => [.. avatars.OrderByDescending(info => info.AvatarDescriptor.Weight)];

    bool Owns(AvatarType type) => record?.AvailableAvatars?.Contains(type) == true;

    AvatarDescriptor? Describe(AvatarType? type) => settings.Avatars.Find(row => row.Type == type);
}
