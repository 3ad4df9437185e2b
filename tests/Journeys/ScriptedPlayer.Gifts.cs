using Game.UI;
using Game.UI.Base.Controllers;
using Game.UI.Views;
using Platform;

namespace Journeys;

public sealed partial class ScriptedPlayer
{
    /// <summary>Whether the news and the waiting gifts may open by themselves at a start.</summary>
    public bool GetsGiftsAtStart { get; set; }

    void SkipGifts()
    {
        if (GetsGiftsAtStart || Root.Context.Live()?.UserContext is not { IsReady: true, Lifetime.IsTerminated: false } scope)
            return;

        var history = scope.Resolve<UIContext>()!.Resolve<UIController>()!.History;
        while (history.FirstOrDefault(item => item.ViewType == typeof(NewsPopup) || item.ViewType == typeof(GameEntryGiftsPopup)) is { } popup)
            popup.Close();
    }
}
