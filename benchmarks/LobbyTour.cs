using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Game.UI.Views;
using Journeys;
using Platform;

namespace Benchmarks;

/// <summary>Taps all that can be tapped on each page of the lobby, and closes what that opens. So it finds new windows without a list of them.</summary>
sealed class LobbyTour(ScriptedPlayer player)
{
    const int MostBacks = 12;

    static readonly MenuPageType[] pages = [MenuPageType.Stage, MenuPageType.Hero, MenuPageType.Talents, MenuPageType.Bank, MenuPageType.Clan];

    readonly List<UIHistoryItem> history = player.Service<UIController>().History;

    public static Account Account => Account.Ready.Strong().ChapterDone(1).Level(12).Gold(100_000).Crystals(10_000).InClan();

    /// <summary>How many taps have opened something.</summary>
    public int Opened { get; private set; }

    public void Run()
    {
        CloseAll();
        HashSet<string> tried = [];
        foreach (var page in pages)
        {
            Return(page);
            while (Sight.All<Button>().Find(button => IsWorthATap(button) && tried.Add(button.Object.Name)) is { } next)
            {
                player.Click(Host.MiddleOf(next.Object));
                player.Pass(0.7);
                if (Top != null)
                    Opened++;
                Return(page);
            }
        }

        Return(MenuPageType.Stage);
    }

    /// <summary>With the back key, down to the lobby.</summary>
    public void CloseAll()
    {
        for (var backs = 0; Top is { } top; backs++)
        {
            if (backs < MostBacks)
                player.Back();
            else
                top.Close();
            player.Pass(0.6);
        }
    }

    UIHistoryItem? Top => history.FindLast(item => item.IsWindow || item.IsPopUp);

    bool IsWorthATap(Button button) => button.Object.Name is var name && name != "Play" && !name.EndsWith(" page") && player.CanTap(button);

    void Return(MenuPageType page)
    {
        // Some windows come only after a show, during which nothing can be tapped.
        player.Until(() =>
        {
            // The store's own dialog is no view of the game.
            if (player.CanTap("Cancel"))
                player.Tap("Cancel");
            CloseAll();
            return player.CanTap($"{page} page");
        });
        if (Sight.All<MainMenu>()[0].CurrentPage != (int)page)
            player.GoTo(page);
        player.Pass(0.5);
    }
}
