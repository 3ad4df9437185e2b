using Game.Worlds.ViewTemplates;
using Platform;
using Platform.Models;

namespace Game.Social;

/// <summary>One form of flag as a shield in 3D: a golden rim, and a field that takes the colour.</summary>
public sealed class FlagShieldComponent : Component
{
    ModelRenderer field = null!;

    public static FlagShieldComponent Template(int form) => Templates.Local($"FlagShield{form}", () =>
    {
        var root = new SceneObject("Shield");
        root.Transform.AddModel($"flag-rim-{form}").CastsShadow = false;
        var shield = new FlagShieldComponent { field = root.Transform.AddModel($"flag-field-{form}") };
        shield.field.CastsShadow = false;
        return root.Add(shield).Object;
    }).Get<FlagShieldComponent>()!;

    public void ChangeColor(Colour colour) => field.Material.Set("_Tint", colour);
}
