using System.Numerics;
using Game.UI.Base.Components;
using Platform;

namespace Game.UI;

/// <summary>Makes a cell for each item of a list.</summary>
public abstract class ACollectionBinder : AValueBinder<Collection>
{
    public Transform? Container { get; init; }

    /// <summary>The template of a cell.</summary>
    public SceneObject? Prefab { get; set; }

    /// <summary>Whether only one cell is placed in each frame.</summary>
    public bool ByFrame { get; set; }

    /// <summary>A fill begins.</summary>
    public UiEvent OnBegin { get; } = new();

    /// <summary>A fill has placed its last cell.</summary>
    public UiEvent OnComplete { get; } = new();

    /// <summary>The fill that goes on from frame to frame, if there is one.</summary>
    protected Routine? RunningFill { get; set; }

    /// <summary>For the cells that are made from now on.</summary>
    public void SetPrefab(SceneObject prefab) => Prefab = prefab;

    public override void Bind(bool init)
    {
        if (Container != null && Prefab != null)
            FillItems();
    }

    public void FillItems()
    {
        OnBegin.Raise();
        RunningFill?.Stop();
        Display(Value);
    }

    protected override void Remember(Collection value) => base.Remember(new Collection(value.IsEmpty ? Array.Empty<object>() : value.ToArray()));

    protected SceneObject Create(SceneObject template, Transform parent)
    {
        var made = Scene.Create(template, parent);
        made.Transform.LocalScale = Vector3.One;
        Object.Get<UIView>(Find.Parents | Find.Inactive)?.InjectParts(made);
        return made;
    }
}
