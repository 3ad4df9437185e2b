using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions.Roulette;
using Platform;
using static Game.UI.Views.WheelInLocationWindow;

namespace Game.UI;

/// <summary>A wedge of the wheel in the colour of its rarity, with its prize. It is built pointing up and turned to its place.</summary>
public sealed class SectorInWheel : APropertyBindableBehaviour
{
    const float WedgeWidth = 320, DimmingLevel = 0.62f, DimSeconds = 0.4f;

    [Inject] readonly IconProvider iconProvider = null!;

    Image shade = null!, light = null!;

    public RouletteItemData Item { get; private set; } = null!;
    public bool WinningSector { get; private set; }
    public UiRect PrizeTransform { get; private set; } = null!;

    public bool IsSkill => Item.Description.Type == RouletteItemType.Ability;
    public Sprite? Icon => iconProvider.GetRouletteItemIcon(Item.Description, Item.Ability);
    public RaritySectorWheel SectorRarity => Item.Description.SectorRarity;
    public string TextCount => IsSkill ? "" : Item.Description.Count.ToCommaString();

    public void Init(RouletteItemData item, bool isWinning)
    {
        Item = item;
        WinningSector = isWinning;
        MakeBindReadyAndRebindAll();
    }

    /// <summary>The wheel has all but stopped: the winner lights up, the others fade.</summary>
    public void ShowResult() => Motions.Fade(WinningSector ? light : shade, WinningSector ? 1 : DimmingLevel, DimSeconds).On(MotionClock.Real);

    protected override void Build(UiRect root)
    {
        var wedge = root.AddPart("Wedge").Anchor(Alignment.Top, 0, 0, WedgeWidth, BonusWheel.Radius);
        wedge.AddPicture(() => Sprite.Of($"wheel/sector-{SectorRarity.ToString().ToLowerInvariant()}")).Fill();
        light = wedge.AddPicture("wheel/light").Fill().Tinted(Colour.White.Fade(0));

        PrizeTransform = wedge.AddPart("Prize").Place(80, 44, 160, 190);
        PrizeTransform.AddPicture(() => Icon).CentreAt(80, 78, 138);
        PrizeTransform.AddIcon("currency/experience", 136, 112, 68).ShowIf(() => Item.GivesExperienceToo);
        PrizeTransform.AddText(() => TextCount, Theme.Heading with { Size = 52 }).AlongBottom(-10, 64);
        shade = wedge.AddPicture("wheel/shade").Fill().Tinted(Colour.White.Fade(0));
    }
}
