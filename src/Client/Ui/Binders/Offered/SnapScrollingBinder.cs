using Platform;

namespace Game.UI;

/// <summary>Offered to templates: fills a carousel with objects.</summary>
public sealed class SnapScrollingBinder : AElementBinder<SnapScrolling, List<SceneObject>?>
{
    /// <summary>The item that is in the middle at first, counted from 1. It is brought into the range of the list, and stays so.</summary>
    public int NumberStartItem { get; set; } = 1;

    protected override void Show(List<SceneObject>? value)
    {
        if (value == null)
        {
            Log.Write(LogType.Error, "!!! SnapScrollingBinder, dto == null", this);
            return;
        }

        NumberStartItem = Math.Max(1, Math.Min(NumberStartItem, value.Count));
        Element.CreateScroll([.. value], NumberStartItem);
    }
}
