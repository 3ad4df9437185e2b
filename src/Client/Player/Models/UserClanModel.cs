using Shared.Types.Dtos;

namespace Game;

/// <summary>The player's clan as the server last described it.</summary>
public sealed class UserClanModel : JsonPersistence<ClanDto>
{
    public override string PersistenceName => nameof(UserClanModel);

    /// <summary>None outside a clan.</summary>
    public ClanDto? Clan
    {
        get => Value;
        set => Value = value;
    }
}
