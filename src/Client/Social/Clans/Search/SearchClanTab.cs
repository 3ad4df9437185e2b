using System.Runtime.CompilerServices;
using Game.Analytics;
using Game.Net;
using Game.UI;
using Game.Utils.ExtensionMethods;
using Platform;
using Settings.Game;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>Finds clans by name or tag and, once a filter has been touched, by country, size, power and openness.</summary>
public sealed class SearchClanTab : ATab
{
    const int PowerStep = 500, PowerRounding = 10_000, AssumedMaxPower = 200_000, MaxTextLength = 32;
    const float BarHeight = 104, FilterHeight = 760;

    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly ClanActions actions = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;

    InfiniteScroll list = null!;
    Slider powerSlider = null!;
    RangeSlider sizeSlider = null!;

    /// <summary>The way out of an empty result.</summary>
    public required Action OnCreateClick { get; init; }

    public string? SearchText { get; set; } = "";
    public Country Country { get; private set => ChangeFilter(ref field, value); } = Country.Any;
    public RangeSliderValue PlayerCountRange { get; set => ChangeFilter(ref field, value); } = new(1, 1);
    public int PowerIndex { get; set => ChangeFilter(ref field, value); }
    public bool CanEnter { get; set => ChangeFilter(ref field, value); } = true;
    public int Power => PowerIndex * PowerStep;

    public bool UseAdvanced { get; set => Change(ref field, value); }
    public bool IsAdvancedOpen { get; set => Change(ref field, value); }
    public bool SpinnerActive { get; private set => Change(ref field, value); }

    /// <summary>None before the first result, and after a search that failed.</summary>
    public List<ClanInfoDto>? Clans { get; private set => Change(ref field, value); }

    /// <summary>The power slider's last step for the strongest clan's power, which is rounded up to full ten thousands.</summary>
    public static int GetMaxPower(int power) => (int)Math.Ceiling(power / (double)PowerRounding) * (PowerRounding / PowerStep);

    public override void UpdateView() => MakeBindReadyAndRebindAll();

    public void OnSearchClick()
    {
        analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.SearchBtn, UseAdvanced ? "advanced_on" : "advanced_off");
        if (!actions.CheckConnection())
            return;

        IsAdvancedOpen = false;
        Search();
    }

    public void OnOpenClanRegionsClick() => uiConfig.RegionChangePopUp.Open(new RegionChangeData(Country, chosen => Country = chosen, useAnyCountry: true));

    protected override void Build(UiRect root)
    {
        var bar = root.AddRow(16).AlongTop(30, BarHeight, margin: 32);
        var field = bar.AddTextField(() => ScriptLocalization.ClanSearch_Hint).Named("Search text").PreferredSize(0, share: 1);
        field.BindTwoWay(() => SearchText, text => SearchText = text).OnEnter(OnSearchClick).Limit = MaxTextLength;
        bar.AddIconButton(EButtonColor.Gray, "glyph/tune", () => IsAdvancedOpen = !IsAdvancedOpen).IgnoreDoubleClicks()
            .Named("Filter").PreferredSize(112, BarHeight).WithBadge(() => UseAdvanced);
        bar.AddIconButton(EButtonColor.Blue, "glyph/magnify", OnSearchClick).Named("Search").PreferredSize(132, BarHeight);

        var well = root.AddWell(top: BarHeight + 50);
        var results = well.AddPart("Results").Fill().ShowIf(() => !IsAdvancedOpen);
        list = results.AddRecyclingList(
            () => SpinnerActive ? null : Clans, (ClanItem row, ClanInfoDto clan) => row.Init(clan, highlighting: true), spacing: 12);
        results.AddWaitingState().ShowIf(() => SpinnerActive);
        results.AddFailedState(OnSearchClick).ShowIf(() => !SpinnerActive && Clans == null);
        results.AddEmptyState("menu/clan", () => ScriptLocalization.ClanSearch_Empty).ShowIf(() => !SpinnerActive && Clans is [])
            .AddButton(EButtonColor.Green, () => ScriptLocalization.Clan_Create, OnCreateClick);
        AddFilter(well.AddColumn(18).AlongTop(24, FilterHeight, margin: 24).ShowIf(() => IsAdvancedOpen));
    }

    protected override void OnLifetimeInitialized()
    {
        sizeSlider.Maximum = settings.Constants.ClanMaxMembers;
        PlayerCountRange = new(1, settings.Constants.ClanMaxMembers);
        UseAdvanced = false;
        clans.OnSearchResultInfoChange.Subscribe(Lifetime!, SearchResultChanged);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();

        // The tab is also switched on for a moment when its page isn't bound yet, or is about to hide it.
        if (Lifetime == null || clans.InClan)
            return;

        Search();
        clans.ExecuteOnMaxPowerReceive(power => powerSlider.Live()?.Maximum = GetMaxPower(power));
    }

    void AddFilter(UiRect column)
    {
        column.AddFormRow(() => ScriptLocalization.ClanSearch_Filter).AddSwitch().PreferredSize(150, 84).BindTwoWay(() => UseAdvanced, on => UseAdvanced = on);
        column.AddFormRow(() => ScriptLocalization.Clan_Country).AddCountryButton(() => Country, OnOpenClanRegionsClick);

        var size = column.AddFormRow(() => ScriptLocalization.Clan_Members);
        size.AddStat("menu/friends", () => $"{PlayerCountRange.LowValue}–{PlayerCountRange.HighValue}", 190);
        sizeSlider = AddTrackRoom(size).AddRangeSlider().Named("Size").Fill(36, 20, 36, 20);
        sizeSlider.WholeNumbers = true;
        sizeSlider.Minimum = 1;
        sizeSlider.BindTwoWay(new RangeSliderBinder(), () => PlayerCountRange, range => PlayerCountRange = range);

        var power = column.AddFormRow(() => ScriptLocalization.Clan_Power);
        power.AddStat(ClanPieces.PowerIcon, () => $"{Power.ToCommaString()}+", 190, nameof(PowerIndex));
        powerSlider = AddTrackRoom(power).AddSlider().Named("Power").Fill(36, 20, 36, 20);
        powerSlider.WholeNumbers = true;
        powerSlider.Maximum = GetMaxPower(AssumedMaxPower);
        powerSlider.BindTwoWay(() => PowerIndex, index => PowerIndex = Convert.ToInt32(index));

        column.AddFormRow(() => ScriptLocalization.ClanSearch_OpenOnly).AddSwitch().PreferredSize(150, 84).BindTwoWay(() => CanEnter, on => CanEnter = on);
        column.AddPart("Gap").PreferredSize(height: 24);
        column.AddButtonRow().AddButton(EButtonColor.Gold, () => ScriptLocalization.Button_Search, OnSearchClick);

        static UiRect AddTrackRoom(UiRect row) => row.AddPart("Track").PreferredSize(0, 84, share: 1);
    }

    void ChangeFilter<T>(ref T field, T value, [CallerMemberName] string property = "")
    {
        if (!EqualityComparer<T>.Default.Equals(field, value))
            UseAdvanced = true;
        Change(ref field, value, property);
    }

    void Search()
    {
        SpinnerActive = true;
        if (UseAdvanced)
            clans.SearchClanAdvancedV2(SearchText ?? "", Country, PlayerCountRange, CanEnter, Power).Subscribe(OnAnswer);
        else
            clans.SearchClanByTextV2(SearchText ?? "").Subscribe(OnAnswer);
    }

    void OnAnswer(RequestResult answer)
    {
        if (answer.IsSuccess || Lifetime!.IsTerminated)
            return;

        Clans = null;
        SpinnerActive = false;
    }

    void SearchResultChanged(List<ClanInfoDto> found)
    {
        Clans = found;
        SpinnerActive = false;
        if (list.ActiveAndEnabled)
            list.RefreshContent(0);
    }
}
