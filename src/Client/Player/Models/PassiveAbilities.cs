using Kalvo.Engine.Descriptions;

namespace Game;

public sealed class PassiveAbilityData
{
    /// <summary>The text form of a <see cref="PlayerPassiveAbility"/>.</summary>
    public string? NameAbility;

    public int Count;
}

public sealed class UserPassiveAbilityModel : ArrayPersistantModel<PassiveAbilityData>
{
    public override string PersistanceName => nameof(UserPassiveAbilityModel);

    public PassiveAbilityData[] Abilities
    {
        get => Values;
        set => Values = value;
    }

    public void ClearData() => Clear();
}

/// <summary>Counts how often the hero has taken each ability.</summary>
public sealed class UserPassiveAbilityController : Controller
{
    [Inject] readonly UserPassiveAbilityModel model = null!;

    Signal onChanged = null!;

    public PassiveAbilityData[] Abilities => model.Abilities;

    /// <summary>Fires after every add and remove, also one that changed nothing.</summary>
    public ISignalSubsribe OnChanged => onChanged;

    public List<PassiveAbilityData> GetListAbilities() => [.. Abilities];

    /// <param name="silent">Not used.</param>
    public void AddPassiveAbility(PlayerPassiveAbility ability, bool silent = false)
    {
        var known = Find(ability);
        known?.Count += 1;
        Store(known != null ? [.. Abilities] : [.. Abilities, new() { NameAbility = ability.ToString(), Count = 1 }]);
    }

    /// <summary>The entry stays when its count reaches 0.</summary>
    /// <param name="silent">Not used.</param>
    public void RemovePassiveAbility(PlayerPassiveAbility ability, bool silent = false)
    {
        if (Find(ability) is { Count: > 0 } known)
            known.Count--;
        Store([.. Abilities]);
    }

    protected override void OnPreinitialize() => onChanged = new(Lifetime);

    PassiveAbilityData? Find(PlayerPassiveAbility ability) => Array.Find(Abilities, entry => entry.NameAbility == ability.ToString());

    void Store(PassiveAbilityData[] abilities)
    {
        model.Abilities = abilities;
        onChanged.Fire();
    }
}
