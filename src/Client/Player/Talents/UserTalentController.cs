using Game.Descriptions;
using Game.Net;
using Kalvo.Engine.Descriptions.Talents;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game;

/// <summary>
/// The hero's lasting bonuses. A level is won in two steps: the server rolls a talent, and a confirmation makes it final. In between, a
/// talent that the player had is raised already, while one that is rolled for the first time is not in the list yet.
/// </summary>
public sealed class UserTalentController : Controller
{
    [Inject] readonly UserTalentModel model = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly RpcController rpc = null!;

    Signal<TalentData> onChange = null!, onTalentRoll = null!;
    Signal<bool> onLevelUpAvailableChanged = null!;

    /// <summary>Fires with the talent whose new level was confirmed.</summary>
    public ISignalSubsribe<TalentData> OnChange => onChange;

    /// <summary>Fires with the talent that was rolled, at the level that it will have.</summary>
    public ISignalSubsribe<TalentData> OnTalentRoll => onTalentRoll;

    /// <summary>Fires after every change of <see cref="Talents"/>, that of a roll included.</summary>
    public ISignalSubsribe OnTalentsChange => model.OnChange;

    /// <summary>Fires when <see cref="HasLevelUpTalent"/> changes.</summary>
    public ISignalSubsribe<bool> OnLevelUpAvailableChanged => onLevelUpAvailableChanged;

    /// <summary>The talent of a roll that is paid for and not confirmed yet, at the level that it will have.</summary>
    public TalentData? Rolled { get; private set; }

    /// <summary>The roll was repeated for an advert, which the window offers only once.</summary>
    public bool Rerolled { get; set; }

    /// <summary>The price and the account level that the next roll takes; none at the maximum.</summary>
    public TalentLevelupInfoDescriptor? TalentLevelUp
    {
        get;
        set
        {
            field = value;
            HasLevelUpTalent = value != null;
        }
    }

    public bool HasLevelUpTalent
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            onLevelUpAvailableChanged.Fire(value);
        }
    }

    public List<TalentData> Talents => [.. model.Talents];

    /// <summary>The levels of all talents together.</summary>
    public int LevelReachedCount => model.Talents.Sum(talent => talent.Level);

    public int MaxTalentLevel => settings.TalentLevelupInfo.Max(row => row.Level);
    public bool IsMaxLevelReached => LevelReachedCount == MaxTalentLevel;

    public TalentData? GetTalentData(TalentType type) => Array.Find(model.Talents, talent => talent.Type == type);

    /// <summary>What the talent gives at the player's level of it; none when the player lacks it.</summary>
    public TalentLevelDescription? GetTalentLevelDescription(TalentType type) =>
        GetTalentData(type) is { } talent ? GetTalentLevelDescription(type, talent.Level) : null;

    public TalentLevelDescription GetTalentLevelDescription(TalentType type, int level) => descriptions.GetTalent(type).GetLevel(level);
    public int GetTalentValue(TalentType type) => GetTalentLevelDescription(type)?.Value ?? 0;
    public float GetTalentPercent(TalentType type) => GetTalentLevelDescription(type)?.Percent ?? 0;
    public int GetMaxLevel(TalentType type) => descriptions.GetTalent(type).Levels.Length;
    public bool IsPercentTalent(TalentType type) => descriptions.GetTalent(type).Levels.Any(level => level.Percent != 0);

    /// <summary>Replaces the talents by the server's.</summary>
    /// <param name="sumTalentLevel">Not used: the sum is counted from the list.</param>
    /// <param name="rolledId">A roll that waits for its confirmation.</param>
    public void Init(List<TalentDto>? talents, int sumTalentLevel, int? rolledId = null)
    {
        TalentData[] own = [.. (talents ?? []).Select(Convert).OfType<TalentData>()];
        Rolled = null;
        if (rolledId is { } id && FindDescriptor(id) is { } row)
        {
            var type = (TalentType)row.ClientId;
            Rolled = new TalentData(type, (Array.Find(own, talent => talent.Type == type)?.Level ?? 0) + 1, GetMaxLevel(type));
        }

        model.Talents = own;
    }

    /// <param name="forAd">Repeats the roll that is not confirmed yet, for an advert.</param>
    /// <param name="exchangeCrystals">Crystals make up for missing gold.</param>
    public IAsyncResponse<TalentRollResponse> TalentRollRequest(bool forAd = false, bool exchangeCrystals = false) =>
        rpc.Rpc.Request(
            new TalentRollRequest { AdMode = forAd, ExchangeCrystals = exchangeCrystals },
            flags: forAd ? RequestFlags.Paid : RequestFlags.Default).OnSuccess(answer =>
        {
            if (FindDescriptor(answer.TalentId) is { } descriptor)
                TakeRoll((TalentType)descriptor.ClientId);
            if (forAd)
                rpc.Rpc.Request(new AdApplyRequest { AdAction = AdAction.ReRollTalent });
        });

    public IAsyncResponse<TalentConfirmLevelupResponse> TalentConfirm() => rpc.RequestUntilAnswered(new TalentConfirmLevelupRequest()).OnSuccess(answer =>
    {
        var rolled = Rolled;
        Init(answer.TalentsWithConfirmed.Items, answer.TalentsWithConfirmed.SumTalentLevel);
        if (rolled != null && GetTalentData(rolled.Type) is { } confirmed)
            onChange.Fire(confirmed);
    });

    protected override void OnPreinitialize()
    {
        onChange = new(Lifetime);
        onTalentRoll = new(Lifetime);
        onLevelUpAvailableChanged = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        model.OnChange.Subscribe(Lifetime, UpdateTalentLevelUpInfo);
        UpdateTalentLevelUpInfo();
    }

    void UpdateTalentLevelUpInfo()
    {
        var next = LevelReachedCount + 1;
        TalentLevelUp = settings.TalentLevelupInfo.Find(row => row.Level == next);
    }

    void TakeRoll(TalentType type)
    {
        // A roll that was never confirmed has been replaced by this one.
        if (Rolled != null)
            Rolled.Level--;
        Rolled = GetTalentData(type) ?? new TalentData(type, 0, GetMaxLevel(type));
        Rolled.Level++;
        model.Talents = [.. model.Talents];
        onTalentRoll.Fire(Rolled);
    }

    /// <summary>A new version of the game may have fewer levels than the player has reached.</summary>
    TalentData? Convert(TalentDto talent) => FindDescriptor(talent.DescriptorId) is { } row
        ? new TalentData(row.ClientId, Math.Min(talent.Level, row.MaxLevel), row.MaxLevel)
        : null;

    TalentDescriptor? FindDescriptor(int id)
    {
        var descriptor = settings.Talents.Find(row => row.Id == id);
        if (descriptor == null)
            Log.Write(LogType.Error, $"The settings have no talent {id}; it is left out.");
        return descriptor;
    }
}
