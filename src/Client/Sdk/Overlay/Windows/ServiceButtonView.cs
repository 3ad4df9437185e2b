using Game.UI;
using Platform;

namespace PellucorSDK;

/// <summary>An outside service in the settings: it offers to link, or names the linked account and asks once before that is unlinked.</summary>
public sealed class ServiceButtonView : Component
{
    public const string ANIMATOR_PARAMETER_NAME_LINKED = "Linked", ANIMATOR_PARAMETER_NAME_SUBMIT = "Submit", ANIMATOR_PARAMETER_NAME_LOADING = "Loading";

    Label nameText = null!, unlinkText = null!;
    Animator animator = null!;
    LoaderView loader = null!;

    /// <summary>The linked account; none while the button offers to link one.</summary>
    public UserServiceData? ServiceData { get; private set; }

    public UiEvent LinkButtonClickEvent { get; } = new();
    public UiEvent<UserServiceData> UnlinkButtonClickEvent { get; } = new();

    public void UpdateService(UserServiceData? serviceData)
    {
        ServiceData = serviceData;
        nameText.Text = serviceData?.userName ?? "";
        unlinkText.Text = string.Format(LocalizationManager.Instance.GetText("Settings.Unlink"), serviceData?.userName);
        animator.Set(ANIMATOR_PARAMETER_NAME_LINKED, serviceData != null);
        HideSubmitButtons();
    }

    public void LinkService()
    {
        if (ServiceData == null)
            LinkButtonClickEvent.Raise();
    }

    public void UnlinkService()
    {
        HideSubmitButtons();
        if (ServiceData != null)
            UnlinkButtonClickEvent.Raise(ServiceData);
    }

    public void ShowSubmitButtons() => animator.Set(ANIMATOR_PARAMETER_NAME_SUBMIT, true);
    public void HideSubmitButtons() => animator.Set(ANIMATOR_PARAMETER_NAME_SUBMIT, false);

    public void ShowLoader()
    {
        animator.Set(ANIMATOR_PARAMETER_NAME_LOADING, true);
        loader.ShowLoader();
    }

    public void HideLoader()
    {
        animator.Set(ANIMATOR_PARAMETER_NAME_LOADING, false);
        loader.HideLoader();
    }

    internal void Build(UiRect root, string serviceType, string glyph)
    {
        const float textLeft = 148;
        root.Named(serviceType).PreferredSize(height: 156).AddCard().Fill();
        root.AddSign(glyph).Anchor(Alignment.Left, 28, 0, 92, 92);
        loader = root.AddLoader(OverlayLook.Accent, fromRight: 48);

        var about = root.AddPart("About").Fill(textLeft, 0, 290);
        about.AddTerm($"Settings.Service.{serviceType}", OverlayLook.Strong, Alignment.Left).AlongTop(28, 54);
        nameText = about.AddName(OverlayLook.Body with { Size = 30, Top = OverlayLook.Accent, Bottom = OverlayLook.Accent }).AlongBottom(28, 44);
        var notLinked = about.AddTerm("Settings.NotLinked", OverlayLook.Small, Alignment.Left).AlongBottom(28, 44);
        var link = AddButton(root, ButtonWeight.Main, "Settings.Link", 28, 240, LinkService);
        var unlink = AddButton(root, ButtonWeight.Plain, "Settings.Remove", 28, 240, ShowSubmitButtons);

        var question = root.AddPart("Question").Fill();
        unlinkText = question.AddText("", OverlayLook.Strong with { Size = 33 }, Alignment.Left, wraps: true).Fill(textLeft, 12, 340, 12);
        unlinkText.Literal = true;
        AddButton(question, ButtonWeight.Plain, "Settings.No", 184, 140, HideSubmitButtons);
        AddButton(question, ButtonWeight.Main, "Settings.Yes", 28, 140, UnlinkService);

        animator = root.AddFlags(flags =>
        {
            var (isLinked, isAsking) = (flags.GetBool(ANIMATOR_PARAMETER_NAME_LINKED), flags.GetBool(ANIMATOR_PARAMETER_NAME_SUBMIT));
            var isIdle = !isAsking && !flags.GetBool(ANIMATOR_PARAMETER_NAME_LOADING);
            about.Object.Active = !isAsking;
            question.Object.Active = isAsking;
            notLinked.Object.Active = !isLinked;
            link.Active = isIdle && !isLinked;
            unlink.Active = isIdle && isLinked;
        });
    }

    static SceneObject AddButton(UiRect parent, ButtonWeight weight, string key, float fromRight, float width, Action onClick)
    {
        var button = parent.AddAction(weight, key).Anchor(Alignment.Right, -fromRight, 0, width, 92).IgnoreHurry();
        button.Clicked.Wire(onClick);
        return button.Object;
    }
}
