using Platform;

namespace PellucorSDK;

public enum InputFieldType { None = 0, Email = 1, Code = 2 }

/// <summary>Knows whether a keyboard covers the screen, and for which kind of field.</summary>
public sealed class InputManager : Component, IUpdate
{
    public static InputManager Instance => OrvellIdComponent.GetOrAdd<InputManager>();

    public UiEvent KeyboardVisibilityChangedEvent { get; } = new();
    public bool IsKeyboardVisible { get; private set; }

    /// <summary>The type of the field that was enabled last.</summary>
    public InputFieldType ActiveInputType { get; set; }

    public static bool HasInstance() => OrvellIdComponent.Find<InputManager>() != null;

    public void Update()
    {
        if (Screen.KeyboardShown == IsKeyboardVisible)
            return;

        IsKeyboardVisible = Screen.KeyboardShown;
        KeyboardVisibilityChangedEvent.Raise();
    }
}

/// <summary>Tells an animator which field must be kept clear of the keyboard.</summary>
public sealed class ScreenKeyboardAnimator : Component
{
    public const string ANIMATOR_PARAMETER_NAME_EMAIL_VISIBLE = "EmailKeyboard", ANIMATOR_PARAMETER_NAME_CODE_VISIBLE = "CodeKeyboard";

    public required Animator Animator { get; init; }

    protected override void OnEnabled() => InputManager.Instance.KeyboardVisibilityChangedEvent.Add(OnKeyboardChanged);

    protected override void OnDisabled()
    {
        if (InputManager.HasInstance())
            InputManager.Instance.KeyboardVisibilityChangedEvent.Remove(OnKeyboardChanged);
    }

    void OnKeyboardChanged()
    {
        var typedInto = InputManager.Instance is { IsKeyboardVisible: true } input ? input.ActiveInputType : InputFieldType.None;
        Animator.Set(ANIMATOR_PARAMETER_NAME_EMAIL_VISIBLE, typedInto == InputFieldType.Email);
        Animator.Set(ANIMATOR_PARAMETER_NAME_CODE_VISIBLE, typedInto == InputFieldType.Code);
    }
}
