using Game.Assets.Scripts.Extensions;
using Game.UI;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Shared.Types.Enums;

namespace Game.Social;

public sealed class RegionChangeData(Country currentCountry, Action<Country>? onClose, bool useAnyCountry) : UIData
{
    public Country CurrentCountry => currentCountry;

    /// <summary>Gets the choice when it is confirmed, and only then.</summary>
    public Action<Country>? OnClose => onClose;

    public bool UseAnyCountry => useAnyCountry;
}

/// <summary>Picks a country from a list that typing narrows.</summary>
public sealed class RegionChangePopUp : UIView<RegionChangeData>
{
    const int RowsAboveChoice = 3;
    const float ListHeight = 820;

    static readonly Country[] countries = [.. Enum.GetValues<Country>().Where(country => country > Country.International)];

    InfiniteScroll list = null!;
    TextField inputField = null!;
    Country currentCountry;
    bool isWritingChoice;

    public List<Country>? Rows { get; private set => Change(ref field, value); }

    public void OnValueChanged(string text)
    {
        if (isWritingChoice)
            return;

        Rows = text == "" ? AllRows() : [.. countries.Where(country => country.ToLocalizedString().StartsWith(text, StringComparison.OrdinalIgnoreCase))];
        list.RefreshContent(0);
    }

    /// <summary>The name goes into the field, but the rows stay as they are.</summary>
    public void UpdateItemsView(Country country)
    {
        if (country == currentCountry)
            return;

        currentCountry = country;
        isWritingChoice = true;
        inputField.Text = country.ToLocalizedString();
        isWritingChoice = false;
        list.MarkForRefresh = true;
    }

    public void OnSelect()
    {
        Data!.OnClose?.Invoke(currentCountry);
        CloseSelf();
    }

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => ScriptLocalization.Country_Title).Body;
        inputField = body.AddTextField(() => ScriptLocalization.Country_Search).PreferredSize(height: 100).AgreesOnEnter(OnEnter);
        inputField.Changed.Wire(OnValueChanged);

        var well = body.AddPanel("panel/well").PreferredSize(height: ListHeight).Rect.AddPart("Body").Fill(16, 4, 12, 8);
        list = well.AddRecyclingList(
            () => Rows, (RegionChangeItem row, Country country) => row.Init(country, UpdateItemsView, country == currentCountry), spacing: 10);
        well.AddEmptyState("country/globe", () => ScriptLocalization.Country_NotFound).ShowIf(() => Rows is []);
        body.AddButtonRow().AddButton(EButtonColor.Green, () => ScriptLocalization.Button_Apply, OnSelect);
    }

    protected override void OnOpen()
    {
        currentCountry = Data!.CurrentCountry;
        Rows = AllRows();
        list.SetScrollIndexOnDelayedRefreshContent(Math.Max(0, Rows.IndexOf(currentCountry) - RowsAboveChoice));
    }

    /// <summary>If typing has left only one country in the list, Enter chooses it.</summary>
    void OnEnter()
    {
        if (Rows is [var only])
            currentCountry = only;
        OnSelect();
    }

    List<Country> AllRows() =>
    [
        .. Data!.UseAnyCountry ? [Country.Any] : (Country[])[],
        Country.International,
        .. countries.OrderBy(country => country.ToLocalizedString(), StringComparer.InvariantCulture),
    ];
}

public sealed class RegionChangeItem : APropertyBindableBehaviour
{
    Country country;
    Action<Country> onClick = null!;

    public string RegionName => country.ToLocalizedString();
    public bool Selected { get; private set; }

    public void Init(Country shown, Action<Country> click, bool selected)
    {
        country = shown;
        onClick = click;
        Selected = selected;
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        var row = root.AsListRow(() => Selected ? RowState.Own : RowState.Plain, height: 100);
        row.OnTap(() => onClick(country));
        row.AddCountryBadge(() => country).ShowIf(() => country != Country.Any);
        row.AddText(() => RegionName, Theme.Number, Alignment.Left).PreferredSize(0, 60, share: 1);
        row.AddPicture("mark/done").PreferredSize(60, 60).ShowIf(() => Selected);
    }
}
