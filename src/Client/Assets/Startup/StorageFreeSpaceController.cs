using Platform;

namespace Game;

/// <summary>Checks that there is room for a download. When there is none, a popup lets the player only leave.</summary>
public sealed class StorageFreeSpaceController : Controller
{
    Signal onEnough = null!, onQuit = null!;
    NoEnoughSpacePopupComponent? instance;

    public ISignalSubsribe OnEnough => onEnough;
    public ISignalSubsribe OnQuit => onQuit;

    /// <summary>Only phones are measured.</summary>
    public bool IsEnoughSpace(int megabytes) => Device.Kind == DeviceKind.Desktop || megabytes < Folders.FreeMegabytes;

    public void CheckFreeSpace(int megabytes)
    {
        if (IsEnoughSpace(megabytes))
        {
            onEnough.Fire();
            return;
        }

        if (instance.Live() != null)
            return;

        instance = Scene.Create(Resources.BuiltIn.Need<NoEnoughSpacePopupComponent>(NoEnoughSpacePopupComponent.Path));
        instance.Show(new(MissingMegabytes: megabytes - Folders.FreeMegabytes + 1, OnQuitClick: onQuit.Fire));
    }

    protected override void OnPreinitialize()
    {
        onEnough = new(Lifetime);
        onQuit = new(Lifetime);
    }

    protected override void OnDispose() => Scene.Destroy(instance.Live()?.Object);
}
