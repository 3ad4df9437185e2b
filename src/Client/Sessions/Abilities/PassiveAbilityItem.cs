using System.Numerics;
using Game.UI.Presets;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI;

/// <summary>
/// The cell of an ability: its icon in a frame. On a card that can be chosen, the name and the description stand below it; elsewhere a
/// tap shows them in a bubble.
/// </summary>
public sealed class PassiveAbilityItem : ALifetimeInitializeBindableBehaviour
{
    /// <summary>The height that the name and the description take at a card's lower end.</summary>
    public const float TextHeight = 292;

    const float PlainSize = 150, MedalSize = 240, AppearSeconds = 0.2f, BounceLockSeconds = 1;

    [Inject] readonly AbilityToDescriptionConverter converter = null!;
    [Inject] readonly AbilitySkillsPreset preset = null!;
    [Inject] readonly TimerController timer = null!;

    UiRect medal = null!;
    Image icon = null!;
    Button button = null!;
    Tooltip tooltip = null!;
    CanvasGroup canvasGroup = null!;

    /// <summary>The texts stand beside the icon instead of below it.</summary>
    public bool IsWide { get; init; }

    public Action<PlayerPassiveAbility>? OnClick { get; set; }
    public PlayerPassiveAbility PassiveAbility { get; private set; }

    /// <summary>The texts show on the cell itself, and a tap chooses it.</summary>
    public bool ShowTooltip { get; private set; }

    public bool HasRoundFrame { get; private set; } = true;
    public string Name => AbilityToDescriptionConverter.NameOf(PassiveAbility);
    public string Description => converter.Convert(PassiveAbility);

    public void Init(Lifetime lifetime, PlayerPassiveAbility ability, bool showTooltip = false, bool canChoose = false, bool animated = false, float delay = 0)
    {
        SetLifetime(lifetime);
        icon.Sprite = preset.GetSprite(ability);
        icon.Enabled = icon.Sprite != null;
        HasRoundFrame = preset.GetFrameType(ability) == AbilitySkillsPreset.FrameType.Round;
        InitNoSprite(ability, showTooltip, canChoose, animated, delay);
    }

    /// <summary>Keeps the template's own icon, which shows a rest and no ability.</summary>
    public void InitNoSprite(PlayerPassiveAbility ability, bool showTooltip, bool canChoose, bool animated, float delay)
    {
        PassiveAbility = ability;
        ShowTooltip = showTooltip;
        Object.Name = $"{ability}";
        button.Enabled = canChoose;
        tooltip.Enabled = !canChoose;
        if (animated)
        {
            canvasGroup.Alpha = 0;
            Motions.Fade(canvasGroup, 1, AppearSeconds).Delay(delay).On(MotionClock.Real);
        }

        MakeBindReadyAndRebindAll();
    }

    /// <summary>Springs into view. It takes no tap for a second, so that one meant for the battle chooses nothing.</summary>
    public void Bounce()
    {
        button.Enabled = false;
        medal.PopUp();
        timer.Delay(Lifetime!, BounceLockSeconds, () => button.Enabled = true);
    }

    public void OnClickItem()
    {
        if (ShowTooltip)
            OnClick?.Invoke(PassiveAbility);
    }

    protected override void Build(UiRect root)
    {
        canvasGroup = root.DefaultSize(PlainSize, PlainSize).Object.Add<CanvasGroup>();
        var picture = root.AddPart("Picture");
        medal = picture.AddPart("Medal");
        medal.AddPicture(() => Sprite.Of(HasRoundFrame ? "frame/round" : "frame/hexagon")).Fill();
        icon = medal.AddPicture("ability/rest").Fill();
        icon.Rect.AnchorMin = new Vector2(0.19f);
        icon.Rect.AnchorMax = new Vector2(0.81f);

        var texts = root.AddPart("Texts").ShowIf(() => ShowTooltip);
        var alignment = IsWide ? Alignment.Left : Alignment.Centre;
        var name = texts.AddText(() => Name, IsWide ? Theme.Heading : Theme.Heading with { Size = 40 }, alignment, wraps: true);
        var description = texts.AddText(() => Description, Theme.Note, alignment, wraps: true);
        if (IsWide)
        {
            picture.Anchor(Alignment.Left, 24, -2, PlainSize, PlainSize);
            medal.Fill();
            texts.Fill(PlainSize + 48, 18, 28, 22);
            name.AlongTop(0, 62);
            description.Fill(top: 62);
        }
        else
        {
            picture.Bind(() => ShowTooltip, hasTexts => PlaceMedal(picture, hasTexts));
            texts.AlongBottom(0, TextHeight);
            name.AlongTop(10, 90, margin: 16);
            description.Fill(22, 102, 22, 18);
        }

        button = root.OnTap(OnClickItem).IgnoreHurry();
        root.Bind(tooltip = new Tooltip { Offset = new(0.5f, 0.9f) }, () => $"<size=38><color=#FFFFFF>{Name}</color></size>\n{Description}");
    }

    protected override void OnLifetimeInitialized() { }

    protected override void OnEnabled()
    {
        if (Lifetime is { IsTerminated: false })
            MakeBindReadyAndRebindAll();
    }

    void PlaceMedal(UiRect picture, bool hasTexts)
    {
        picture.Fill(top: hasTexts ? AbilityCards.Margin : 0, bottom: hasTexts ? TextHeight : 0);
        if (hasTexts)
            medal.Anchor(Alignment.Centre, 0, 0, MedalSize, MedalSize);
        else
            medal.Fill();
    }
}

/// <summary>The ground of a cell that can be chosen.</summary>
static class AbilityCards
{
    public const float Width = 326, Margin = 24, Spacing = 17;

    /// <summary>Returns the well in which the icon will stand.</summary>
    public static UiRect AddAbilityCard(this UiRect root, float height)
    {
        root.DefaultSize(Width, height).AddPanel("panel/card").Fill();
        var well = root.AddPicture("panel/well").Fill(Margin, Margin, Margin, PassiveAbilityItem.TextHeight).Rect;
        var inside = well.AddPart("Inside").Fill();
        well.AddPicture("reel/rim").Fill();
        return inside;
    }
}
