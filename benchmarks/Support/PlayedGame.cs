using Desktop;
using Journeys;
using Platform.Effects;

namespace Benchmarks;

/// <summary>The real client at medium quality, in its lobby, with timed frames. The game's log is kept off the console.</summary>
sealed class PlayedGame : IDisposable
{
    readonly TextWriter results = Console.Out;
    readonly Window? window;

    public PlayedGame(Account account, bool isDrawn = true)
    {
        Console.SetOut(TextWriter.Null);

        // The program has done this by the time its lobby shows.
        var compiling = Precompiler.Start();
        _ = EffectBook.Standard;
        window = isDrawn ? new Window("Tolvane", 540, 960) : null;
        Timer = new FrameTimer(window);
        Player = new ScriptedPlayer(Setup.Current with { Host = Timer });
        Player.IsDebugBuild = false;
        Player.Start(account);
        Player.Pass(1);
        compiling.Wait();
    }

    public ScriptedPlayer Player { get; }
    public FrameTimer Timer { get; }

    public void Print(string result) => results.WriteLine(result);

    public void Dispose()
    {
        Player.Dispose();
        window?.Dispose();
    }
}
