using System.Text.RegularExpressions;
using Game.UI;
using Platform;

namespace PellucorSDK;

/// <summary>The field for an address. Whether that is valid shows only once the player has left the field or wants to go on.</summary>
public sealed partial class EmailInputField : Component, IUpdate
{
    public const string ANIMATOR_PARAMETER_NAME_FOCUS = "Focus", ANIMATOR_PARAMETER_NAME_VALID = "Valid", ANIMATOR_PARAMETER_NAME_INVALID = "Invalid";

    const int MaxLength = 254;

    Animator placeholderAnimator = null!, validationAnimator = null!;
    Label correction = null!;
    bool isInputFocused, isRefused;

    public UiEvent ValueChangedEvent { get; } = new();
    public TextField InputField { get; private init; } = null!;

    public static bool IsValid(string text) => ValidEmail().IsMatch(text);

    public static EmailInputField Add(UiRect column)
    {
        var body = column.AddShape(Colour.White).Named("Email").PreferredSize(height: 124);
        body.IsHitTarget = true;
        var rim = body.Rect.AddShape(OverlayLook.Line, "orvell/rim").Fill();
        var hint = body.Rect.AddTerm("LoginWithEmail.Hint", OverlayLook.Strong with { Top = OverlayLook.Muted, Bottom = OverlayLook.Muted }, Alignment.Left)
            .Fill(36, 0, 100);
        var inside = body.Rect.AddPart("Inside").Fill(32, 8, 100, 8);
        inside.Object.Add<Mask>();
        var valid = body.Rect.AddGlyph("checkCircle", OverlayLook.Accent).Anchor(Alignment.Right, -30, 0, 52, 52);
        var invalid = body.Rect.AddGlyph("alertCircle", OverlayLook.Warning).Anchor(Alignment.Right, -30, 0, 52, 52);

        var input = body.Object.Add(
            new TextField { Label = inside.AddText("", OverlayLook.Strong, Alignment.Left).Fill(), Placeholder = hint, Limit = MaxLength });
        var field = body.Object.Add(new EmailInputField { InputField = input });
        field.placeholderAnimator = inside.AddFlags(flags => hint.Colour = Colour.White.Fade(flags.GetBool(ANIMATOR_PARAMETER_NAME_FOCUS) ? 0.45f : 0.8f));
        field.validationAnimator = body.Rect.AddFlags(flags =>
        {
            valid.Object.Active = flags.GetBool(ANIMATOR_PARAMETER_NAME_VALID);
            invalid.Object.Active = flags.GetBool(ANIMATOR_PARAMETER_NAME_INVALID);
            rim.Colour = invalid.Object.Active ? OverlayLook.Warning : input.Focused ? OverlayLook.Accent : OverlayLook.Line;
        });
        field.correction = column.AddTerm("LoginWithEmail.Invalid", OverlayLook.Small with { Top = OverlayLook.Warning, Bottom = OverlayLook.Warning });
        input.Changed.Wire(_ => field.OnValueChanged());
        return field;
    }

    public string GetText() => InputField.Text;
    public bool IsTextValid() => IsValid(GetText());

    public void SetText(string text)
    {
        InputField.Text = text;
        OnValueChanged();
    }

    /// <summary>A field that can be used has the focus.</summary>
    public void SetInteractable(bool value)
    {
        InputField.Interactable = value;
        InputField.Focused = value;
    }

    /// <summary>Says what is wrong with the address, and lets the player go on writing.</summary>
    public void Refuse()
    {
        isRefused = true;
        InputField.Focused = true;
        UpdateLook();
    }

    public void Update()
    {
        if (InputField.Focused == isInputFocused)
            return;

        isInputFocused = InputField.Focused;
        UpdateLook();
    }

    protected override void OnEnabled() => InputManager.Instance.ActiveInputType = InputFieldType.Email;

    [GeneratedRegex(@"^[a-zA-Z0-9._%+-]+@[a-zA-Z0-9.-]+\.[a-zA-Z]{2,}\z")]
    private static partial Regex ValidEmail();

    void OnValueChanged()
    {
        isRefused = false;
        UpdateLook();
        ValueChangedEvent.Raise();
    }

    void UpdateLook()
    {
        var hasText = GetText() != "";
        var isJudged = isRefused || hasText && !InputField.Focused;
        placeholderAnimator.Set(ANIMATOR_PARAMETER_NAME_FOCUS, hasText || InputField.Focused);
        validationAnimator.Set(ANIMATOR_PARAMETER_NAME_VALID, isJudged && IsTextValid());
        validationAnimator.Set(ANIMATOR_PARAMETER_NAME_INVALID, isJudged && !IsTextValid());
        correction.Object.Active = isJudged && !IsTextValid();
    }
}
