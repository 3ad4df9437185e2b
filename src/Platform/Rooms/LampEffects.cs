using System.Numerics;
using Platform.Effects;

namespace Platform.Rooms;

/// <summary>Plays the effects of a room's lamps, such as flames and halos, wherever such a lamp stands.</summary>
public sealed class LampEffects(Room room) : Component, IUpdate
{
    int shownVersion = -1;

    /// <summary>Whether they go on while the battle stands still.</summary>
    public bool RealTime { get; init; }

    public void Update()
    {
        if (shownVersion == room.Version || room.Style is not { } style)
            return;

        shownVersion = room.Version;
        foreach (var old in Transform.Children)
            Scene.Destroy(old.Object);

        var props = new Scenery(room).Props;
        foreach (var lamp in style.Lamps.Where(lamp => lamp.Effect != null))
            foreach (var (_, place) in props.Where(prop => prop.Model.Name == lamp.Model))
                Light(lamp.Effect!, place);
    }

    void Light(string name, Matrix4x4 place)
    {
        var effect = EffectBook.Standard.Make(name).Get<Effect>()!;
        effect.RealTime = RealTime;
        effect.Transform.SetParent(Transform, keepWorld: false);
        if (Matrix4x4.Decompose(place, out var size, out var turn, out var foot))
            (effect.Transform.LocalPosition, effect.Transform.LocalRotation, effect.Transform.LocalScale) = (foot, turn, size);
    }
}
