using Game.Sessions;
using Game.Tutorials;
using Game.UI.Base.Components;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;
using Platform;

namespace Game.Worlds;

public sealed class ActorDispatcher(Lifetime lifetime)
{
    /// <summary>The local hero's death has been played to its end.</summary>
    public Signal OnPlayerDie { get; } = new(lifetime);
}

/// <summary>Where the commands create, find, move and delete the actors of a battle.</summary>
public sealed partial class WorldViewController : Controller
{
    [Inject] readonly IInjector injector = null!;
    [Inject] readonly World world = null!;
    [Inject] readonly WorldPlayersController playersController = null!;
    [Inject] readonly WorldLootDepositor lootDepositor = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly SessionHealthController health = null!;
    [Inject] readonly StopTappingHintController stopTapping = null!;
    [Inject] readonly UIRoots uiRoots = null!;

    public Actors Actors { get; private set; } = null!;
    public ActorsInfo ActorsInfo { get; } = new();
    public ActorDispatcher ActorDispatcher { get; private set; } = null!;
    public ActorsFactory ActorsFactory { get; private set; } = null!;

    /// <summary>The level begins: what the last one left uncollected is counted now.</summary>
    public void Start()
    {
        if (lootDepositor.HasUnclaimed)
            lootDepositor.InstantApply();
    }

    public void PlayBackgroundMusic() => AudioHelper.PlayMusic(world);

    /// <summary>Shows one text, and goes back to its pool when that has faded.</summary>
    public TextActor GetTextActor()
    {
        var text = ActorsFactory.TextActor.Pop();
        text.Init(Lifetime);
        text.Lifetime.AddAction(() => ActorsFactory.Return(text));
        return text;
    }

    public void AddObstacle(UniqueId id, int obstacleId, Point2F position) =>
        Add(new ObstacleActor { UniqueId = id, Id = obstacleId, Position = (Point2F)(Point2)position });

    /// <summary>An enemy whose view is broken still fights: the fault is logged, and the battle goes on.</summary>
    public EnemyActor AddEnemy(UniqueId id, int enemyId, int level, Point2F position, int health, int totalHealth, MoveRange moveRange)
    {
        var enemy = new EnemyActor
        {
            UniqueId = id, Position = position, Id = enemyId, Level = level, MoveRange = moveRange, Health = health, TotalHealth = totalHealth,
        };
        ActorsInfo.Add(enemy);
        try
        {
            Add(enemy);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }

        return enemy;
    }

    public void AddPet(PetOutput output)
    {
        var side = Actors.Collection.OfType<PetActor>().Count() % 2 == 0 ? -1 : 1;
        var pet = new PetActor { UniqueId = output.UniqueId, Id = output.Id, Level = output.Level, Position = output.Position, Side = side };
        ActorsInfo.Add(pet);
        Add(pet);
    }

    public void AddBuddy(BuddyOutput output) => Add(new BuddyActor
    {
        UniqueId = output.UniqueId,
        Position = output.Position,
        Id = output.Id,
        Weapon = output.Weapon,
        Armor = output.Armor,
        Totems = [output.Totem1, output.Totem2],
    });

    public PlayerActor AddPlayer(PlayerOutput output) => AddPlayer(output, output.TotalHealth);

    /// <param name="baseHealth">Her maximum at the start of the session.</param>
    public PlayerActor AddPlayer(PlayerOutput output, int baseHealth)
    {
        var player = new PlayerActor
        {
            UniqueId = output.UniqueId,
            Position = output.Position,
            PlayerIndex = output.PlayerIndex,
            Health = output.Health,
            TotalHealth = output.TotalHealth,
            TotalHealthBase = baseHealth,
            UserId = output.UserId,
            Weapon = output.Weapon,
            Armors = output.Armors ?? [],
            Totems = output.Totems ?? [],
            Pets = output.Pets ?? [],
        };
        ActorsInfo.Add(player);
        Add(player);
        playersController.Add(player.UniqueId, player);
        if (player.PlayerIndex != world.PlayerIndex)
            return player;

        player.OnDie.Subscribe(player.Lifetime, ActorDispatcher.OnPlayerDie.Fire);

        // The hero of a replay is not the one whose session is stored.
        if (world.IsSnapshot)
            return player;

        player.InitializeSessionController(health);
        if (health.Initialized)
            health.SetHealth(output.Health, output.TotalHealth);
        else
            health.Initialize(output.Health, output.TotalHealth, baseHealth);
        return player;
    }

    /// <summary>Gives a new actor its services, registers it and lets it appear.</summary>
    public void Add(Actor actor)
    {
        injector.Inject(actor);
        Actors.Add(actor.UniqueId, actor);
        actor.InitializeMediator();
    }

    /// <summary>Lets an actor from a pool appear and registers it.</summary>
    public void AddPooled(Actor actor)
    {
        actor.InitializeMediator();
        Actors.Add(actor.UniqueId, actor);
    }

    public void StartMove(UniqueId id) => Actors[id].StartMoving();

    public void StopMove(UniqueId id) => Actors[id].StopMoving();

    public void StopAttack(UniqueId id) => Actors[id].PrepareToMove();

    public void Move(UniqueId id, Point2F position, int tick)
    {
        Actors[id].SetPosition(position, tick);
        playersController.Move(id);
    }

    /// <summary>The engine stands still over a fallen hero. Until she gets up, shots would hang in the air, and a beam would burn on over her.</summary>
    public void HideShots(bool hide)
    {
        foreach (var actor in Actors.Collection)
            if (actor is BulletActor or LineAttackActor or LineActor)
                actor.Hide(hide);
    }

    /// <summary>An enemy that aims at a hero loses her when she is revived, since she gets up as another entity.</summary>
    public void GiveUpAims()
    {
        foreach (var line in Actors.Collection.OfType<LineActor>())
            line.ExpectNoBeam();
    }

    public void SetShield(CircleAbilityBaseOutput output) => ((PlayerActor)Actors[output.Player]).SetShield(output);

    public void Delete(DeleteOutput output)
    {
        if (!Actors.TryGet(output.UniqueId, out var actor))
            return;
        if (actor == Actors.Player && !actor.Lifetime.IsTerminated)
        {
            // A hero who is killed by an input is removed before the exit is told. She stays to die, until she is revived.
            var deletion = new DeleteOutput { UniqueId = output.UniqueId };
            actor.Lifetime.AddAction(() => Delete(deletion));
            return;
        }

        if (actor is LineActor line && line.TryWait())
        {
            // The engine deletes all lines of an aim when the first beam burns. Each line still shows until its own beam burns, or until the enemy is gone.
            var deletion = new DeleteOutput { UniqueId = output.UniqueId };
            line.Owner.Lifetime.AddAction(() => Delete(deletion));
            return;
        }

        playersController.Remove(output.UniqueId);

        // The engine is done with loot long before the player is: it stays until the stage is won.
        if (actor is LootActor loot)
            lootDepositor.Add(loot);
        actor.DeleteMediator(output);
        Actors.Remove(output.UniqueId);
        ActorsFactory.Return(actor);
    }

    /// <summary>A beam takes the place of the line that has waited for it.</summary>
    public void EndAim(Point2F start, Point2F end)
    {
        var line = Actors.Collection.OfType<LineActor>().FirstOrDefault(line => line.IsWaiting && line.IsUnder(start, end));
        if (line != null)
            Delete(new DeleteOutput { UniqueId = line.UniqueId });
    }

    protected override void OnPreinitialize()
    {
        Actors = new(Lifetime, world);
        ActorDispatcher = new(Lifetime);
        ActorsFactory = new(injector);
    }

    protected override void OnInitialize()
    {
        FollowAbilities();
        ShowTextsOverBars();
        var isBossNext = world.MissionDescription.Steps.ElementAtOrDefault(world.MissionLevel.Step.Index + 1)?.Category == ChapterStepCategory.Boss;
        world.EnvironmentComponent.UpdateLevelText(session.LevelNumber, isBossNext);

        var texts = new TextActor.Initializer();
        injector.Inject(texts);
        texts.Init();
        TweenEngineWarmUp.DoForceJit();
        WatchTappingOfBeginners();
    }

    /// <summary>The bars belong to the interface, which covers all that stands in the scene.</summary>
    void ShowTextsOverBars()
    {
        var view = UiRect.New("BattleTexts", uiRoots.Menu).Fill();
        view.Object.Add(new SceneLayerView { Camera = world.LevelComponent.CurrentCamera, Layer = WorldRoots.TextLayer, IsHitTarget = false });
        Lifetime.AddAction(() => Scene.Destroy(view.Object));
    }

    void WatchTappingOfBeginners()
    {
        var mission = world.MissionDescription;
        if (mission is not { ChapterId: <= ChapterId.Chapter1, MissionId: <= MissionId.Mission5 })
            return;

        stopTapping.Start(Lifetime);
        if (!world.IsTutorial)
            stopTapping.SetParams(isTutorial: false, (int)mission.MissionId, session.LevelNumber);
    }
}
