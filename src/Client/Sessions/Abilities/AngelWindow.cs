using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI.Views;

public sealed class AngelWindowData(List<PlayerPassiveAbility> passiveAbility) : UIData
{
    public List<PlayerPassiveAbility> PassiveAbility = passiveAbility;
}

/// <summary>The dawnkeeper teaches an ability or heals the hero. The offer stays stored until one of them is chosen.</summary>
public sealed class AngelWindow : UIView<AngelWindowData>
{
    const float CardHeight = 616;

    [Inject] readonly WorldPassiveAbilityController abilities = null!;

    UiRect row = null!;
    PassiveAbilityItem restCell = null!;
    bool abilitySelected;

    public override void OnBackPress() { }

    protected override void Build(UiRect root)
    {
        var moment = root.AddMoment(() => ScriptLocalization.Angel_Title, onContinue: null, EButtonColor.Blue, AudioId.Ability_window)
            .WithBannerAt(680, emblemSize: 600);
        moment.Rays.Colour = EButtonColor.Gold.Light();
        moment.Emblem.AddPicture("portrait/dawnkeeper").Fill().Rect.Floats(0, 8, 3.6f);

        var body = moment.Body;
        body.AddText(() => ScriptLocalization.Angel_Text, Theme.Heading with { Size = 40 }).PreferredSize(height: 56);
        row = body.AddRow(AbilityCards.Spacing, Alignment.Centre);
        var rest = body.AddPanel("row/ready").PreferredSize(height: 186).Rect;
        restCell = rest.AddPart(new PassiveAbilityItem { IsWide = true }).Fill();
    }

    protected override void OnOpen()
    {
        foreach (var ability in Data!.PassiveAbility)
        {
            var card = row.AddPart("Card");
            card.AddAbilityCard(CardHeight);
            var cell = card.AddPart<PassiveAbilityItem>().Fill();
            InjectParts(cell.Object);
            cell.Init(Lifetime, ability, showTooltip: true, canChoose: true);
            cell.OnClick = chosen => Choose(() => abilities.AddSessionPassiveAbility(chosen, TypePassiveAbility.Angel));
        }

        restCell.InitNoSprite(PlayerPassiveAbility.Undefined, showTooltip: true, canChoose: true, animated: false, delay: 0);
        restCell.OnClick = _ => Choose(abilities.RecoveryHealthFromAngel);
    }

    void Choose(Action grant)
    {
        if (abilitySelected)
            return;

        abilitySelected = true;
        Guard.Run(grant);
        abilities.ClearAbilityCache();
        CloseSelf();
    }
}
