using System.Runtime.CompilerServices;
using Platform;

namespace Game.UI;

/// <summary>What a body shows in place of its list. Each fills its parent, and is given a <c>ShowIf</c>.</summary>
public static class ListStates
{
    const string Value = "value";

    /// <summary>The server has not answered yet.</summary>
    public static UiRect AddWaitingState(this UiRect body)
    {
        var state = body.AddPart("Waiting").Fill();
        Spinner.Add(state, 160);
        return state;
    }

    /// <summary>A picture and one friendly sentence, in a column: add the button that changes it.</summary>
    public static UiRect AddEmptyState(this UiRect body, string picture, Func<string?> value, [CallerArgumentExpression(Value)] string code = "")
    {
        var state = body.AddPart("Empty").Fill();
        state.Object.Add(new VerticalGroup { Padding = new Margins(60, 0, 60, 0), Spacing = 28, Alignment = Alignment.Centre, Stretches = false });
        state.AddPicture("notice/ground").DefaultSize(280, 280).PreferredSize(280, 280).Rect.AddIcon(picture, 140, 140, 180).Rect.Floats(0, 6, 3);
        state.AddText(value, Theme.Note with { Size = 38 }, wraps: true, code: code);
        return state;
    }

    /// <summary>The server could not be asked; with the button that tries again.</summary>
    public static UiRect AddFailedState(this UiRect body, Action retry)
    {
        var state = body.AddEmptyState("notice/offline", () => ScriptLocalization.List_Failed).Named("Failed");
        state.AddButton(EButtonColor.Blue, () => ScriptLocalization.retry, retry);
        return state;
    }
}
