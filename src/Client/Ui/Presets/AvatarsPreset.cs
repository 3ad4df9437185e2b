using Platform;
using Shared.Types.Enums;

namespace Game.UI.Presets;

public sealed class AvatarsPreset
{
    public List<EnumImage> Images { get; init; } = [];

    public static AvatarsPreset Standard() => new() { Images = [new(Sprite.Of("avatar/archer"), AvatarType.AvatarArcherDefault)] };

    public Sprite? GetSprite(AvatarType? avatar) => avatar is { } kind ? Images.Find(image => image.Kind == kind)?.Sprite : null;

    public sealed record EnumImage(Sprite? Sprite, AvatarType Kind);
}
