using System.Runtime.CompilerServices;
using Platform;

namespace Game.UI;

public static class Tabs
{
    /// <summary>A row for tabs that stands on the upper edge of a panel. Bind the chosen one with <c>BindTwoWay</c>.</summary>
    public static SmartToggleGroup AddTabs(this UiRect parent)
    {
        var row = parent.AddRow(10).Named("Tabs").DefaultSize(900, WindowFrame.TabsHeight);
        return row.Object.Add(new SmartToggleGroup { ToggleGroup = row.Object.Add<ToggleGroup>() });
    }

    /// <summary>Tabs with texts share the width.</summary>
    public static Toggle AddTab(this SmartToggleGroup tabs, Func<string?> text, [CallerArgumentExpression(nameof(text))] string code = "")
    {
        var tab = tabs.AddEmptyTab().PreferredSize(120, share: 1);
        ((UiRect)tab.Transform).AddText(text, Theme.Number, code: code).Fill(18, 4, 18);
        return tab;
    }

    /// <summary>A narrow tab with a picture, named after it.</summary>
    public static Toggle AddTab(this SmartToggleGroup tabs, string icon)
    {
        var tab = tabs.AddEmptyTab().Named(icon).PreferredSize(120);
        ((UiRect)tab.Transform).AddIcon(icon, 60, 50, 78);
        return tab;
    }

    static Toggle AddEmptyTab(this SmartToggleGroup tabs)
    {
        var tab = ((UiRect)tabs.Transform).AddTab(tabs.ToggleGroup).Named("Tab");
        tab.Tapped.Wire(_ => UiSound.Play(AudioId.Click_switch));
        return tab;
    }
}
