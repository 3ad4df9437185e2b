using Game.Descriptions;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Abilities;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.Worlds;

/// <summary>
/// Draws the abilities that a choice offers and records those that are taken. The last offer is stored, so that ending the game in
/// front of a choice doesn't bring a better one.
/// </summary>
public sealed class WorldPassiveAbilityController : Controller
{
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly UserPassiveAbilityController userAbilities = null!;
    [Inject] readonly RandomAbilityModel lastOffer = null!;
    [Inject] readonly SessionHealthController health = null!;
    [Inject] readonly SessionLevelController levels = null!;
    [Inject] readonly WorldController worldController = null!;
    [Inject] readonly AudioController audio = null!;

    readonly List<PlayerPassiveAbility> taken = [];
    Signal<PlayerPassiveAbility, TypePassiveAbility> abilityAdded = null!;
    Signal<TypePassiveAbility> onNpcAbilityAdded = null!;
    Signal<int> abilityRecoveryHealth = null!, realAbilityRecoveryHealth = null!;

    public ISignalSubsribe<PlayerPassiveAbility, TypePassiveAbility> AbilityAdded => abilityAdded;

    /// <summary>The hero has taken what someone in the room offered.</summary>
    public ISignalSubsribe<TypePassiveAbility> OnNpcAbilityAdded => onNpcAbilityAdded;

    /// <summary>Fires with the health that the angel's heal gives.</summary>
    public ISignalSubsribe<int> AbilityRecoveryHealth => abilityRecoveryHealth;

    /// <summary>Fires with the part of that heal that fits below the maximum.</summary>
    public ISignalSubsribe<int> RealAbilityRecoveryHealth => realAbilityRecoveryHealth;

    /// <summary>An offer; shorter than asked when the source has no more.</summary>
    /// <param name="cached">The stored offer comes again if it was drawn for the same request.</param>
    public List<PlayerPassiveAbility> GetPassiveAbilities(ChapterId chapterId, TypePassiveAbility source, int count, bool cached = true) =>
        GetPassiveAbilities(chapterId, source, out _, count, cached);

    /// <summary>An offer, with all abilities from which it was drawn.</summary>
    public List<PlayerPassiveAbility> GetPassiveAbilities(
        ChapterId chapterId, TypePassiveAbility source, out List<PlayerPassiveAbility> available, int count, bool cached = true)
    {
        available = Available(chapterId, source);
        if (cached && lastOffer.IsSameRequest(chapterId, source, count))
        {
            Log.Write(LogType.Log, $"return cached ability list for chapterId: {chapterId} typePassiveAbility: {source} count:{count}");
            return [.. lastOffer.Values];
        }

        available.Shuffle();
        var offer = available.Take(count).ToList();
        lastOffer.SetLast(chapterId, source, offer);
        return offer;
    }

    /// <summary>The abilities that come into the game with this chapter.</summary>
    public List<PlayerPassiveAbility> GetFullListPassiveAbilityForChapter(ChapterId chapterId) =>
        [.. descriptions.Abilities.Where(row => row.ChapterId == chapterId).Select(row => row.Ability)];

    /// <summary>The abilities taken in this session, one entry for each copy.</summary>
    public IReadOnlyList<PlayerPassiveAbility> GetPlayerSessionPassiveAbility() => taken;

    /// <summary>Takes an ability into the session. A wheel calls this while it still turns, so it plays the sound itself when it closes.</summary>
    public void AddSessionPassiveAbility(PlayerPassiveAbility ability, TypePassiveAbility source)
    {
        abilityAdded.Fire(ability, source);
        if (source != TypePassiveAbility.LevelUp)
            onNpcAbilityAdded.Fire(source);
        if (source != TypePassiveAbility.Roulette)
            audio.PlayOneShot(AudioId.AbilityAssigned);
        userAbilities.AddPassiveAbility(ability);
        worldController.GetPlayer()?.GetInput()?.AddAbility(ability);
    }

    /// <summary>Records the ability and spends a level-up point, which there must be.</summary>
    public void AddSessionLevelUpAbility(PlayerPassiveAbility ability)
    {
        if (!levels.CanApplyLevelUp)
            throw new InvalidOperationException($"add ability, no free lvl points lvl = {levels.AppliedLevel}, CanApplyLevelUp = {levels.CanApplyLevelUp}");
        AddSessionPassiveAbility(ability, TypePassiveAbility.LevelUp);
        levels.ApplyLevelUp();
    }

    /// <summary>The battle hears of it as well, and heals the hero.</summary>
    public void RecoveryHealthFromAngel()
    {
        var heal = (int)(health.BaseHealth * descriptions.Constants.PercentRecoveryHealthAngel);
        realAbilityRecoveryHealth.Fire(Math.Min(heal, health.TotalHealth - health.Health));
        abilityRecoveryHealth.Fire(heal);
        onNpcAbilityAdded.Fire(TypePassiveAbility.Angel);
    }

    public void ClearAbilityCache() => lastOffer.Clear();

    public void ClearSessionPlayerAbilities() => taken.Clear();

    protected override void OnPreinitialize()
    {
        abilityAdded = new(Lifetime);
        onNpcAbilityAdded = new(Lifetime);
        abilityRecoveryHealth = new(Lifetime);
        realAbilityRecoveryHealth = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        userAbilities.OnChanged.Subscribe(Lifetime, ReadTaken);
        ReadTaken();
    }

    void ReadTaken()
    {
        taken.Clear();
        foreach (var stored in userAbilities.GetListAbilities())
            foreach (var ability in PlayerPassiveAbilityHelper.Values.Where(value => value.ToString() == stored.NameAbility))
                taken.AddRange(Enumerable.Repeat(ability, Math.Max(stored.Count, 0)));
    }

    /// <summary>The abilities that a source offers up to this chapter, less those used up. Of an ability that is listed twice, the first row counts.</summary>
    List<PlayerPassiveAbility> Available(ChapterId chapterId, TypePassiveAbility typePassiveAbility)
    {
        Func<ChapterAbilityDescription, bool> isOffered = typePassiveAbility switch
        {
            TypePassiveAbility.Angel => row => row.Angel,
            TypePassiveAbility.Devil => row => row.Demon,
            TypePassiveAbility.Roulette => row => row.Roulette,
            TypePassiveAbility.LevelUp => row => row.LevelUp,
            _ => throw new ArgumentOutOfRangeException(nameof(typePassiveAbility), $"{nameof(typePassiveAbility)} {typePassiveAbility} is not implemented"),
        };
        var pool = descriptions.Abilities.Where(row => row.ChapterId <= chapterId).DistinctBy(row => row.Ability);
        return [.. pool.Where(row => isOffered(row) && row.Count > taken.Count(row.Ability.Equals)).Select(row => row.Ability)];
    }
}
