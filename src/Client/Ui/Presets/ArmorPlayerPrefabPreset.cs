using Game.Worlds.Components;
using Game.Worlds.ViewTemplates;
using Kalvo.Engine.Descriptions.Armors;
using Platform;

namespace Game.UI.Presets;

/// <summary>The hero as the menus show her, for each kind of armour.</summary>
public sealed class ArmorPlayerPrefabPreset
{
    /// <summary>None when there is no template, and when the token was cancelled meanwhile.</summary>
    public async Task<PlayerUIViewComponent?> GetBigPrefab(ArmorType kind, CancellationToken token)
    {
        var template = await Resources.BuiltIn.LoadLater<SceneObject>(HeroTemplates.MenuPath(kind));
        return token.IsCancellationRequested ? null : template?.Get<PlayerUIViewComponent>();
    }
}
