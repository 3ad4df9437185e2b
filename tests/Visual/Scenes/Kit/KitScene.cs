using Game.UI;
using Platform;

namespace Visual.Scenes;

/// <summary>Pieces of the kit in all their states, built and bound as a view would.</summary>
abstract class KitScene : VisualScene
{
    public override string Name => $"Kit{base.Name}";

    public sealed override void Build() => UiTemplate.Screen("Kit", "Default").AddPart("View").Fill().Attach(new View(this)).MakeBindReadyAndRebindAll();

    protected abstract void Build(UiRect root);

    protected static void Nothing() { }

    /// <summary>A row that leaves its pieces their own heights.</summary>
    protected static UiRect AddShelf(UiRect column, float spacing = 20)
    {
        var row = column.AddRow(spacing, Alignment.Centre);
        row.Object.Get<LineGroup>()!.Stretches = false;
        return row;
    }

    sealed class View(KitScene scene) : APropertyBindableBehaviour
    {
        protected override void Build(UiRect root) => scene.Build(root);
    }
}
