using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

/// <param name="equipments">None stands for the items that the <see cref="EquipmentRewardController"/> holds.</param>
public sealed class EquipmentRewardData(List<EquipmentData>? equipments) : UIData
{
    public List<EquipmentData>? Equipments => equipments;
}

/// <summary>Reveals the items that the player has got outside a chest.</summary>
public sealed class EquipmentRewardWindow : APrizeWindow<EquipmentRewardData>
{
    const float CloseDelay = 0.3f;

    [Inject] readonly EquipmentRewardController rewards = null!;
    [Inject] readonly TimerController timers = null!;

    public bool EnableBtnClose { get; private set => Change(ref field, value); }

    protected override void Build(UiRect root)
    {
        WindowType = WindowType.Popup;
        root.AddShade(0.94f);
        var stage = root.AddStage("Stage");
        BuildPrize(root, stage, y: 820);
        stage.AddBanner("gold", "").Bind(() => ScriptLocalization.Reward_New).Rect.Parent!.Place(110, 260, 860, 150);
        stage.AddButton(EButtonColor.Gold, () => ScriptLocalization.Button_Claim, CloseSelf).Place(310, 1560, 460, 140).ShowIf(() => EnableBtnClose);
        WindowMotion.Add(root.Object, null);
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        var items = Data?.Equipments ?? rewards.EquipmentData;
        SetPrizes(items);
        if (items.Count > 0)
            Reveal();
        else
            CloseSelf();
    }

    protected override void OnLastPrizeShown() => timers.Delay(Lifetime, CloseDelay, () => EnableBtnClose = true);
}
