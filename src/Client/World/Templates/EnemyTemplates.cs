using System.Numerics;
using Game.Utils.ExtensionMethods;
using Game.Worlds.Components.Enemies;
using Platform;
using Platform.Models;
using static Game.AudioId;
using static Game.Worlds.Components.Enemies.EnemyType;
using static Game.Worlds.ViewTemplates.ViewTemplate;
using BodyMaterial = Game.Worlds.Components.Enemies.EnemyType;

namespace Game.Worlds.ViewTemplates;

/// <summary>
/// Makes the view of an enemy or a pet from the figure of the same name. Any figure will do; the table says what a figure can't tell about
/// itself, and one that is not in it is soft and silent.
/// </summary>
static class EnemyTemplates
{
    const string Saw = "whirlblade";
    const float PetSize = 0.66f;

    static readonly Cue hop = new("JumpOut", None, "hop"), bossDeath = new("Death", Explosion, "boss-death"),
        roar = new("AttackUltimate", Boss_entrance, "roar");

    static readonly Dictionary<string, Traits> traits = new()
    {
        ["plumdrop"] = new(Soft, hop),
        ["plumling"] = new(Soft, hop),
        ["plumdame"] = new(Soft, hop),
        ["leapling"] = new(Soft, hop, new("JumpIn", Bite)),
        ["rattleshot"] = new(Wood),
        ["mossfist"] = new(Stone),
        ["reedsnap"] = new(Soft, new("TeleportationBegin", None, "hop"), new("TeleportationEnd", Unhide, "hop")),
        ["shellback"] = new(Wood, new Cue("AttackSpecial", StumpJump, "hop")),
        ["hexcap"] = new(Soft, new("TeleportationBegin", WindAttack), new("TeleportationEnd", Unhide)),
        ["cinderling"] = new(Soft, hop),
        ["ashhound"] = new(Soft, new Cue("Attack", DogCharge)),
        ["bolthead"] = new(Metal),
        ["glassgaze"] = new(Stone),
        ["ironwarden"] = new(Metal, new Cue("Attack", WeaponSwing)),
        ["sprungspear"] = new(Metal, new Cue("JumpIn", None, "mark-spears")),
        ["kingdrop"] = new(Soft, bossDeath, roar, new("JumpOut", StumpJump, "landing"), new("HardJumpBegin", Boss_jump_start),
            new("HardJumpEnd", None, "boss-landing")),
        ["cinderclaw"] = new(Soft, bossDeath, roar, new("AttackSpecial", DogCharge)),
        ["mirematron"] = new(Wood, bossDeath, roar, new("TeleportationBegin", WindAttack, "landing"), new("TeleportationEnd", Unhide, "landing")),
        ["kilnheart"] = new(Metal, bossDeath, roar),
    };

    /// <summary>The figures of the characters whom the hero meets, and who greet her.</summary>
    static readonly string[] characters = ["dawnkeeper", "peddler", "duskbroker", "wheelwright", "guide"];

    public static string Register(string path, string figure) => RegisterPooled(path, () => Build(figure));

    /// <summary>Smaller than any monster, and with the ring that all who are on the hero's side have.</summary>
    public static string RegisterPet(string path, string figure) => RegisterPooled(path, () =>
    {
        var view = Build(figure);
        view.Skin!.Transform.LocalScale = new Vector3(PetSize);
        view.Object.Add(new PetFlightComponent { Figure = view.Skin.Transform, Ring = view.Transform.AddEffect("pet-ring").Transform });
        return view;
    });

    static LevelEnemyComponent Build(string name)
    {
        var root = new SceneObject(name).Transform;
        var skin = root.AddModel(name);
        var model = skin.Model!;
        skin.Object.Add<EnemiesAnimatorEventHandlerComponent>();

        var own = traits.GetValueOrDefault(name) ?? new Traits(Soft);
        var view = name == Saw ? AddRail(root, skin.Transform) : characters.Contains(name) ? AddGreeting(root, name, model) : new LevelEnemyComponent();
        view.Skin = skin;
        view.HideObject = skin.Object;
        view.Animator = skin.Object.Add(new Animator { Plan = model.Plan });
        view.CurrentType = own.Body;
        view.Cues = own.Cues.ToDictionary(
            cue => cue.Trigger, cue => new AnimationCue(cue.Sound, cue.Effect == null ? null : root.AddEffect(cue.Effect, isActive: false)));
        view.Bulk = MathF.Max(1, WidthOf(model) * 0.72f);
        view.Height = HeightOf(model);
        view.Body = model.BoneNumber("body");
        view.LifeBarAnchor = root.AddChild("LifeBarAnchor");
        return root.Object.Add(view);
    }

    static LevelSawComponent AddRail(Transform root, Transform blade) => new()
    {
        FixedRotation = true,
        Pivot = blade,
        StartCap = root.AddModel("whirlblade-end").Transform,
        Middle = root.AddModel("whirlblade-rail").Transform,
        EndCap = root.AddModel("whirlblade-end").Transform,
    };

    static LevelInteractiveNpcComponent AddGreeting(Transform root, string name, Model model) => new()
    {
        DialogAnchor = root.AddChild("DialogAnchor", new Vector3(0, HeightOf(model) + 0.9f, 0)),
        GreetingTerm = $"Greeting_{name}",
    };

    static float HeightOf(Model model) => model.Mesh.Upper.Y * model.Size;

    static float WidthOf(Model model) => MathF.Min(model.Mesh.Upper.X - model.Mesh.Lower.X, model.Mesh.Upper.Y) * model.Size;

    /// <summary>The sound and the effect that come with a trigger.</summary>
    sealed record Cue(string Trigger, AudioId Sound, string? Effect = null);

    sealed record Traits(BodyMaterial Body, params Cue[] Cues);
}
