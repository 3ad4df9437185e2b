using System.Numerics;
using Game.Descriptions;
using Game.Tutorials;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI.Views;

public enum EquipmentAnimationState { None = 0, Appear = 1, Scale = 2 }

/// <summary>The card of an owned item, wherever the lobby shows one. Lists reuse it for other items.</summary>
public class EquipmentItem : ALifetimeInitializeBindableBehaviour
{
    const float LockedAlpha = 0.7f;

    [Inject] readonly IconProvider iconProvider = null!;
    [Inject] readonly GDDescriptions descriptions = null!;

    Signal? onInit;
    EquipmentAnimationState pending;

    public Action<EquipmentData>? OnClick;

    /// <summary>While items are picked for fusing: this one is of another kind, or it is picked.</summary>
    public enum EquipmentItemState { None = 0, Locked = 1, Selected = 2 }

    /// <summary>Otherwise taps go to what the card lies on.</summary>
    public bool TakesTaps { get; init; }

    /// <summary>The element by which tutorials find the card.</summary>
    public ElementType? ElementType { get; init; }

    public EquipmentData? EquipmentData { get; private set; }
    public EquipmentNotifKind NotifKind { get; private set; }
    public bool CanFuse { get; private set; }
    public bool ShowLevel { get; set => Change(ref field, value); } = true;
    public bool ShowUpgrade { get; set => Change(ref field, value); }
    public bool SelectedIsOn { get; set => Change(ref field, value); }
    public CanvasGroup CanvasGroup { get; private set; } = null!;

    public EquipmentItemState LockState
    {
        get;
        set
        {
            CanvasGroup.Alpha = value == EquipmentItemState.Locked ? LockedAlpha : 1;
            Change(ref field, value);
        }
    }

    public EquipmentType EquipmentType => EquipmentData?.Type ?? EquipmentType.Undefined;
    public Sprite? Icon => iconProvider.GetEquipmentIcon(EquipmentData);
    public RarityKind Rarity => descriptions.RarityOf(EquipmentData);
    public string RarityName => Rarity.LocalizedName();
    public string Name => descriptions.NameOf(EquipmentData);
    public string Description => descriptions.DescriptionOf(EquipmentData);
    public int LevelInt => EquipmentData?.Level ?? 0;
    public int MaxLevel => descriptions.Describe(EquipmentData)?.Levels.Count ?? 0;
    public string Level => $"{ScriptLocalization.Level_Short}{EquipmentData?.Level}";

    /// <summary>Fires whenever the card is given an item.</summary>
    public ISignalSubsribe OnInit => onInit!;

    protected ItemCard Card { get; private set; } = null!;

    CardMarks NotifMark => NotifKind switch
    {
        EquipmentNotifKind.New => CardMarks.New,
        EquipmentNotifKind.InSlot => CardMarks.Worn,
        EquipmentNotifKind.CanFuse => CardMarks.Alert,
        _ => CardMarks.None,
    };

    public virtual EquipmentItem Init(Lifetime lifetime, EquipmentData? item, EquipmentNotifKind notifKind = EquipmentNotifKind.None)
    {
        SetLifetime(lifetime);
        EquipmentData = item;
        NotifKind = notifKind;
        SelectedIsOn = false;
        onInit?.Fire();
        MakeBindReadyAndRebindAll();
        return this;
    }

    public EquipmentItem Init(Lifetime lifetime, EquipmentDataWithNotif entry)
    {
        CanFuse = entry.CanFuse;
        return Init(lifetime, entry.Data, entry.NotifKind);
    }

    /// <summary>Takes a newer record of its item.</summary>
    public void SetData(EquipmentData item)
    {
        EquipmentData = item;
        RebindAll();
    }

    /// <param name="picked">For fusing; only more of the first one's kind may join them.</param>
    public void SetLockState(List<EquipmentData> picked) => LockState =
        picked.Contains(EquipmentData!) ? EquipmentItemState.Selected
        : picked is [var first, ..] && (first.Id != EquipmentData?.Id || first.Type != EquipmentType) ? EquipmentItemState.Locked
        : EquipmentItemState.None;

    /// <summary>On a card that is off, it plays when the card comes on.</summary>
    public void PlayScale() => Play(EquipmentAnimationState.Scale);

    /// <inheritdoc cref="PlayScale"/>
    public void PlayAppear() => Play(EquipmentAnimationState.Appear);

    public void OnItemClick()
    {
        if (EquipmentData is { } item)
            OnClick?.Invoke(item);
    }

    protected override void Build(UiRect root)
    {
        AddCard(root.DefaultSize(ItemCard.Width, ItemCard.Height)).Fill();
        if (!TakesTaps)
            return;

        // Its owner plays the sound, which tells whether the card was picked or put back.
        var button = root.OnTap(OnItemClick, AudioId.None).IgnoreDoubleClicks();
        if (ElementType is { } type)
            button.Tag(type);
    }

    protected ItemCard AddCard(UiRect parent)
    {
        Card = parent.AddItemCard()
            .Bind(() => new CardFace(Icon, Rarity, ShowLevel ? Level : "", NotifMark | StateMarks(SelectedIsOn, ShowUpgrade, LockState)));
        CanvasGroup = Card.Object.Add<CanvasGroup>();
        return Card;
    }

    protected override void OnLifetimeInitialized() => onInit = new(Lifetime!);

    protected override void OnEnabled()
    {
        if (Lifetime is { IsTerminated: false })
            MakeBindReady();
        Play(pending);
    }

    static CardMarks StateMarks(bool isSelected, bool canUpgrade, EquipmentItemState state) =>
        (isSelected ? CardMarks.Chosen : 0) | (canUpgrade ? CardMarks.CanUpgrade : 0) | (state == EquipmentItemState.Selected ? CardMarks.Claimed : 0);

    void Play(EquipmentAnimationState animation)
    {
        pending = ActiveAndEnabled ? EquipmentAnimationState.None : animation;
        if (!ActiveAndEnabled)
            return;

        if (animation == EquipmentAnimationState.Appear)
            Card.PopUp();
        if (animation != EquipmentAnimationState.Scale)
            return;

        Motions.KillAll(Card.Transform);
        Card.Transform.LocalScale = new Vector3(1.22f, 1.22f, 1);
        Motions.Scale(Card.Transform, 1, 0.35f).Ease(Ease.OutBack).On(MotionClock.Real);
    }
}
