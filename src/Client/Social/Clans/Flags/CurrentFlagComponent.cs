using System.Numerics;
using Game.UI;
using Platform;

namespace Game.Social;

/// <summary>The flag editor's preview: the chosen shield, swaying. Its sign is a flat picture that the editor lays over it.</summary>
public sealed class CurrentFlagComponent : RawImageObjectHelper, IUpdate
{
    const float SwayDegrees = 24, SwaySpeed = 1.3f;

    [Inject] readonly FormsForFlagsPreset preset = null!;

    readonly Dictionary<int, FlagShieldComponent> forms = [];
    FlagShieldComponent? current;

    /// <summary>From -1 to 1, to the right.</summary>
    public static float Sway => MathF.Sin(Clock.RealNow * SwaySpeed);

    public static CurrentFlagComponent Template() => Templates.Local(nameof(CurrentFlagComponent), () =>
    {
        var preview = new SceneObject("ClanFlag");
        AddCamera(preview, new Vector3(0, 0, -3.2f));
        return preview.Add(new CurrentFlagComponent()).Object;
    }).Get<CurrentFlagComponent>()!;

    /// <summary>An unknown form shows no shield.</summary>
    public void OnChangeForm(int id)
    {
        if (!forms.ContainsKey(id) && preset.HasForm(id))
            forms[id] = Show(preset.GetFormById(id)!, Transform);
        current = forms.GetValueOrDefault(id);
        foreach (var shield in forms.Values)
            shield.Object.Active = shield == current;
        Update();
    }

    public void OnChangeColor(int index) => current?.ChangeColor(preset.GetColor(index));

    public void Update() => current?.Transform.LocalEuler = new(0, 180 - SwayDegrees * Sway, 0);
}
