using System.Numerics;

namespace Platform;

/// <summary>A button that belongs to a page and shows whether it is the current one.</summary>
public interface IPageButton { void AnimateOnValueChanged(bool isCurrent); }

/// <summary>
/// Pages side by side, each as large as the strip; one shows. The current page changes when the movement to it has ended, since code that
/// goes to a page prepares it in between.
/// </summary>
public class PageStrip : Component, IDragBegun, IDragged, IDragEnded, IDragChooser, IResized, ILateUpdate
{
    /// <summary>Seconds that a page takes to come to rest, and the part of a page that a drag must cover.</summary>
    const float SnapSeconds = 0.28f;
    const float NextPagePart = 0.2f;
    const float FlickSpeed = 900;

    /// <summary>How much of the measured speed each frame of a drag takes over from the one before.</summary>
    const float Smoothing = 0.6f;

    float position, from, started, dragStart, speed;
    int target, arranged, draggedInFrame;
    bool isMoving, isDragging, isReady;

    /// <summary>Holds the pages; the strip moves it.</summary>
    public UiRect Content { get; set; } = null!;

    /// <summary>In their order from the left.</summary>
    public List<SceneObject> Pages { get; } = [];

    public int StartPage { get; set; }

    /// <summary>Before the first layout it is the page to start with.</summary>
    public int CurrentPage { get => isReady ? field : StartPage; private set; }

    /// <summary>The buttons of the pages: one for each, or none at all.</summary>
    public List<IPageButton> Buttons { get; } = [];

    /// <summary>A movement begins, by the player or by code.</summary>
    public UiEvent ChangeStarted { get; } = new();

    /// <summary>It is on its way to another page: by a button, by code, or by a drag that went far enough.</summary>
    public UiEvent<int> PageChosen { get; } = new();
    public UiEvent<int> PageChanged { get; } = new();

    /// <summary>The movement has ended, on the same page or on another one.</summary>
    public UiEvent<int> ChangeEnded { get; } = new();

    float Width => ((UiRect)Transform).Size.X;

    /// <summary>Moves to a page; before the strip was first laid out it is there at once.</summary>
    public void GoTo(int page)
    {
        page = Math.Clamp(page, 0, Math.Max(0, Pages.Count - 1));
        if (!isReady)
        {
            StartPage = page;
            return;
        }
        if (page == target && (isMoving || page == CurrentPage))
            return;

        Begin();
        // Code takes the strip out of the player's hand.
        isDragging = false;
        MoveTo(page);
    }

    public void OnDragBegun(PointerInfo pointer)
    {
        Begin();
        isDragging = true;
        dragStart = position - PartOf(pointer);
        speed = 0;
    }

    public void OnDragged(PointerInfo pointer)
    {
        if (!isDragging)
            return;

        var before = position;

        // Beside the first and the last page there is nothing to see.
        position = Math.Clamp(dragStart + PartOf(pointer), 0, Pages.Count - 1);
        if (Clock.RealFrameTime > 0)
            speed = float.Lerp((position - before) * Width / Clock.RealFrameTime, speed, Smoothing);
        draggedInFrame = Clock.Frame;
        Place();
    }

    public void OnDragEnded(PointerInfo pointer)
    {
        if (!isDragging)
            return;

        isDragging = false;
        var moved = position - CurrentPage;
        var isFlick = MathF.Abs(speed) > FlickSpeed && MathF.Sign(speed) == MathF.Sign(moved);
        var step = MathF.Abs(moved) > NextPagePart || isFlick ? MathF.Sign(moved) : 0;
        MoveTo(Math.Clamp(CurrentPage + step, 0, Pages.Count - 1));
    }

    public void LateUpdate()
    {
        if (!isReady)
        {
            if (Pages.Count == 0 || Width <= 0)
                return;

            isReady = true;
            position = target = Math.Clamp(StartPage, 0, Pages.Count - 1);
            Arrange();
            Arrive(isFirst: true);
            return;
        }
        if (arranged != Pages.Count)
            Arrange();

        // Held still, which is no flick any more.
        if (isDragging && draggedInFrame != Clock.Frame)
            speed *= Smoothing;
        if (!isMoving || isDragging)
            return;

        var done = Math.Clamp((Clock.RealNow - started) / SnapSeconds, 0, 1);
        position = from + (target - from) * Ease.OutCubic.At(done);
        Place();
        if (done < 1)
            return;

        isMoving = false;
        Arrive(isFirst: false);
    }

    public void OnResized()
    {
        if (isReady)
            Arrange();
    }

    /// <summary>A drag ends with it; the strip is at rest when it comes back.</summary>
    protected override void OnDisabled()
    {
        if (isDragging)
            MoveTo(CurrentPage);
        isDragging = false;
    }

    bool IDragChooser.TakesDrag(Vector2 way) => Pages.Count > 1 && MathF.Abs(way.X) > MathF.Abs(way.Y);

    float PartOf(PointerInfo pointer) => -((UiRect)Transform).FromScreen(pointer.Position).X / Math.Max(1, Width);

    void Begin()
    {
        if (!isMoving && !isDragging)
            ChangeStarted.Raise();
    }

    void MoveTo(int page)
    {
        isMoving = true;
        target = page;
        from = position;
        started = Clock.RealNow;
        ShowButtons();
        if (page != CurrentPage)
            PageChosen.Raise(page);
    }

    void ShowButtons()
    {
        for (var i = 0; i < Buttons.Count; i++)
            Guard.Run(Buttons[i].AnimateOnValueChanged, i == target);
    }

    void Arrive(bool isFirst)
    {
        if (target != CurrentPage || isFirst)
        {
            CurrentPage = target;
            ShowButtons();
            PageChanged.Raise(CurrentPage);
        }
        if (!isFirst)
            ChangeEnded.Raise(CurrentPage);
    }

    /// <summary>Puts the pages side by side.</summary>
    void Arrange()
    {
        arranged = Pages.Count;
        Content.Fill();
        for (var i = 0; i < Pages.Count; i++)
            ((UiRect)Pages[i].Transform).Fill(new Margins(i * Width, 0, -i * Width, 0));
        Place();
    }

    void Place() => Content.Anchored = new Vector2(-position * Width, 0);
}
