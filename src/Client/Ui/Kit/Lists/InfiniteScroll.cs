using Platform;

namespace Game.UI;

public enum ScrollDirection { Vertical = 0, Horizontal = 1 }

public enum VerticalAnchor { Top = -1, Bottom = 1 }

/// <summary>A list that begins in the middle grows from the left, and is centred as long as all its cells fit.</summary>
public enum HorizontalAnchor { Left = -1, Middle = 0, Right = 1 }

/// <summary>The first item of the view, and the offset of the content that puts it where it was.</summary>
public sealed record ScrollPosition(int scrolToIndex, float contentOffset);

/// <summary>
/// A long list that keeps only the cells in view. Cells may differ in size: each is measured after it was filled. The list never knows
/// the data; call <see cref="RefreshContent()"/> when it has changed. <see cref="ListPieces"/> puts one into a template.
/// </summary>
public sealed partial class InfiniteScroll : ScrollView, IUpdate, ILocalised
{
    ScrollPosition? historyData;
    int delayedRefreshIndex;

    public bool InitializeOnStart { get; set; } = true;

    /// <summary>The object that carries the <see cref="IContentFiller"/>.</summary>
    public SceneObject? ContentFillerSceneObject { get; set; }

    public IContentFiller? ContentFillerInterface { get; private set; }

    public ScrollDirection ScrollDir { get; set; }
    public VerticalAnchor VerticalAnchor { get; set; } = VerticalAnchor.Top;
    public HorizontalAnchor HorizontalAnchor { get; set; } = HorizontalAnchor.Left;

    /// <summary>Only the two sides along the list count.</summary>
    public Margins Padding { get; set; }

    public float Spacing { get; set; }

    /// <summary>The list goes on beyond both ends, and the source wraps the indices round.</summary>
    public bool IsEndless { get; set; }

    public bool Initialized { get; private set; }

    /// <summary>The next frame refreshes the cells.</summary>
    public bool MarkForRefresh { get; set; }

    /// <summary>The padding at the edge where the list begins.</summary>
    public float PaddingBegin => PaddingAt(lowerEnd: Growth > 0);

    public float PaddingEnd => PaddingAt(lowerEnd: Growth < 0);

    public UiRect Rect => (UiRect)Transform;

    /// <summary>False without a source. The first cells come a frame later.</summary>
    public bool Initialize()
    {
        if (Initialized)
            return true;
        if (ContentFillerSceneObject == null)
            return Fail("ListScrollRect does not have an Content Filler Interface object attached to it.");
        if (ContentFillerSceneObject.Get<IContentFiller>() is not { } filler)
            return Fail("ListScrollRect could not find a component on the Content Filler Interface object that implements the IContentFiller.");

        Initialized = true;
        ContentFillerInterface = filler;
        itemCount = filler.GetItemCount();
        Moved.Add(_ => Scrolled());
        Scrollbar?.Changed.Add(FollowScrollbar);
        poolContainer = UiRect.New("PooledObjs", Transform).Fill();
        poolContainer.Object.Active = false;
        SwitchOffOnContent<LayoutGroup>("layout");
        SwitchOffOnContent<SizeFitter>("size");
        AnchorAtStart(Content);
        RebuildContent(0f);
        Content.Object.Add<InfiniteScrollHelper>().Setup(this);
        return true;
    }

    /// <summary>Fills the cells anew; what is in view stays where it is.</summary>
    public void RefreshContent() => RefreshContent(null);

    public void RefreshContent(ScrollPosition? scrollPosition)
    {
        if (!WasInitialized())
            return;

        var (index, offset) = scrollPosition ?? GetCurrentScrollPosition();
        RefreshContent(index, offset);
    }

    public void RefreshContent(int startListPosition)
    {
        if (WasInitialized())
            RefreshContent(startListPosition, 0);
    }

    public void RefreshContent(Margins padding, float spacing)
    {
        Padding = padding;
        Spacing = spacing;
        RefreshContent();
    }

    /// <summary>Fills the cells anew, beginning with an item. An index beyond the end shows the end.</summary>
    /// <param name="contentOffset">By how much the content is moved up, or to the right.</param>
    public void RefreshContent(int itemIndex, float contentOffset)
    {
        if (ContentFillerInterface == null)
            return;

        animatedScroll = null;
        ReturnAllToPool();
        var countBefore = itemCount;
        itemCount = ContentFillerInterface.GetItemCount();
        haveItemsMoved = itemCount != countBefore;
        var isBeyondEnd = !IsEndless && itemIndex >= itemCount;
        if (isBeyondEnd)
            itemIndex = itemCount - 1;

        ShiftView((isBeyondEnd || itemCount == 0 ? 0 : -Growth * contentOffset) - ViewStart);
        if (itemCount == 0 || Generate(itemIndex) is not { } cell)
        {
            Content.SetSize(Axis, PaddingBegin + PaddingEnd);
            return;
        }

        Place(cell, RoomBefore(itemIndex));
        visible.Add(cell);
        ScrollBy(0);
        CentreIfShort();
        haveItemsMoved = false;
    }

    /// <summary>Throws all cells away, and makes new ones after so many seconds or in the next frame.</summary>
    public void RebuildContent(float animationTime)
    {
        if (!ActiveAndEnabled || !WasInitialized())
            return;

        foreach (var cell in visible.Concat(pooled))
            Scene.Destroy(cell.Rect.Object);
        visible.Clear();
        pooled.Clear();
        if (Axis == 1)
            Vertical = true;
        else
            Horizontal = true;
        AnchorAtStart(Content);
        animatedScroll = null;
        isAwaitingRefresh = true;
        StartRoutine(DelayedRefresh(animationTime));
    }

    public void RebuildContent(IContentFiller contentFiller)
    {
        ContentFillerInterface = contentFiller;
        RebuildContent(0f);
    }

    public void RebuildContent(Margins padding, float spacing)
    {
        Padding = padding;
        Spacing = spacing;
        RebuildContent(0f);
    }

    /// <summary>Turns the list. Whether it can be moved across its direction stays as it was.</summary>
    public void RebuildContent(ScrollDirection scrollDir)
    {
        var movesAcross = Axis == 1 ? Horizontal : Vertical;
        ScrollDir = scrollDir;
        Content.Object.Get<InfiniteScrollHelper>()?.SetScrollDirection(scrollDir);
        RebuildContent(0f);
        if (Axis == 1)
            Horizontal = movesAcross;
        else
            Vertical = movesAcross;
    }

    public void RebuildContent(ScrollDirection scrollDir, Margins padding, float spacing)
    {
        Padding = padding;
        Spacing = spacing;
        RebuildContent(scrollDir);
    }

    public void RebuildContent(IContentFiller contentFiller, ScrollDirection scrollDir, Margins padding, float spacing)
    {
        ContentFillerInterface = contentFiller;
        RebuildContent(scrollDir, padding, spacing);
    }

    /// <summary>Shows an item flush with the edge where the list begins, as far as the list's end allows.</summary>
    public void GoToListItem(int itemIndex) => GoToListItem(new ScrollPosition(itemIndex, -Growth * RoomBefore(itemIndex)));

    /// <summary>Shows an item with so many others before it; nothing happens when there are fewer.</summary>
    public void GoToListItem(int itemIndex, int offset)
    {
        if (Initialize() && itemIndex >= offset)
            GoToListItem(itemIndex - offset);
    }

    public void GoToListItem(ScrollPosition position)
    {
        if (!Initialize())
            return;

        RefreshContent(position.scrolToIndex, position.contentOffset);
        // The refresh that follows a rebuild would lead back to the first item.
        isAwaitingRefresh = false;
    }

    public ScrollPosition SaveScrollPosition() => historyData = GetCurrentScrollPosition();

    public void ClearPositionHistory() => historyData = null;

    /// <summary>Goes back to the position that was saved, if any.</summary>
    public void UpdatePosition()
    {
        if (historyData != null)
            GoToListItem(historyData);
    }

    /// <summary>The item with which the list begins after its next rebuild.</summary>
    public void SetScrollIndexOnDelayedRefreshContent(int scrollIndex) => delayedRefreshIndex = scrollIndex;

    public List<int> GetVisibleIndexList() => visible.ConvertAll(cell => cell.Index);

    public void Update()
    {
        if (MarkForRefresh && !isAwaitingRefresh)
            RefreshContent();
        MarkForRefresh = false;
        StepAnimatedScroll();
        ShowScrollbar();
    }

    /// <summary>Other words take other room.</summary>
    public void OnLanguageChanged() => MarkForRefresh = true;

    protected override void OnStart()
    {
        if (InitializeOnStart)
            Initialize();
    }

    /// <summary>Switching off ends routines, so a refresh that was still to come is asked for again.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (Initialized && (isAwaitingRefresh || visible.Count == 0))
            RebuildContent(0f);
    }

    /// <summary>If the list is not initialised yet, this does it, and the cells then come by themselves.</summary>
    bool WasInitialized()
    {
        if (Initialized)
            return true;

        Initialize();
        return false;
    }

    IEnumerator<Wait> DelayedRefresh(float seconds)
    {
        yield return seconds > 0 ? Wait.RealSeconds(seconds) : Wait.Frame;
        if (!isAwaitingRefresh)
            yield break;

        isAwaitingRefresh = false;
        RefreshContent(delayedRefreshIndex, 0);
        delayedRefreshIndex = 0;
    }

    ScrollPosition GetCurrentScrollPosition()
    {
        if (visible.Count == 0)
            return new(0, 0);

        var cell = visible.Find(cell => cell.Start >= ViewStart - Tolerance) ?? visible[0];
        return new(cell.Index, -Growth * (ViewStart - cell.Start + RoomBefore(cell.Index)));
    }

    float PaddingAt(bool lowerEnd) => Axis == 1 ? (lowerEnd ? Padding.Bottom : Padding.Top) : (lowerEnd ? Padding.Left : Padding.Right);

    void SwitchOffOnContent<T>(string what) where T : Component
    {
        if (Content.Object.Get<T>() is not { } rival)
            return;

        Log.Write(LogType.Warning, $"The list controls the {what} of its content: its {rival.GetType().Name} is being disabled.", this);
        rival.Enabled = false;
    }

    bool Fail(string message)
    {
        Log.Write(LogType.Error, message, this);
        return false;
    }
}
