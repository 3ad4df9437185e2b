using System.Numerics;
using Game.Utils.ExtensionMethods;
using Game.Worlds.Components;
using Platform;
using Platform.Effects;
using Platform.Models;

namespace Game.Worlds.ViewTemplates;

/// <summary>The pieces of which the templates of a battle's views are made.</summary>
static class ViewTemplate
{
    /// <summary>The rotation that turns a flat thing towards the battle's camera, which looks down by 55 to 65 degrees.</summary>
    public static readonly Vector3 FacingCamera = new(58, 0, 0);

    /// <summary>Names a template and gives its path, which is also the id by which references find it.</summary>
    public static string Register(string path, Func<Component> build)
    {
        Templates.Register(path, _ => build().Object);
        return path;
    }

    /// <summary>
    /// Registers a pooled view. It is built inactive, so that a new copy goes through the same steps as one that is used again: it is
    /// placed, reset, and only then switched on.
    /// </summary>
    public static string RegisterPooled(string path, Func<MonoPoolItem> build) => Register(path, () =>
    {
        var view = build();
        view.Object.Active = false;
        return view;
    });

    /// <summary>Gives a view all particles and trails below it.</summary>
    public static T WithEffects<T>(this T view) where T : LevelActorComponent
    {
        view.ParticleSystems = view.Object.All<Particles>();
        view.TrailRenderers = view.Object.All<Trail>();
        return view;
    }

    public static T[] All<T>(this SceneObject root) where T : class
    {
        List<T> all = [];
        root.GetAll(all, Find.Children | Find.Inactive);
        return [.. all];
    }

    public static Model Model(string name) => ModelBook.Standard.Find(name) ?? throw new ArgumentException($"There is no model \"{name}\".");

    public static ModelRenderer AddModel(this Transform parent, string name, float size = 1)
    {
        var part = parent.AddChild(name);
        part.LocalScale = new Vector3(size);
        return part.Object.Add(new ModelRenderer { Model = Model(name) });
    }

    public static SceneObject AddEffect(this Transform parent, string name, bool isActive = true)
    {
        var effect = EffectBook.Standard.Make(name);
        effect.Active = isActive;
        parent.AddChild(effect.Transform);
        return effect;
    }

    /// <summary>A piece of interface that stands in the scene and faces the camera; 100 of its units are a cell.</summary>
    public static UiRect AddPlate(this Transform parent, string name, Vector3 place, float width, float height)
    {
        var plate = UiRect.New(name, parent.AddChild(name, place));
        plate.SizeDelta = new Vector2(width, height);
        plate.LocalScale = new Vector3(0.01f);
        plate.Parent!.LocalEuler = FacingCamera;
        return plate;
    }
}
