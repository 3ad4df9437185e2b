using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Outputs;

namespace Game.Worlds;

/// <summary>Fills the room, and begins with the music or with the bosses' entrance.</summary>
class WorldStartCommand : WorldCommand<StartOutput>
{
    [Inject] readonly WorldExperienceDepositor experienceDepositor = null!;
    [Inject] readonly UIBarController bossBar = null!;
    [Inject] readonly WorldIntroController intro = null!;
    [Inject] readonly AudioController audio = null!;

    protected sealed override void Execute(WorldViewController view, StartOutput output)
    {
        view.Start();
        foreach (var obstacle in output.Obstacles)
            view.AddObstacle(obstacle.UniqueId, obstacle.Id, obstacle.Position);
        foreach (var enemy in output.Enemies)
            view.AddEnemy(enemy.UniqueId, enemy.Id, enemy.Level, enemy.Position, enemy.Health, enemy.TotalHealth, enemy.MoveRange);
        foreach (var player in output.Players)
            view.AddPlayer(player);
        foreach (var pet in output.Pets)
            view.AddPet(pet);
        CompleteCast(view, output);
        experienceDepositor.Start();

        if (World.LevelType == LevelType.Boss)
            IntroduceBosses(view);
        else
            view.PlayBackgroundMusic();
    }

    protected virtual void CompleteCast(WorldViewController view, StartOutput output)
    {
        foreach (var buddy in output.Buddies)
            view.AddBuddy(buddy);
    }

    void IntroduceBosses(WorldViewController view)
    {
        audio.StopPlayBackgrounMusic();
        var bosses = view.Actors.Collection.OfType<EnemyActor>().Where(enemy => enemy.IsBoss).ToList();
        if (bosses.Count == 0)
            return;

        bossBar.Title = WorldIntroController.NameOf(bosses[0].EnemyDescription!);
        bossBar.InitLock($"{World.CurrentLevel}", World.Lifetime, bosses.Sum(boss => boss.GetTotalHealth()));
        bossBar.OnDefeated.Subscribe(World.Lifetime, () =>
        {
            audio.PlayBackgroundMusic(AudioHelper.SongOf(World.MissionDescription));
            audio.PlayOneShot(AudioId.Boss_defeat, fadeMusic: true);
        });
        foreach (var boss in bosses)
            intro.InitBossIntro(boss, boss == bosses[^1] ? view.PlayBackgroundMusic : null);
    }
}
