/*
 * Shows a system dialog with three answers, and adds a component that dismisses it on being
 * destroyed, so that it does not outlast the scene.
 */
using Platform;

namespace Visual.Scenes;

/// <summary>A question of the system.</summary>
sealed class Question : VisualScene
{
    sealed class Ending : Component
    {
        protected override void OnDestroyed() => Dialogs.Dismiss();
    }

    public override void Build()
    {
        new SceneObject("Ending").Add<Ending>();
        Dialogs.Show("Store", "A bag of gems for 0.99 USD. How does the purchase end?", null, ("Buy", null), ("Payment declined", null), ("Cancel", null));
    }
}
