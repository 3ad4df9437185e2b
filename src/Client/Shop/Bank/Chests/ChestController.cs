namespace Game.Shop;

/// <summary>Passes on that a chest button was pressed.</summary>
public sealed class ChestController : Controller
{
    Signal onChestMustOpen = null!;

    public ISignalSubsribe OnChestMustOpen => onChestMustOpen;

    public void ClickOpenBox() => onChestMustOpen.Fire();

    protected override void OnPreinitialize() => onChestMustOpen = new(Lifetime);
}
