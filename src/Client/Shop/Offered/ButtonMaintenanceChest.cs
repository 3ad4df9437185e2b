using Game.Shop;
using Game.UI.Presets;
using Platform;

namespace Game.UI.Views;

/// <summary>
/// Offered to templates: a chest button by itself, for an uncommon or else a rare key. It takes the key on the device alone and leaves the opening to
/// the listeners of the <see cref="ChestController"/>. There are none, so it must stand on no screen.
/// </summary>
public sealed class ButtonMaintenanceChest : APropertyBindableBehaviour
{
    [Inject] readonly ChestController chests = null!;
    [Inject] readonly BankIconPreset icons = null!;
    [Inject] readonly UserModel user = null!;

    public bool CanOpenChestForWatchVideo { get; init; }
    public string Count => Keys == null ? "" : $"{Keys.Current}";
    public Sprite? Icon =>
        icons.GetSprite(Keys == null ? BankIconType.Ad : Keys == user.UncommonKey ? BankIconType.UncommonKey : BankIconType.RareKey).FirstOrDefault();

    PersistenceValueSubscriber<int>? Keys => Array.Find([user.UncommonKey, user.RareKey], keys => keys.Current > 0);

    public void Init() => MakeBindReadyAndRebindAll();

    public void ChestStateChanged() => RebindAll();

    public void Click()
    {
        if (Keys is { } keys)
            keys.Current--;
        chests.ClickOpenBox();
    }

    protected override void Build(UiRect root)
    {
        root.DefaultSize(124, 124).AddPicture("panel/tile").Fill().Rect.AddPicture(() => Icon).Fill(14, 14, 14, 14);
        root.AddText(() => Count, Theme.Label).AlongBottom(0, 44);
        root.OnTap(Click, AudioId.Open_chest).EnableIf(() => Keys != null || CanOpenChestForWatchVideo);
    }
}
