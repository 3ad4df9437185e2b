using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Players;

/// <summary>
/// The star makes its hero immortal by turns. It begins at the end of an immortal phase, so that the first whole phase is a
/// vulnerable one; while a revived hero is spared, the star's time stands still.
/// </summary>
public sealed class ImmortalStarSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var players = gameState.Players;
        var ticksPerSecond = gameState.DescriptionsProvider.Constants.TicksPerSecond;
        foreach (var hero in players)
        {
            if (players.Revives.RawContains[hero.Index])
                Immortality.Report(gameState, hero, isImmortal: true, players.Revives.RawComponents[hero.Index].Ticks / (float)ticksPerSecond);
            else if (players.ImmortalStars.RawContains[hero.Index])
                Run(gameState, hero, ref players.ImmortalStars.RawComponents[hero.Index], ticksPerSecond);
        }
    }

    static void Run(GameState gameState, EntityId hero, ref ImmortalStarComponent star, int ticksPerSecond)
    {
        ref var left = ref star.IsImmortal ? ref star.ImmortalSecondsLeft : ref star.VulnerabilitySecondsLeft;
        left = (left * ticksPerSecond - 1f) / ticksPerSecond;
        if (left > 0f)
        {
            Immortality.Report(gameState, hero, star.IsImmortal, left);
            return;
        }

        star.IsImmortal = !star.IsImmortal;
        if (star.IsImmortal)
        {
            star.ImmortalSecondsLeft = star.ImmortalSeconds;
            gameState.Players.Immortals[hero] = default;
            Immortality.Report(gameState, hero, isImmortal: true, star.ImmortalSeconds);
        }
        else
        {
            star.VulnerabilitySecondsLeft = star.VulnerabilitySeconds;
            gameState.Players.Immortals.Delete(hero);
            Immortality.Report(gameState, hero, isImmortal: false, star.VulnerabilitySeconds);
        }
    }
}

/// <summary>Immortality at the start: n ticks last n - 1 runs. Its end also ends that of the star.</summary>
public sealed class ImmortalOnStartSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var players = gameState.Players;
        foreach (var hero in players)
        {
            if (!players.ImmortalOnStart.RawContains[hero.Index])
                continue;

            var left = --players.ImmortalOnStart.RawComponents[hero.Index].TicksLeft;
            var isOver = left <= 0;
            if (isOver)
                players.ImmortalOnStart.Delete(hero);
            Immortality.Set(gameState, hero, !isOver, left);
        }
    }
}

/// <summary>Immortality after a hit. It leaves that of the star alone.</summary>
public sealed class ImmortalAfterDamageSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var players = gameState.Players;
        foreach (var hero in players)
        {
            if (!players.ImmortalAfterDamage.RawContains[hero.Index])
                continue;

            var left = --players.ImmortalAfterDamage.RawComponents[hero.Index].TicksLeft;
            var isOver = left <= 0;
            if (isOver)
                players.ImmortalAfterDamage.Delete(hero);
            Immortality.Set(gameState, hero, !isOver || players.ImmortalStars[hero].IsImmortal, left);
        }
    }
}

/// <summary>The time in which a revived hero is spared.</summary>
public sealed class PlayerReviveSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> revivedMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => revivedMatcher = state.Players.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var heroes = revivedMatcher.Select(gameState, out var filter);
        foreach (var hero in heroes)
        {
            if (--filter.ReviveComponents[hero.Index].Ticks > 0)
                continue;

            gameState.Players.Revives.Delete(hero);
            if (!gameState.Players.Immortals.Contains(hero))
                Immortality.Report(gameState, hero, isImmortal: false, 0f);
        }
    }

    public sealed class Filter
    {
        public PlayerReviveComponent[] ReviveComponents = null!;
    }
}

static class Immortality
{
    public static void Set(GameState gameState, EntityId hero, bool isImmortal, int ticksLeft)
    {
        if (isImmortal)
            gameState.Players.Immortals[hero] = default;
        else
            gameState.Players.Immortals.Delete(hero);
        Report(gameState, hero, isImmortal, ticksLeft / gameState.DescriptionsProvider.Constants.TicksPerSecond);
    }

    public static void Report(GameState gameState, EntityId hero, bool isImmortal, float seconds)
    {
        if (!gameState.Output.IsGenerate)
            return;

        var output = gameState.Output.Enqueue<ImmortalStarOutput>();
        output.Target = hero;
        output.IsImmortal = isImmortal;
        output.RemainingSeconds = seconds;
    }
}
