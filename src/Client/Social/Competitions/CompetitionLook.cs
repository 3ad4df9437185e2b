namespace Game.UI.Views;

/// <summary>The name, colour and emblem by which a competition is known on every screen.</summary>
public sealed record CompetitionLook(Func<string> Name, EButtonColor Accent, string Emblem)
{
    public static readonly CompetitionLook Clans = new(() => ScriptLocalization.competition_general_name, EButtonColor.Red, "competition/clans");
    public static readonly CompetitionLook Pvp = new(() => ScriptLocalization.competition_pvp_name, EButtonColor.Violet, "competition/duel");
    public static readonly CompetitionLook Ladder = new(() => ScriptLocalization.Ladder_Name, EButtonColor.Blue, "competition/ladder");
}
