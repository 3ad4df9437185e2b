using Shared.Types.Enums;

namespace Game.Assets.Scripts.Extensions;

/// <summary>What members of the server's enumerations are called in the player's language.</summary>
public static class LocalizeEx
{
    public static string ToLocalizedString(this Country country) => ScriptLocalization.Get($"Country_{country}");
    public static string ToLocalizedString(this ClanAccessType access) => ScriptLocalization.Get("clan_type_" + access.ToString().ToLowerInvariant());
    public static string ToLocalizedString(this ErrorCode error) => ScriptLocalization.Get($"Errors/{error}");
}

public static class LocalizationEx
{
    public static string ToLocalizedString(this ClanMemberType member) => ScriptLocalization.Get("clans_" + member.ToString().ToLowerInvariant());
}
