using System.Diagnostics.CodeAnalysis;
using Shared.Types.Dtos;

namespace Game.Shop;

/// <summary>Goods that were paid for, but came when nobody waited for them any more. They are the player's already; the lobby shows them.</summary>
public sealed class LateGoodsController : Controller
{
    readonly Queue<InventoryDeltaDto> arrived = [];
    Signal onArrived = null!;

    public ISignalSubsribe OnArrived => onArrived;

    public void Add(InventoryDeltaDto? goods)
    {
        arrived.Enqueue(goods ?? new());
        onArrived.Fire();
    }

    /// <summary>The next ones that were not shown yet.</summary>
    public bool Take([NotNullWhen(true)] out InventoryDeltaDto? goods) => arrived.TryDequeue(out goods);

    protected override void OnPreinitialize() => onArrived = new(Lifetime);
}
