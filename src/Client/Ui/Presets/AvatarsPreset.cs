using Platform;
using Shared.Types.Enums;

namespace Game.UI.Presets;

public sealed class AvatarsPreset
{
    public List<EnumImage> Images { get; init; } = [];

    public static AvatarsPreset Standard() => new()
    {
        Images =
        [
            new(Sprite.Of("avatar/archer"), AvatarType.AvatarArcherDefault),
            new(Sprite.Of("avatar/puffowl"), AvatarType.AvatarArcherGreen1),
            new(Sprite.Of("avatar/archer-red"), AvatarType.AvatarArcherRed1),
            new(Sprite.Of("avatar/wheelwright"), AvatarType.AvatarArcherFemale1),
            new(Sprite.Of("avatar/glassgaze"), AvatarType.AvatarCyclop1),
            new(Sprite.Of("avatar/hexcap"), AvatarType.AvatarOrk1),
            new(Sprite.Of("avatar/cinderclaw"), AvatarType.AvatarDragon1),
            new(Sprite.Of("avatar/duskbroker"), AvatarType.AvatarGenie1),
            new(Sprite.Of("avatar/ashhound"), AvatarType.AvatarWolf1),
            new(Sprite.Of("avatar/kingdrop"), AvatarType.AvatarVikingFemale1),
            new(Sprite.Of("avatar/dawnkeeper"), AvatarType.AvatarSpirit1),
            new(Sprite.Of("avatar/guide"), AvatarType.AvatarWarlock1),
        ],
    };

    public Sprite? GetSprite(AvatarType? avatar) => avatar is { } kind ? Images.Find(image => image.Kind == kind)?.Sprite : null;

    public sealed record EnumImage(Sprite? Sprite, AvatarType Kind);
}
