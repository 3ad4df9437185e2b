using System.Numerics;
using Platform;

namespace Game.Worlds.Components;

/// <summary>Says what a dropped thing is, and follows it on the screen.</summary>
public sealed class LootTypeTextComponent : MonoPoolItem, ILateUpdate
{
    Transform? followed;
    Camera uiCamera = null!, worldCamera = null!;

    public Label LootTypeText { get; init; } = null!;
    public Vector3 BarOffset { get; init; }

    public void Init(string term, Transform followed, Camera uiCamera, Camera worldCamera)
    {
        LootTypeText.Text = ScriptLocalization.Get(term);
        this.followed = followed;
        this.uiCamera = uiCamera;
        this.worldCamera = worldCamera;
    }

    public void LateUpdate()
    {
        if (followed.Live() is { } loot)
            Transform.PlaceOver(loot.Position, worldCamera, uiCamera, BarOffset);
    }
}
