using System.Runtime.CompilerServices;
using Game.UI.Base.Components;
using Platform;

namespace Game.UI;

/// <summary>Puts recycling lists and carousels into templates.</summary>
public static class ListPieces
{
    const float BarWidth = 22, BarGap = 10, OutlineRoom = 8;

    /// <summary>Called like <see cref="Bindings.BindList"/>, for a list of any length: only the rows in view exist.</summary>
    public static InfiniteScroll AddRecyclingList<TRow, TItem>(
        this UiRect parent, Func<IReadOnlyList<TItem>?> items, Action<TRow, TItem> setup, float spacing = 16,
        [CallerArgumentExpression(nameof(items))] string code = "")
        where TRow : APropertyBindableBehaviour, new()
    {
        IReadOnlyList<TItem> shown = [];
        var list = parent.AddRecyclingList<TRow>(BuildRow, () => shown.Count, (row, index) => setup(row, shown[index]), spacing).Fill();
        return list.Bind(items, value =>
        {
            shown = [.. value ?? []];
            if (list.Initialized)
                list.RefreshContent();
        }, code);

        static SceneObject BuildRow()
        {
            var row = Row(typeof(TRow).Name, 0);
            row.Attach(new TRow());
            row.SizeDelta = row.SizeDelta with { X = 0 };
            return row.Object;
        }
    }

    /// <summary>A list from the top down with one kind of row, and its scroll bar.</summary>
    /// <param name="buildRow">Builds a row, which begins with <see cref="Row"/> and has a <typeparamref name="TRow"/> on its top object.</param>
    /// <param name="fill">Shows the item of an index in a new or a used row.</param>
    public static InfiniteScroll AddRecyclingList<TRow>(
        this UiRect parent, Func<SceneObject> buildRow, Func<int> count, Action<TRow, int> fill, float spacing = 12) where TRow : class
    {
        var template = Templates.Local(typeof(TRow).Name, buildRow);
        var list = parent.AddRecyclingList(source: null, spacing);
        list.ContentFillerSceneObject = list.Object;
        list.Object.Add(new InfiniteScrollFiller { InfiniteScroll = list }).Init(FillRow, count, _ => 0);
        return list;

        SceneObject FillRow(int index, int itemType, SceneObject? row)
        {
            if (row == null)
            {
                row = Scene.Create(template, list.Content);
                list.Object.Get<UIView>(Find.Parents | Find.Inactive)?.InjectParts(row);
            }

            fill(row.Get<TRow>()!, index);
            return row;
        }
    }

    /// <summary>A list whose rows come from the <see cref="IContentFiller"/> on an object, usually the view's own.</summary>
    /// <param name="start">The edge where the first item lies; a chat begins at the bottom.</param>
    public static InfiniteScroll AddRecyclingList(this UiRect parent, SceneObject? source, float spacing = 12, VerticalAnchor start = VerticalAnchor.Top)
    {
        var view = AddViewport(parent, "List");
        var content = view.AddPart("Content").Fill(right: BarWidth + BarGap);
        return view.Object.Add(new InfiniteScroll
        {
            Content = content,
            ContentFillerSceneObject = source,
            VerticalAnchor = start,
            Spacing = spacing,
            Padding = new Margins(0, spacing, 0, spacing),
            Scrollbar = view.AddScrollBar(start == VerticalAnchor.Top ? Direction.TopToBottom : Direction.BottomToTop),
        });
    }

    /// <summary>The top object of a row: as wide as its list and so high. Give it a group and a fitter to let its content say how high.</summary>
    public static UiRect Row(string name, float height)
    {
        var row = UiRect.New(name);
        (row.AnchorMin, row.AnchorMax) = (new(0, 1), new(1, 1));
        row.SizeDelta = new(0, height);
        return row;
    }

    /// <summary>A slim bar along the right edge.</summary>
    public static ScrollBar AddScrollBar(this UiRect parent, Direction direction = Direction.BottomToTop)
    {
        var track = parent.AddPicture("bar/track").Rect;
        (track.AnchorMin, track.AnchorMax) = (new(1, 0), new(1, 1));
        (track.Lower, track.Upper) = (new(-BarWidth, 12), new(0, -12));
        track.AddPart("Reach").Fill(-BarGap, 0, -BarGap).Object.Add<Blank>();
        var handle = track.AddPart("Inside").Fill(3, 3, 3, 3).AddPicture("bar/fill-blue").Fill().Rect;
        return track.Object.Add(new ScrollBar { Handle = handle, Direction = direction });
    }

    /// <summary>A row of items of which the one in the middle is the largest; <see cref="SnapScrolling.CreateScroll"/> fills it.</summary>
    /// <param name="gap">From the edge of an item to the middle of the next.</param>
    public static SnapScrolling AddCarousel(this UiRect parent, int gap)
    {
        var view = AddViewport(parent, "Carousel");
        var content = view.AddPart("Content").Anchor(Alignment.Centre, 0, 0, 0, 0);
        var scroll = view.Object.Add(new ScrollView { Content = content, Horizontal = true, Vertical = false, Edges = ScrollEdges.Open, WheelStep = 0 });
        var carousel = view.Object.Add(new SnapScrolling { ScrollRect = scroll, OffsetItem = gap });
        var pointer = view.Object.Add<PointerEvents>();
        pointer.DragBegun.Wire(_ => carousel.Scrolling(true));
        pointer.DragEnded.Wire(_ => carousel.Scrolling(false));
        pointer.Wheeled.Wire(turn => carousel.MoveNext(turn.Wheel.X - turn.Wheel.Y > 0));
        return carousel;
    }

    static UiRect AddViewport(UiRect parent, string name)
    {
        var view = parent.AddPart(name);
        view.Object.Add<Blank>();
        view.Object.Add(new Mask { Padding = new Margins(-OutlineRoom, 0, -OutlineRoom, 0) });
        return view;
    }
}
