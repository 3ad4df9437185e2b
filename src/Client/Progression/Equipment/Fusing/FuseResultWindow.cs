using System.Numerics;
using Game.Descriptions;
using Game.Tutorials;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Utils.ExtensionMethods;
using Platform;

namespace Game.UI.Views;

/// <param name="equipmentToFuse">What went into it, the highest level first.</param>
public sealed class FuseResultWindowData(EquipmentData equipmentResult, EquipmentData[] equipmentToFuse, Action? onClose) : UIData
{
    public EquipmentData EquipmentResult => equipmentResult;
    public EquipmentData[] EquipmentToFuse => equipmentToFuse;
    public Action? OnClose => onClose;
}

/// <summary>The three items whirl into one, which appears in the light of its rarity; then what has become better. It can't be left before that.</summary>
public sealed class FuseResultWindow : UIView<FuseResultWindowData>
{
    const int Ingredients = 3;
    const float WhirlSeconds = 1.1f, WhirlRadius = 340;

    [Inject] readonly IItemDescriptionProvider items = null!;

    readonly List<EquipmentItem> itemsFrom = [];
    List<ItemComparisonData> rows = [];
    MomentFrame moment = null!;
    RarityLight light = null!;
    EquipmentItem itemTo = null!, oldItem = null!;
    UiRect refund = null!;

    public bool HaveRewards => Data?.EquipmentResult.HasCompensation ?? false;
    public bool ButtonBackIsVisible { get; private set => Change(ref field, value); }
    public IEnumerable<ItemComparisonData> Attributes => rows.Where(row => !row.IsNew);
    public IEnumerable<ItemComparisonData> NewAttributes => rows.Where(row => row.IsNew);

    public override void OnBackPress()
    {
        if (ButtonBackIsVisible)
            base.OnBackPress();
    }

    protected override void Build(UiRect root)
    {
        moment = root.AddMoment(() => itemTo.Name, onContinue: null, EButtonColor.Violet, AudioId.None);
        moment.Rays.Object.Active = false;
        var stage = (UiRect)moment.Emblem.Parent!;
        light = RarityLight.Add(stage.AddPart("Forge").CentreAt(540, 500, 400).Behind());
        itemTo = moment.Emblem.AddPart<EquipmentItem>().Anchor(Alignment.Centre, 0, 0, 260, 300);
        oldItem = moment.Emblem.AddPart<EquipmentItem>().Anchor(Alignment.Centre, -340, 30, 150, 174);
        moment.Emblem.AddPicture("mark/next").Anchor(Alignment.Centre, -200, 30, 80, 80);
        for (var i = 0; i < Ingredients; i++)
            itemsFrom.Add(stage.AddPart<EquipmentItem>().Anchor(Alignment.Centre, 0, 0, ItemCard.Width, ItemCard.Height));

        moment.Body.Object.Get<LineGroup>()!.Spacing = 14;
        moment.Arrive(moment.Body.AddHeading(() => itemTo.RarityName.GetRarityColoredText(itemTo.Rarity)), AudioId.None);
        moment.Body.AddColumn(12)
            .BindList(() => Attributes.Concat(NewAttributes), (FuseInfoItem cell, ItemComparisonData row) => moment.Arrive(cell).Init(row));
        refund = moment.Body.AddPart("Refund").AsListRow(() => RowState.Own, height: 96).ShowIf(() => HaveRewards);
        refund.AddText(() => ScriptLocalization.FuseResult_Gold, Theme.Number, Alignment.Left).PreferredSize(0, share: 1);
        refund.AddPicture("currency/gold").PreferredSize(64, 64);
        refund.AddText(() => $"+{Data?.EquipmentResult.Gold.ToCommaString()}", Theme.Heading);

        root.AddButton(EButtonColor.Gold, () => ScriptLocalization.Button_Continue, Object.Get<UICloseSignalsComponent>()!.OnBackClick)
            .Anchor(Alignment.Bottom, 0, -70, 460, 136)
            .Tag(ElementType.TutorialFuseResultBackButton).ShowIf(() => ButtonBackIsVisible);
    }

    protected override void OnOpen()
    {
        itemTo.Init(Lifetime, Data!.EquipmentResult);
        oldItem.Init(Lifetime, Data.EquipmentToFuse[0]);
        foreach (var (index, card) in itemsFrom.Index())
            card.Init(Lifetime, Data.EquipmentToFuse.ElementAtOrDefault(index) ?? Data.EquipmentToFuse[0]);
        rows = FuseComparison.Rows(items, Data.EquipmentToFuse[0], Data.EquipmentResult);
        RebindAll();
        moment.Arrive(refund, AudioId.RewardCoins);
        moment.Delay(WhirlSeconds);
        moment.BlockClosing(Lifetime).Subscribe(Lifetime, () => ButtonBackIsVisible = true);
        StartRoutine(Play());
    }

    protected override void OnClose() => Data?.OnClose?.Invoke();

    IEnumerator<Wait> Play()
    {
        UiSound.Play(AudioId.Fuse);
        for (var time = 0f; time < WhirlSeconds && !moment.IsComplete; time += Clock.RealFrameTime)
        {
            Whirl(time / WhirlSeconds);
            yield return Wait.Frame;
        }

        foreach (var card in itemsFrom)
            card.Object.Active = false;
        light.Play(itemTo.Rarity);
        UiSound.Play(RarityLight.SoundOf(itemTo.Rarity));
    }

    /// <summary>The cards circle ever faster and fall into the middle, where the new one will be.</summary>
    void Whirl(float share)
    {
        var fall = Ease.InBack.At(share);
        foreach (var (index, card) in itemsFrom.Index())
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * ((float)index / Ingredients + 1.3f * share * share));
            card.Transform.Position = moment.Emblem.Position + new Vector3(sin, cos, 0) * WhirlRadius * (1 - fall);
            card.Transform.LocalScale = new Vector3(new Vector2(1 - 0.5f * fall), 1);
        }
    }
}

/// <summary>A stat before and after, or one that is new or has stayed the same.</summary>
public sealed class FuseInfoItem : APropertyBindableBehaviour
{
    const float Height = 84, DescriptionHeight = 36;

    ItemComparisonData data = null!;

    public string Name => data.Name;

    /// <summary>Only what is new needs to be explained.</summary>
    public string Description => IsNewItem ? data.Description ?? "" : "";

    public string OldAmount => Format(data.PreviousAmount);
    public string NewAmount => Format(data.CurrentAmount);
    public bool IsNewItem => data is { IsTrait: true } or { IsNew: true, PreviousAmount: 0 };
    public bool HasChanged => data.CurrentAmount != data.PreviousAmount;
    public bool ShowOldAmount => HasChanged && !IsNewItem;

    public void Init(ItemComparisonData row)
    {
        data = row;
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        var row = root.AsListRow(() => IsNewItem ? RowState.Ready : RowState.Plain, Height);
        row.Bind(() => Description != "", isExplained => row.PreferredSize(height: Height + (isExplained ? DescriptionHeight : 0)));
        var words = row.AddColumn(0, Alignment.Left).PreferredSize(0, share: 1);
        words.AddText(() => Name, Theme.Number, Alignment.Left);
        words.AddText(() => Description, Theme.Note with { Size = 28 }, Alignment.Left)
            .PreferredSize(height: DescriptionHeight).ShowIf(() => Description != "");
        row.AddText(() => OldAmount, Theme.Note with { Size = 36 }).ShowIf(() => ShowOldAmount);
        row.AddPicture("mark/next").PreferredSize(44, 44).ShowIf(() => ShowOldAmount);
        row.AddText(() => IsNewItem ? ScriptLocalization.FuseNewAbility_Title : NewAmount, Theme.Heading)
            .BindColour(() => data.CurrentAmount >= data.PreviousAmount ? EButtonColor.Green.Light() : Colour.White).ShowIf(() => HasChanged);
    }

    string Format(float amount) => data.IsPercent ? amount.ToPersentString() : amount.ToCommaString();
}
