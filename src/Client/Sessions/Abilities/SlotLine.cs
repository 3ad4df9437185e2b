using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>One picture of a reel.</summary>
public sealed class SlotElement : Component
{
    public required Image Image { get; init; }

    /// <summary>From 0 at rest to 1 at full speed, where the picture is drawn out into a streak.</summary>
    public float SpeedEffectFactor { set => Transform.LocalScale = new Vector3(1 - 0.15f * value, 1 + 0.5f * value, 1); }
}

/// <summary>
/// The reel of a slot machine, which runs in real time. A few elements go round and round and take the next sprite whenever they come
/// in at the top. Its position counts in cycles: after one, every element is where it was.
/// </summary>
public sealed class SlotLine : Component
{
    const int ElementCount = 3;
    const float ElementStep = 176, ElementSize = 120, CycleHeight = ElementCount * ElementStep;
    const float MaxSpeed = 7, SlowDownTime = 0.5f;

    static readonly Curve alphaCurve = Curve.Straight((0, 0.2f), (0.17f, 0.55f), (0.5f, 1), (0.83f, 0.55f), (1, 0.2f));

    SlotElement[] elements = [];
    Sprite?[] pool = [];
    float cyclePoint;
    int targetIndex = -1;
    Lifetime lifetime = null!;
    Lifetime.Definition? spin;
    Signal onSlotStopped = null!;

    public float AccelerationTime { get; set; } = 1;
    public ISignalSubsribe OnSlotStopped => onSlotStopped;

    /// <summary>What shows in the middle of the reel.</summary>
    public Sprite? Middle => elements.MinBy(element => MathF.Abs(element.Image.Rect.Anchored.Y))!.Image.Sprite;

    int TopElement => Enumerable.Range(0, ElementCount).MinBy(element => (Factor(element) + cyclePoint) % 1);

    /// <summary>Fills a well with a reel.</summary>
    public static SlotLine Add(UiRect well)
    {
        well.Object.Add(new Mask { Padding = new Margins(10) });
        var images = Enumerable.Range(0, ElementCount).Select(_ => well.AddPart("Element").Object.Add(new Image { IsHitTarget = false, Enabled = false }));
        var line = new SlotLine
        {
            elements = [.. images.Select(
                image => image.Anchor(Alignment.Centre, 0, 0, ElementSize, ElementSize).Object.Add(new SlotElement { Image = image }))],
        };
        well.AddPicture("reel/shade").Fill();
        return well.Object.Add(line);
    }

    public void Initialize(Lifetime lifetime)
    {
        this.lifetime = lifetime;
        onSlotStopped = new(lifetime);
    }

    /// <summary>Starts anew with these sprites, and runs until it is told where to <see cref="Stop"/>.</summary>
    public void Spin(IEnumerable<Sprite?> sprites)
    {
        pool = [.. sprites];
        targetIndex = -1;
        SetInPosition(0);
        spin?.Terminate();
        spin = lifetime.DefineNested();
        if (StartRoutine(Run()) is { } routine)
            spin.Lifetime.AddAction(routine.Stop);
    }

    public void Stop(int index) => targetIndex = index;

    /// <summary>How far down its cycle an element stands while the reel is at 0.</summary>
    static float Factor(int element) => (element + 0.5f) / ElementCount;

    int SpriteIndex(int element) => (((int)(Factor(element) + cyclePoint) + 1) * ElementCount - 1 - element) % pool.Length;

    IEnumerator<Wait> Run()
    {
        for (var elapsed = 0f; elapsed <= AccelerationTime; elapsed += Clock.RealFrameTime)
        {
            Move(MaxSpeed * Ease.OutCubic.At(elapsed / AccelerationTime));
            yield return Wait.Frame;
        }

        while (SpriteIndex(TopElement) != targetIndex)
        {
            Move(MaxSpeed);
            yield return Wait.Frame;
        }

        // The element at the top goes on to the middle.
        var start = cyclePoint;
        var end = (int)(start - (1 - Factor(ElementCount - 1))) + (1 - Factor(TopElement)) + 0.5f;
        for (var elapsed = 0f; elapsed < SlowDownTime; elapsed += Clock.RealFrameTime)
        {
            var share = Ease.OutBack.At(elapsed / SlowDownTime);
            SetInPosition(float.Lerp(start, end, share));
            ShowSpeed(MaxSpeed * MathF.Max(0, 1 - share));
            yield return Wait.Frame;
        }

        ShowSpeed(0);
        SetInPosition(end);
        onSlotStopped.Fire();
    }

    void Move(float speed)
    {
        // A long frame must not skip a sprite: at a steady low rate it could be the target every time round.
        const float longestStep = 0.95f / ElementCount;
        SetInPosition(cyclePoint + MathF.Min(speed * Clock.RealFrameTime, longestStep));
        ShowSpeed(speed);
    }

    void ShowSpeed(float speed)
    {
        foreach (var element in elements)
            element.SpeedEffectFactor = speed / MaxSpeed;
    }

    void SetInPosition(float position)
    {
        cyclePoint = position;
        for (var i = 0; i < ElementCount; i++)
        {
            var image = elements[i].Image;
            var down = (Factor(i) + position) % 1;
            image.Sprite = pool[SpriteIndex(i)];
            image.Enabled = image.Sprite != null;
            image.Rect.Anchored = new(0, (0.5f - down) * CycleHeight);
            image.Colour = Colour.White.Fade(alphaCurve.At(down));
        }
    }
}
