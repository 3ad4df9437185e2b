using System.Diagnostics;
using System.Numerics;
using Game;
using Game.Controllers.States;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Game.UI.Views;
using PellucorSDK;
using Platform;

namespace Journeys;

/// <summary>The way from any screen back to the lobby, and what must be true there.</summary>
public sealed partial class ScriptedPlayer
{
    const double WayHomePatience = 120;
    const int FramesBetweenSteps = 12;

    /// <summary>How often the back key is tried on one screen before its buttons are.</summary>
    const int BackPresses = 12;

    /// <summary>The player's scope is there and no loading screen shows.</summary>
    public bool IsInGame => FrameLoop.IsRunning
        && Root.Context.Live() is { IsReady: true, IsReadyToDisplay: true, UserContext: { IsReady: true, Lifetime.IsTerminated: false } } && !IsLoading();

    /// <summary>Windows and popups that are open or wait for their turn, the top one last.</summary>
    public List<UIHistoryItem> Windows => Service<UIController>().History.FindAll(item => item.IsWindow || item.IsPopUp);

    /// <summary>What lies over all others need not have opened last.</summary>
    UIHistoryItem? Front => Windows.Where(item => item.View.Live() != null).MaxBy(item => (item.Info.Root!.Index, item.View!.Transform.Index));

    /// <summary>Nothing lies over the lobby, and its dock takes taps.</summary>
    public bool IsInLobby => IsInGame && SystemWindow.Top == null && Service<IStateManager>().State == GameState.Menu && Windows is []
        && !IsInTutorial && CanTap($"{MenuPageType.Stage} page");

    /// <summary>
    /// Leaves whatever is open as a person would: with the back key, and where that does nothing, with the buttons. A battle is given up, and a
    /// tutorial is followed to its end. Fails on a screen without a way out.
    /// </summary>
    public void ReturnToLobby()
    {
        var watch = Stopwatch.StartNew();
        var end = clock.Now.AddSeconds(WayHomePatience);
        (UIHistoryItem? Window, int Count) tries = default;
        while (!IsInLobby)
        {
            if (!FrameLoop.IsRunning)
                throw new JourneyException("The program has ended on the way to the lobby.");
            if (clock.Now > end && watch.Elapsed > RealPatience)
                throw Failure("The player found no way to the lobby.");

            if (SystemWindow.Top != null)
                Back();
            else if (Sight.All<ServicePopupComponent>() is [var trouble])
                TapAnyButton(trouble, 0);
            else if (!IsInGame)
                Thread.Sleep(1);
            else if (OpenHint != null)
                TakeTutorialStep();
            else if (IsInTutorial)
            {
                if (AwaitTutorialStep() != null)
                    TakeTutorialStep();
                end = clock.Now.AddSeconds(WayHomePatience);
            }
            else if (Sight.All<CanvasWindow>() is [_, ..])
            {
                // The account's overlay is no window of the game, but lies over all of them, and may outlast the one that opened it.
                Back();
            }
            else
            {
                var top = Windows.LastOrDefault() is { View: null } arriving ? arriving : Front;
                tries = (top, tries.Window == top ? tries.Count + 1 : 0);
                Leave(top, tries.Count);
            }

            Frames(FramesBetweenSteps);
        }
    }

    /// <summary>In the lobby: waits until the client holds what the server holds, and the top bar shows it.</summary>
    public void CheckBalances()
    {
        var watch = Stopwatch.StartNew();
        for (var seconds = 0; Differences() is [_, ..] differences; seconds++)
        {
            if (seconds > Patience && watch.Elapsed.TotalSeconds > 2)
                throw Failure($"Client and server differ: {string.Join("; ", differences)}.");
            Pass(1);
            ReturnToLobby();
        }
    }

    void Leave(UIHistoryItem? window, int tries)
    {
        if (window == null)
        {
            if (Service<IStateManager>().State.Is(GameState.PlayBase))
                Back();
            return;
        }

        if (window.View.Live() is not { } view)
            return;

        if (view is PauseWindow)
            TapIfThere(ScriptLocalization.SessionResult_Home);
        else if (view is InfoPopup popup && popup.Title == ScriptLocalization.HomeTitle)
            TapIfThere(popup.OkText);
        else if (view is InfoPopup { Data.DisableBackButtonClick: true, DisabelCloseBtn: false } question)
            TapIfThere(question.CancelText);
        else if (view is RevivePopup)
            TapIfThere(ScriptLocalization.Revive_GiveUp);
        else if (BattleChoice() is { } choice)
            Click(choice);
        else if (CanTap("NextPrize"))
            TapIfThere("NextPrize");
        else if (CanTap("CloseChest"))
            TapIfThere("CloseChest");
        else if (tries < BackPresses || tries % 2 == 0)
            Back();
        else
            TapAnyButton(view, tries / 2);
    }

    void TapIfThere(string what)
    {
        if (Sight.Find(what).Select(Sight.TapPoint).FirstOrDefault(point => point != null) is { } place)
            Click(place);
    }

    /// <summary>The first of a view's buttons, or with a higher <paramref name="turn"/> the next ones.</summary>
    void TapAnyButton(Component view, int turn)
    {
        List<Vector2> places = [.. Sight.Targets().Where(target => Sight.IsIn(target.Thing, view.Object)).Select(target => target.Place)];
        if (places is not [])
            Click(places[turn % places.Count]);
    }

    List<string> Differences()
    {
        var (user, character, bar) = (Service<UserModel>(), OnServer, See<MainMenuHud>());
        var inventory = character.Inventory;
        var items = inventory.Items.OfType<EquipmentItemDto>().ToList();
        var equipment = Service<UserEquipmentController>();
        (string What, object OnClient, object OnServer)[] pairs =
        [
            ("gold", user.Gold.Current, inventory.Gold),
            ("crystals", user.Crystal.Current, inventory.Crystal),
            ("energy", user.Energy.Current, inventory.Energy),
            ("gold on the bar", bar.Gold.Amount, inventory.Gold),
            ("crystals on the bar", bar.Crystals.Amount, inventory.Crystal),
            ("energy on the bar", bar.Energy.Amount, inventory.Energy),
            ("experience", user.Experience.Current, character.Xp),
            ("level", user.AccountLevel.Current, character.Level),
            ("keys", string.Join(",", user.Keys.Select(keys => keys.Current)), string.Join(",", user.Keys.Select((_, chest) => KeysOnServer(chest)))),
            ("items", equipment.Equipments.Count, items.Count),
            ("levels of items", equipment.Equipments.Sum(item => item.Level), items.Sum(item => item.Level)),
            ("worn items", equipment.GetAllSlots().Count(slot => slot.HasItem), items.Count(item => item.SlotType != default)),
        ];
        return [.. pairs.Where(pair => !pair.OnClient.Equals(pair.OnServer)).Select(pair => $"{pair.What} {pair.OnClient}, not {pair.OnServer}")];

        int KeysOnServer(int chest) =>
            inventory.Items.OfType<ResourceItemDto>().Where(key => key.ItemType == ResourceItemType.CommonKey + chest).Sum(key => key.Count);
    }
}
