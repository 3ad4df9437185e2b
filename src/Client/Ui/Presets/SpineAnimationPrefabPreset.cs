using Platform;

namespace Game.UI.Presets;

public enum SpineAnimation { TriggeredOfferChapterBack1 = 0, TriggeredOfferChapterBack2 = 1, TriggeredOfferChapterBack3 = 2, TriggeredOfferChapterBack4 = 3 }

/// <summary>The templates of the moving pictures behind offers.</summary>
public sealed class SpineAnimationPrefabPreset
{
    /// <param name="Prefab">The template's resource path.</param>
    public sealed record SpineAnimationPrefab(SpineAnimation Kind, string Prefab);

    public List<SpineAnimationPrefab> Prefabs { get; } = [];

    /// <summary>None for a kind that is not listed, and when the token was cancelled meanwhile.</summary>
    public async Task<SceneObject?> GetSpinePrefab(SpineAnimation kind, CancellationToken token)
    {
        if (Prefabs.Find(entry => entry.Kind == kind) is not { } entry)
            return null;

        var template = await Resources.BuiltIn.LoadLater<SceneObject>(entry.Prefab);
        return token.IsCancellationRequested ? null : template;
    }
}
