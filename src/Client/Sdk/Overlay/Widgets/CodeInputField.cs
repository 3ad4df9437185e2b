using System.Globalization;
using Game.UI;
using Platform;

namespace PellucorSDK;

/// <summary>A box for each digit of a code. The typing goes into a field that lies unseen over them.</summary>
public sealed class CodeInputField : Component
{
    const int Digits = 6;

    readonly List<(Label Number, SceneObject Placeholder)> boxes = [];

    public UiEvent ValueChangedEvent { get; } = new();
    public TextField InputField { get; private init; } = null!;

    public static bool IsValid(string text) => text.Length == Digits && text.All(char.IsAsciiDigit);

    public static CodeInputField Add(UiRect column)
    {
        var body = column.AddPart("Code").PreferredSize(height: 150);
        body.Object.Add<Blank>();
        var row = body.AddRow(16, Alignment.Centre).Fill();
        var unseen = body.AddPart("Inside").Fill();
        unseen.Object.Add(new CanvasGroup { Alpha = 0 });

        var input = body.Object.Add(new TextField { Label = unseen.AddText("", OverlayLook.Small, Alignment.Left).Fill(), Limit = Digits });
        var field = body.Object.Add(new CodeInputField { InputField = input });
        for (var i = 0; i < Digits; i++)
        {
            var box = row.AddCard().PreferredSize(124);
            field.boxes.Add((box.AddText("", OverlayLook.Title with { Size = 68 }).Fill(), box.AddShape(OverlayLook.Accent, "orvell/rim").Fill().Object));
        }

        input.Changed.Wire(field.OnValueChanged);
        return field;
    }

    public bool IsCodeValid() => IsValid(InputField.Text);

    /// <summary>To be called only while the code is valid.</summary>
    public uint GetCode() => uint.Parse(InputField.Text, CultureInfo.InvariantCulture);

    public void ClearCode()
    {
        InputField.Text = "";
        OnValueChanged("");
    }

    /// <summary>A field that can be used has the focus.</summary>
    public void SetInteractable(bool value)
    {
        InputField.Interactable = value;
        InputField.Focused = value;
    }

    protected override void OnEnabled() => InputManager.Instance.ActiveInputType = InputFieldType.Code;

    void OnValueChanged(string code)
    {
        foreach (var (i, (number, placeholder)) in boxes.Index())
        {
            number.Text = i < code.Length ? $"{code[i]}" : "";
            placeholder.Active = i == code.Length;
        }

        ValueChangedEvent.Raise();
    }
}
