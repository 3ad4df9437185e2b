using Game.Analytics;
using Game.Descriptions;
using Game.Net;
using Game.Sessions;
using Game.Shop;
using Game.UI;
using Game.UI.Base.Other;
using Game.UI.Views;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Roulette;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;
using Shared.Types.Enums;

namespace Game.Worlds;

/// <summary>The hero has reached a character: the battle waits while the character's window is open, and a wheel for an advert may follow.</summary>
sealed class WorldNpcInteractionCommand : WorldCommand<NpcInteractionOutput>
{
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly WorldPassiveAbilityController abilities = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly IUiControl uiControl = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly RewardedVideoController rewardedVideo = null!;
    [Inject] readonly ABTestConfiguration abTests = null!;

    bool HasAdvertWheel => World.Step.RouletteAdvertisingId != 0 && rewardedVideo.AdIsAvailable(AdAction.SpinWheel) && rewardedVideo.HaveCachedRewardedVideo;

    protected override void Execute(WorldViewController view, NpcInteractionOutput output)
    {
        if (World.IsSnapshot)
            return;

        view.Actors[output.Npc].NpcInteraction();
        if (output.EnemyType == EnemyType.Roulette)
            OpenWheel();
        else if (output.EnemyType == EnemyType.Angel)
            OpenAngel();
        else if (output.EnemyType is EnemyType.Demon or EnemyType.Dealer)
            OfferAdvertWheel();
        Relay.Execute(output);
    }

    void OpenWheel()
    {
        var step = World.Step;
        var wheel = step.RouletteId != 0
            ? descriptions.GetRoulette(step.RouletteId)!
            : descriptions.GetRouletteByType(step.Category == ChapterStepCategory.Boss ? RouletteType.Boss : RouletteType.Start)[0];
        if (Open(uiConfig.WheelInLocationWindow.Open(new WheelInLocationWindowData(wheel, advertisingWheel: false))) is not { } window)
            return;

        uiControl.OnBlockHudEffects.Fire(HasAdvertWheel);
        window.Lifetime.AddAction(OfferAdvertWheel);
    }

    void OpenAngel()
    {
        var offer = abilities.GetPassiveAbilities(World.MissionLevel.Chapter, TypePassiveAbility.Angel, descriptions.Constants.CountAbilitiesInAngelWindow);
        var window = Open(uiConfig.AngelWindow.Open(new AngelWindowData(offer)));
        if (!abTests[AbTestOptionalUi.HideBattleAds])
            window?.Lifetime.AddAction(OfferAdvertWheel);
    }

    void OfferAdvertWheel()
    {
        if (!World.Lifetime.IsTerminated && HasAdvertWheel && rpcController.Connected
            && descriptions.GetRoulette(World.Step.RouletteAdvertisingId) is { Type: RouletteType.Advertising } wheel)
            Open(uiConfig.WheelInLocationWindow.Open(new WheelInLocationWindowData(wheel, advertisingWheel: true)));
        uiControl.OnBlockHudEffects.Fire(false);
    }

    /// <summary>Pauses the battle only if a window opens, since only its closing lets the battle go on. The window doesn't outlast the world.</summary>
    UIHistoryItem? Open(UIHistoryItem? window)
    {
        if (window == null)
            return null;

        World.StopWorld();
        World.Lifetime.AddDefinition(window.Definition);
        return window;
    }
}

/// <summary>Stores who is coming, so that a resumed session brings him too.</summary>
sealed class WorldNpcWillSpawnedCommand : WorldCommand<NpcWillSpawnedOutput>
{
    [Inject] readonly GameSessionModel model = null!;

    protected override void Execute(WorldViewController view, NpcWillSpawnedOutput output) =>
        model.Change(session => session.CurrentMissionLevel.NpcType = output.EnemyType);
}

sealed class WorldNeedToSpawnNpcAfterBossCommand : WorldCommand<NeedToSpawnNpcAfterBossOutput>
{
    [Inject] readonly WorldEngineController engine = null!;
    [Inject] readonly RewardedVideoController rewardedVideo = null!;

    protected override void Execute(WorldViewController view, NeedToSpawnNpcAfterBossOutput output) =>
        engine.AddInputInNextTick(new SpawnNpcAfterBossInput { Spawn = rewardedVideo.HasAdsToShow() });
}
