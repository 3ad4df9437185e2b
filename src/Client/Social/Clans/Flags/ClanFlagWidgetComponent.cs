using System.Runtime.CompilerServices;
using Game.Extensions;
using Game.UI;
using Game.UI.Views;
using Platform;
using Shared.Types.Dtos;

namespace Game.Social;

/// <summary>A clan's flag, flat and of any square size, with the cup that the clan holds.</summary>
public sealed class ClanFlagWidgetComponent : APropertyBindableBehaviour
{
    [Inject] readonly FormsForFlagsPreset preset = null!;

    Image formImage = null!, colorImage = null!, iconImage = null!, trophyImage = null!;

    /// <summary>Without a badge, nothing shows.</summary>
    public void Init(BadgeDto? badge)
    {
        Show(formImage, badge == null ? null : preset.GetRim(badge.Background));
        Show(colorImage, badge == null ? null : preset.GetField(badge.Background));
        Show(iconImage, badge == null ? null : preset.GetIcon(badge.Icon));
        Show(trophyImage, badge?.ShowCup() == true ? CompetitionPieces.TrophyOf((int)badge.Cup!.Place) : null);
        if (badge != null)
            colorImage.Colour = preset.GetColor(badge.Pattern);
    }

    public void Init(int form, int colour, int icon) => Init(new BadgeDto { Background = form, Pattern = colour, Icon = icon });

    protected override void Build(UiRect root)
    {
        formImage = AddLayer(root, 0, 0, 1);
        colorImage = AddLayer(root, 0, 0, 1);
        iconImage = AddLayer(root, 0.255f, 0.285f, 0.49f);
        trophyImage = AddLayer(root, 0.62f, -0.02f, 0.44f);
    }

    static void Show(Image image, Sprite? sprite) => image.Enabled = (image.Sprite = sprite) != null;

    /// <summary>In shares of the flag, from its lower left corner.</summary>
    static Image AddLayer(UiRect root, float x, float y, float size)
    {
        var layer = root.AddPart("Layer").Fill();
        layer.AnchorMin = new(x, y);
        layer.AnchorMax = new(x + size, y + size);
        return layer.Object.Add(new Image { KeepsAspect = true, IsHitTarget = false, Enabled = false });
    }
}

public sealed class FlagBadgeDtoBinder : AElementBinder<ClanFlagWidgetComponent, BadgeDto?>
{
    protected override void Show(BadgeDto? value) => Element.Init(value);
}

public static class ClanFlags
{
    public static ClanFlagWidgetComponent AddClanFlag(
        this UiRect parent, Func<BadgeDto?> badge, float size = 120, [CallerArgumentExpression(nameof(badge))] string code = "") =>
        parent.AddPart<ClanFlagWidgetComponent>().Named("Flag").DefaultSize(size, size).Bind(new FlagBadgeDtoBinder(), badge, code);
}
