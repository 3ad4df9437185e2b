using Game.Descriptions;
using Game.Sessions;
using Game.UI;
using Game.UI.Views;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Talents;

namespace Game.Worlds;

// Level-ups and new abilities: what is shown of them, and what they do to the hero's health, which the engine leaves to the client.
public sealed partial class WorldViewController
{
    /// <summary>The choices before this one are the gift of a session's start, with no fanfare and no heal.</summary>
    const int FirstEarnedLevel = 2;

    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly IUiControl uiControl = null!;
    [Inject] readonly WorldEngineController engine = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly WorldPassiveAbilityController abilities = null!;
    [Inject] readonly UserTalentController talents = null!;
    [Inject] readonly SessionLevelController levels = null!;

    void FollowAbilities()
    {
        uiControl.OnPlayerLevelUpAnimation.Subscribe(Lifetime, ShowPlayerLevelUpAnimation);
        abilities.AbilityAdded.Subscribe(Lifetime, PlayerAddedAbility);
        abilities.RealAbilityRecoveryHealth.Subscribe(Lifetime, Heal);
        if (world.IsSnapshot)
            return;

        uiControl.OnLevelUp.Subscribe(Lifetime, ShowLevelUp);
        levels.OnLevelChanged.Subscribe(Lifetime, level =>
        {
            if (level >= FirstEarnedLevel)
                Heal(talents.GetTalentValue(TalentType.UpRecovery));
        });
    }

    void ShowPlayerLevelUpAnimation(int level)
    {
        if (level >= FirstEarnedLevel && Actors.Player is { IsAlive: true } player)
            player.ShowLevelUp();
    }

    void ShowLevelUp(int level)
    {
        if (session.IsTerminating || Actors.Player is not { Health: > 0 })
            return;

        var count = descriptions.Constants.CountAbilitiesInLevelUpWindow;
        var offer = abilities.GetPassiveAbilities(session.ChapterId, TypePassiveAbility.LevelUp, out var available, count);
        uiConfig.LevelUpWindow.Open(new LevelUpWindowData(level, offer, available));
    }

    /// <summary>Shows and stores the new health at once: the battle stands still until the window has closed, and the engine reports it only then.</summary>
    void Heal(int recovery)
    {
        var gain = Math.Min(recovery, health.TotalHealth - health.Health);
        if (gain <= 0 || Actors.Player is not { } player)
            return;

        GetTextActor().ShowAddHpTextEffect(gain, player.Position);
        player.ShowHpAddedEffect();
        health.Health += gain;
        engine.GetInput().SetHealth(health.Health, health.TotalHealth);
    }

    void PlayerAddedAbility(PlayerPassiveAbility ability, TypePassiveAbility source)
    {
        if (Actors.Player is not { } player)
            return;
        if (ability == PlayerPassiveAbility.HpBoost)
        {
            var gain = (int)(descriptions.Constants.PercentHpBoost * health.BaseHealth);
            health.SetHealth(health.Health + gain, health.TotalHealth + gain);
            engine.GetInput().SetHealth(health.Health, health.TotalHealth);
            GetTextActor().ShowChangeMaximumHpText(gain, player.Position, decrease: false);
        }

        if (source == TypePassiveAbility.Devil)
        {
            var loss = (int)MathF.Floor(descriptions.Constants.PercentHealthDealWithDevil * health.BaseHealth);
            var total = Math.Max(health.TotalHealth - loss, 1);
            GetTextActor().ShowChangeMaximumHpText(loss, player.Position, decrease: true);
            engine.GetInput().SetHealth(Math.Min(health.Health, total), total);
        }

        player.AbilityAdded(ability);
    }
}
