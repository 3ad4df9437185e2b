using System.Globalization;
using System.Numerics;
using Platform;
using Platform.Rooms;

namespace Game.Worlds.Components;

/// <summary>The room of a level with its surroundings and its gate. One serves all levels of a chapter, and is resized for each.</summary>
public sealed class LevelEnvironmentComponent : MonoPoolItem
{
    Lifetime.Definition? lifetimeDefinition;
    Signal? onReady;

    public bool IsPerspective { get; init; } = true;
    public LevelEnvironmentElementComponent[] Elements { get; init; } = [];

    /// <summary>What the camera may show at most, on each side.</summary>
    public Transform TopCornet { get; init; } = null!;

    public Transform BotCorner { get; init; } = null!;
    public Transform LeftCornet { get; init; } = null!;
    public Transform RightCorner { get; init; } = null!;

    public Label LevelText { get; init; } = null!;
    public SceneObject BossIcon { get; init; } = null!;

    /// <summary>What the number or the boss's icon is written on.</summary>
    public SceneObject? Sign { get; init; }

    /// <summary>What shows only while the gate is open.</summary>
    public SceneObject? OpenedDoor { get; init; }

    public Animator? DoorAnimator { get; init; }
    public LevelEnvironmentYPositionComponent? YPositionComponent { get; init; }

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>From its first frame on.</summary>
    public bool IsReady { get; private set; }

    public ISignalSubsribe OnReady => onReady!;

    public void Init(Lifetime lifetime)
    {
        lifetimeDefinition = lifetime.DefineNested();
        onReady = new Signal(lifetimeDefinition.Lifetime);
    }

    public void SetSize(int width, int height)
    {
        (Width, Height) = (width, height);
        foreach (var element in Elements)
            element.SetSize(width, height);
    }

    /// <summary>The gate shows the level's number, or a skull when a boss waits behind it; for the number 0, neither.</summary>
    public void UpdateLevelText(int levelNumber, bool isBossLevel)
    {
        LevelText.Enabled = levelNumber > 0 && !isBossLevel;
        LevelText.Text = levelNumber.ToString(CultureInfo.InvariantCulture);
        BossIcon.Active = levelNumber > 0 && isBossLevel;
        Sign?.Active = levelNumber > 0;
    }

    public void OpenDoor() => SetDoor(isOpen: true);

    public void CloseDoor() => SetDoor(isOpen: false);

    public Vector3 GetYPosition(Vector3 position) => YPositionComponent?.GetY(position) ?? position;

    public override void Reset()
    {
        base.Reset();
        DoorAnimator?.Enabled = true;
        DoorAnimator?.ResetPose();
        CloseDoor();
    }

    protected override void OnStart()
    {
        IsReady = true;
        onReady?.Fire();
        CloseDoor();
    }

    protected override void OnDestroyed() => lifetimeDefinition?.Terminate();

    void SetDoor(bool isOpen)
    {
        OpenedDoor?.Active = isOpen;
        DoorAnimator?.Set(RoomStyle.Opened, isOpen);
    }
}
