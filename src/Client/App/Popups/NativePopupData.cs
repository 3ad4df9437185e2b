namespace Game;

public enum PopupKind { Simple = 0, NoConnection = 1 }

/// <summary>What a dialog of the system asks.</summary>
public sealed class NativePopupData(string title, string content, PopupKind kind = PopupKind.Simple)
{
    public string PopupTitle => title;
    public string PopupContent => content;
    public PopupKind PopupKind => kind;
    public List<NativeButtonAction> Actions { get; } = [];
    public Action? OnDismissAction { get; set; }

    public void AddAction(string buttonTitle, Action? action) => Actions.Add(new(buttonTitle, action));
}

public sealed record NativeButtonAction(string ButtonTitle, Action? ButtonAction);
