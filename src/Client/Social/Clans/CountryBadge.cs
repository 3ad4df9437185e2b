using System.Runtime.CompilerServices;
using Game.Assets.Scripts.Extensions;
using Game.UI;
using Game.UI.Presets;
using Platform;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>A country as its two letters on a ground in its continent's colour; a globe for what is no single country.</summary>
public sealed class CountryBadge : APropertyBindableBehaviour, IValueView<Country>
{
    [Inject] readonly RegionIconPreset icons = null!;

    Image ground = null!;
    Label letters = null!;

    public void Show(Country value)
    {
        var isCountry = value > Country.International && Enum.IsDefined(value);
        ground.Sprite = icons.ImagesList[isCountry ? (int)value : 0].Sprite;
        letters.Text = isCountry ? $"{value}"[^2..] : "";
    }

    protected override void Build(UiRect root)
    {
        ground = root.AddPicture("country/globe").Fill();
        ground.KeepsAspect = true;
        letters = root.AddText("", Theme.Label).Fill(4, 0, 4, 2);
    }
}

public static class CountryBadges
{
    public static CountryBadge AddCountryBadge(this UiRect parent, Func<Country> country, [CallerArgumentExpression(nameof(country))] string code = "") =>
        parent.AddPart<CountryBadge>().DefaultSize(76, 58).Bind(country, code);

    /// <summary>In a form's row: the chosen country, on a button that leads to the picker.</summary>
    public static Button AddCountryButton(this UiRect row, Func<Country> country, Action onClick, [CallerArgumentExpression(nameof(country))] string code = "")
    {
        var pill = row.AddPicture("bar/pill").Named("Country").PreferredSize(0, 88, share: 1).Rect;
        pill.AddCountryBadge(country, code).Anchor(Alignment.Left, 20, 0, 76, 58);
        pill.AddText(() => country().ToLocalizedString(), Theme.Number, code: code).Fill(108, 0, 76);
        pill.AddPicture("glyph/chevronRight").Anchor(Alignment.Right, -12, 0, 60, 60);
        return pill.OnTap(onClick);
    }
}
