using Game.Social;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Shared.Types.Enums;

namespace Game.UI.Views;

public sealed class LanguagePopupData : UIData
{
    /// <summary>Runs after the language has changed.</summary>
    public Action? Action;
}

/// <summary>The languages, each under its own name and flag. A choice takes effect at once.</summary>
public sealed class LanguagePopup : UIView<LanguagePopupData>
{
    const float RowHeight = 150, Gap = 16, Margin = 20;
    const int RowsInView = 6;

    UiRect column = null!;

    public List<string> Languages => Terms.Languages;

    /// <summary>The form in which a language's name is part of a term's key.</summary>
    public static string GetAdaptenLanguageName(string name) => string.Concat(name.Where(letter => letter is not (' ' or '(' or ')')));

    public static string NameOf(string language) => ScriptLocalization.Get($"Language{GetAdaptenLanguageName(language)}");

    public static Country GetLanguageFlag(string language) =>
        Enum.TryParse<Country>(Terms.CountryOf(language), out var country) ? country : Country.International;

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => ScriptLocalization.SettingsWindow_Language, emblem: "settings/language").Body;
        var height = Math.Min(Languages.Count, RowsInView) * (RowHeight + Gap) - Gap + 2 * Margin;
        column = body.AddPart("Languages").PreferredSize(height: height).AddList(Gap, new Margins(6, Margin, 6, Margin)).Fill().Content;
        column.BindList(() => Languages, (LanguageRow row, string language) => row.Init(language, GetLanguageFlag(language), Choose));
    }

    protected override void OnOpen() => SnapTo();

    /// <summary>Brings the current language to the middle of a list that scrolls.</summary>
    void SnapTo()
    {
        var rowsAbove = Math.Clamp(Languages.IndexOf(Terms.Language) - (RowsInView - 1) / 2f, 0, Math.Max(0, Languages.Count - RowsInView));
        column.Anchored = column.Anchored with { Y = rowsAbove * (RowHeight + Gap) };
    }

    void Choose(string language)
    {
        if (language == Terms.Language)
            return;

        LanguageChoice.Choose(language);
        RebindAll();
        Data?.Action?.Invoke();
    }

    sealed class LanguageRow : APropertyBindableBehaviour
    {
        string language = "";
        Country flag;
        Action<string> choose = null!;

        bool IsCurrent => language == Terms.Language;

        public void Init(string shown, Country itsFlag, Action<string> onChosen)
        {
            language = shown;
            flag = itsFlag;
            choose = onChosen;
            MakeBindReadyAndRebindAll();
        }

        protected override void Build(UiRect root)
        {
            var row = root.AsListRow(() => IsCurrent ? RowState.Own : RowState.Plain, RowHeight);
            row.OnTap(() => choose(language), AudioId.Click_switch);
            row.AddCountryBadge(() => flag).PreferredSize(100, 76);
            row.AddRowTitle(() => NameOf(language));
            row.AddPicture("mark/done").PreferredSize(84, 84).ShowIf(() => IsCurrent);
        }
    }
}
