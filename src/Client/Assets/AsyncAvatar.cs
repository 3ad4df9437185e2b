using Game.UI.Presets;
using Platform;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game;

/// <summary>A player's portrait. An avatar from a social network has none.</summary>
public sealed class AsyncAvatar(Lifetime lifetime, AvatarDto? avatar, IInjector injector)
{
    Signal<Sprite>? onLoad;

    public Sprite? Sprite { get; } =
        avatar is { CurrentAvatar: not AvatarType.AvatarFacebook } ? injector.Resolve<AvatarsPreset>()?.GetSprite(avatar.CurrentAvatar) : null;

    public bool IsReady => Sprite.Live() != null;

    /// <summary>Made only when it is asked for: every binding makes a portrait, mostly with the run's lifetime, which would keep all these signals.</summary>
    public ISignalSubsribe<Sprite> OnLoad => onLoad ??= new(lifetime);
}
