using Game.Descriptions;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI.Views;

/// <summary>Reveals items one card at a time, and a tap brings the next. The back key does nothing: no prize is skipped by accident.</summary>
public abstract class APrizeWindow<TData> : UIView<TData> where TData : UIData
{
    [Inject] readonly IconProvider iconProvider = null!;
    [Inject] readonly GDDescriptions descriptions = null!;

    List<EquipmentData> prizes = [];
    PrizeCard card = null!;
    int counter;

    public string Name => descriptions.NameOf(Prize);
    public string Description => descriptions.DescriptionOf(Prize);
    public Sprite? IconPrize => iconProvider.GetEquipmentIcon(Prize);
    public RarityKind Rarity => descriptions.RarityOf(Prize);

    /// <summary>The items that are still to come after this one.</summary>
    public int CountPrizesLeft => prizes.Count - counter - 1;

    public bool EnableDescriptionPrize { get; private set => Change(ref field, value); }
    public bool EnableClickForNextPrize { get; private set => Change(ref field, value); }

    EquipmentData? Prize => prizes.ElementAtOrDefault(counter);

    public override void OnBackPress() { }

    public void NextPrize()
    {
        if (!EnableClickForNextPrize)
            return;

        counter++;
        OnNextPrize();
        Reveal();
    }

    /// <summary>Adds the card with the item's name and description below it, on a stage.</summary>
    /// <param name="y">The card's middle, from the top.</param>
    protected void BuildPrize(UiRect root, UiRect stage, float y)
    {
        // Enter presses no price button: a player in a hurry doesn't want to pay for more prizes.
        root.Object.Add(new EnterAnswer { IsHighlighted = button => button is not PriceButton });
        card = PrizeCard.Add(stage).CentreAt(540, y, 500);
        var words = stage.AddColumn(4).Place(60, y + 280, 960, 300).ShowIf(() => EnableDescriptionPrize);
        words.AddText(() => Name, Theme.Title with { Size = 72 }).PreferredSize(height: 92);
        words.AddText(() => Rarity.LocalizedName().GetRarityColoredText(Rarity), Theme.Heading with { Bottom = Theme.White }).PreferredSize(height: 60);
        words.AddText(() => Description, Theme.Number with { Top = Theme.Mist, Bottom = Theme.Mist }, Alignment.Top, wraps: true).PreferredSize(height: 104);

        var next = root.AddPart("NextPrize").Fill().ShowIf(() => EnableClickForNextPrize);
        next.Object.Add<Blank>();
        next.Object.Add<PointerEvents>().Clicked.Wire(_ => NextPrize());
        next.Object.Add<EnterAnswer>();
        next.AddText(() => ScriptLocalization.TapToContinue, Theme.Heading).AlongBottom(90, 70).Pulses();
        next.AddPicture("prize/back").Anchor(Alignment.Bottom, 0, -180, 88, 110).WithBadge(() => CountPrizesLeft);
    }

    protected override void OnOpen()
    {
        card.Events.Init(Lifetime);
        card.Events.OnShowDescription.Subscribe(Lifetime, () => EnableDescriptionPrize = true);
        card.Events.FinishAnimWinningCard.Subscribe(Lifetime, () =>
        {
            EnableClickForNextPrize = CountPrizesLeft > 0;
            if (!EnableClickForNextPrize)
                OnLastPrizeShown();
        });
    }

    /// <summary>Begins with the first of these at the next <see cref="Reveal"/>.</summary>
    protected void SetPrizes(IEnumerable<EquipmentData> items)
    {
        prizes = [.. items];
        counter = 0;
    }

    protected void Reveal()
    {
        EnableDescriptionPrize = EnableClickForNextPrize = false;
        RebindAll();
        card.Reveal(IconPrize, Rarity);
    }

    protected virtual void OnNextPrize() { }
    protected abstract void OnLastPrizeShown();
}
