/*
 * Runs the one measurement whose name is the only argument, and lists the names otherwise.
 * LaterStart starts this program again with the argument "start", so that key and its argument
 * must change together.
 */
using Benchmarks;
using Game;

// One measurement for each name; dotnet run -c Release --project benchmarks -- NAME runs it. Results stand in benchmarks/README.md.
Dictionary<string, Action> measurements = new()
{
    ["battle"] = BattleTicks.Run,
    ["battle-drawn"] = () => BattleFrames.RunDrawn(QualityLevel.Medium),
    ["battle-drawn-best"] = () => BattleFrames.RunDrawn(QualityLevel.High),
    ["battle-frames"] = BattleFrames.Run,
    ["battle-mission"] = BattleMission.Run,
    ["battle-start"] = Timing.Of<BattleStart>,
    ["equipment"] = OwnedItems.Run,
    ["figures"] = FigureBuild.Run,
    ["frames"] = BareFrames.Run,
    ["chat"] = ClanChat.Run,
    ["inventory"] = InventoryWindow.Run,
    ["lobby"] = LobbyFrames.Run,
    ["memory"] = LongPlay.Run,
    ["program-start"] = ProgramStart.Run,
    ["start"] = LaterStart.Run,
    ["storage"] = Timing.Of<BattleStorage>,
    ["server"] = ServerCalls.Run,
    ["windows"] = WindowOpenings.Run,
};

Desktop.NativeHeap.KeepSmall();
// Names must match in case: "battle" runs, while "Battle", two names or none print the list.
if (args.Length == 1 && measurements.TryGetValue(args[0], out var measure))
    measure();
else
    Console.WriteLine($"Which one? {string.Join(", ", measurements.Keys)}");
