using Kalvo.Engine.Descriptions.Talents;
using Platform;

namespace Game.UI.Presets;

/// <summary>A talent's icon, and the colours of its place on the wheel.</summary>
public sealed class TalentIconPreset
{
    public List<EnumImage> Images { get; init; } = [];

    public static TalentIconPreset Standard() => new()
    {
        Images =
        [
            Of(TalentType.Damage, "strength", "#D2304C", "#FF9088"),
            Of(TalentType.MaxHp, "power", "#3F9E4C", "#86D96A"),
            Of(TalentType.HpRecovery, "restoration", "#8442CE", "#CB8CF8"),
            Of(TalentType.CollisionDamage, "bulwark", "#E8801B", "#FFC961"),
            Of(TalentType.UpRecovery, "inspire", "#2F78D6", "#74C0FA"),
            Of(TalentType.MainSpecification, "enhance", "#2FA876", "#7FE3A0"),
            Of(TalentType.Coins, "coins", "#5C68D0", "#8E9BFF"),
        ],
    };

    public Sprite? GetSprite(TalentType talent) => Find(talent)?.Sprite;
    public Colour GetFrame(TalentType talent) => Find(talent)?.FrameSprite ?? Colour.White;
    public Colour GetFrameSelected(TalentType talent) => Find(talent)?.FrameSelectedSprite ?? Colour.White;

    static EnumImage Of(TalentType kind, string icon, string frame, string selected) =>
        new(Sprite.Of($"talent/{icon}"), Colour.Parse(frame), Colour.Parse(selected), kind);

    EnumImage? Find(TalentType talent) => Images.Find(image => image.Kind == talent);

    public sealed record EnumImage(Sprite? Sprite, Colour FrameSprite, Colour FrameSelectedSprite, TalentType Kind);
}
