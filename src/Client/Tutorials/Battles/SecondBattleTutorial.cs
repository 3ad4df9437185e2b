using Game.Analytics;
using Game.Descriptions;
using Game.Sessions;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Outputs;
using Platform;
using static Game.Tutorials.TutorialStep;

namespace Game.Tutorials;

/// <summary>Teaches that the hero shoots only while she stands, and grants the first level-up when the room is won.</summary>
public sealed class SecondBattleTutorial() : TutorialBattleController(MissionId.Mission1, 1)
{
    const float IdleTime = 4;

    static readonly PlayerPassiveAbility[] levelUpAbilities = [PlayerPassiveAbility.FrontShot, PlayerPassiveAbility.StrongHeart, PlayerPassiveAbility.Ricochet];

    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly GlobalTouchController touches = null!;
    [Inject] readonly ElementProviderController elements = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly GameSessionAnalyticsController sessionAnalytics = null!;
    [Inject] readonly SessionLevelController levels = null!;
    [Inject] readonly UserPassiveAbilityModel userAbilities = null!;
    [Inject] readonly WorldPassiveAbilityController abilities = null!;
    [Inject] readonly RandomAbilityModel lastOffer = null!;

    /// <summary>The guide and the monsters: when any of them is gone, the hero has come far enough.</summary>
    List<UniqueId> beacons = [];

    List<UniqueId> monsters = [];
    Lifetime.Definition shootHint = null!;
    float downTime;
    bool isDown, obstaclePassed, skillShown;

    protected override TutorialStep ExitStep => step_5_end;

    public override void Initialize(Lifetime lifetime)
    {
        base.Initialize(lifetime);
        shootHint = lifetime.DefineNested();
        userAbilities.ClearData();
        abilities.ClearSessionPlayerAbilities();
        levels.ResetForTutorial();
    }

    protected override void OnTutorialStart(List<StartEnemy> enemies)
    {
        Report(step_2_start);
        monsters = [.. OfType(NpcType.Enemy)];
        beacons = [.. OfType(NpcType.Npc), .. monsters];
        ShowMessage(ScriptLocalization.Tutor_Text_step02);
        Report(step_2_text);

        IEnumerable<UniqueId> OfType(NpcType type) => enemies.Where(enemy => descriptions.GetEnemy(enemy.Id)?.NpcType == type).Select(enemy => enemy.UniqueId);
    }

    protected override void OnOutput(Output output)
    {
        if (output is SpawnLootOutput { LootType: LootType.Weapon })
            Report(step_3_drop);
        if (output is not DeleteOutput deleted)
            return;

        if (!obstaclePassed && beacons.Remove(deleted.UniqueId))
            TeachShooting();
        if (monsters.Remove(deleted.UniqueId) && monsters.Count == 0)
            GrantLevel();
    }

    void TeachShooting()
    {
        obstaclePassed = true;
        ShowMessage(ScriptLocalization.Tutor_Text_step03, showOwl: false);
        Report(step_2_end, step_3_start, step_3_text);
        touches.OnUp.Subscribe(shootHint.Lifetime, _ => isDown = false);
        touches.OnDown.Subscribe(shootHint.Lifetime, _ =>
        {
            isDown = true;
            downTime = Clock.Now;
        });
        Run(RemindToLetGo(), shootHint.Lifetime);
    }

    IEnumerator<Wait> RemindToLetGo()
    {
        while (true)
        {
            yield return Wait.While(() => Hints.HasActiveMessage || !isDown || Clock.Now - downTime < IdleTime);
            sessionAnalytics.SendUiButtonStatusEvent(AnalyticsButtonKind.dont_press, "BTutorial_M1_R1");
            ShowMessage(ScriptLocalization.Tutor_Shoot_Text01, () => downTime = Clock.Now);
        }
    }

    void GrantLevel()
    {
        Report(step_3_end);
        shootHint.Terminate();
        elements.Subscribe(Lifetime, ElementType.TutorialSkill, PointAtSkill);
        levels.OnLevelChanged.Subscribe(Lifetime, _ => Report(step_4_end, step_5_start, step_5_text));
        levels.AddLevelUpPoint(1);
        lastOffer.SetLast(session.ChapterId, TypePassiveAbility.LevelUp, levelUpAbilities);
    }

    void PointAtSkill(Element skill)
    {
        if (skillShown)
            return;

        skillShown = true;
        Report(step_4_start, step_4_text);
        var hint = Hints.ShowHintOverlay(TutorialHintData.Caption(ScriptLocalization.Tutor_Text_step04, HintAlignment.Bottom));
        Hints.ShowArrowTillClosed(skill);
        skill.Lifetime.AddAction(() =>
        {
            Hints.Unlock();
            hint.Terminate();
        });
    }
}
