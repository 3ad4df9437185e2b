using Platform;

namespace Game;

/// <summary>Asks once for each installation whether the player agrees to the privacy policy. The start waits for the answer.</summary>
public sealed class PrivacyPolicyController : Controller
{
    /// <summary>A plain preference, outside the tree of stored values.</summary>
    public const string AgreedKey = "PrivacyPolicyController";

    Signal onAgree = null!;
    PrivacyPolicyPopupComponent? popup;

    public bool PrivaceAgreed
    {
        get => Preferences.Plain.GetInt(AgreedKey) == 1;
        set
        {
            Preferences.Plain.Set(AgreedKey, value ? 1 : 0);
            Preferences.Plain.Save();
        }
    }

    public ISignalSubsribe OnAgree => onAgree;

    /// <summary>Runs the action when the player has agreed; at once when that was before.</summary>
    public void ExecuteOnReady(Lifetime lifetime, Action action)
    {
        if (PrivaceAgreed)
            action();
        else
            onAgree.Subscribe(lifetime, action);
    }

    /// <summary>Asks until the player agrees or the lifetime ends. A player who has agreed before is not asked again.</summary>
    public void ShowPrivatePolicy(Lifetime popupLifetime)
    {
        if (PrivaceAgreed)
        {
            onAgree.Fire();
            return;
        }

        popupLifetime.AddAction(() => Scene.Destroy(popup.Live()?.Object));
        if (popup.Live() != null)
            return;

        TimeTracker.Start(TimeTracker.TrackId.ShowPrivacyPolicy);
        popup = Scene.Create(Resources.BuiltIn.Need<PrivacyPolicyPopupComponent>(PrivacyPolicyPopupComponent.Path));
        popup.Show(new(OnShowClick: () => Device.Open(SettingsHelper.PrivacyPolicyLink), OnAgreeClick: PrivacyPolicyAgreed));
    }

    protected override void OnPreinitialize() => onAgree = new(Lifetime);

    void PrivacyPolicyAgreed()
    {
        PrivaceAgreed = true;
        TimeTracker.Stop(TimeTracker.TrackId.ShowPrivacyPolicy);
        onAgree.Fire();
    }
}
