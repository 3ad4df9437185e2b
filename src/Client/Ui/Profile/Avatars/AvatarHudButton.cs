using Game.Analytics;
using Game.Sessions;
using Platform;

namespace Game.UI.Views;

/// <summary>The player's portrait on the top bar, which leads to the profile.</summary>
public sealed class AvatarHudButton : HudButton
{
    [Inject] readonly AvatarController avatars = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public bool ShowNotification => !avatars.AvatarsWasOpen;

    public override void OnButtonClick()
    {
        if (session.IsGameSessionStarted || uiConfig.UserProfileWindow.OpenOnce() == null)
            return;

        Report(AnalyticsButtonKind.CustomBtn);
        avatars.AvatarsWasOpen = true;
        RaisePropertyChanged(nameof(ShowNotification));
    }

    protected override void Watch(Lifetime lifetime) => avatars.OnAvatarsChange.Subscribe(lifetime, UpdateView);

    protected override void Build(UiRect root)
    {
        root.OnTap(OnButtonClick);
        root.AddAvatar(() => avatars.MyFace).Fill().WithBadge(() => ShowNotification);
    }
}
