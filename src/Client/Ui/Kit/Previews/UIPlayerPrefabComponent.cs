/*
 * Builds and runs a preview in which a hero stands between two pets before a camera. One
 * Initialize reads the worn equipment and follows its changes, while the other shows types that it
 * is given. Both end in ShowArmor and ShowPet, which load a model when it is first needed, keep
 * it, and from then on only switch which model is active. These loads can overlap, so the wish is
 * kept in fields and read again after each wait. Destroying the component cancels the loads.
 */
using System.Numerics;
using Game.Descriptions;
using Game.UI.Presets;
using Game.Worlds.Components;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Weapons;
using Platform;

namespace Game.UI;

/// <summary>The hero of the menus, in her armour, with her weapon and her two pets.</summary>
public sealed class UIPlayerPrefabComponent : RawObjectController
{
    const float ZoomSeconds = 1;

    /// <summary>
    /// The camera's resting pose, in which Build places it and to which zooming out returns.
    /// </summary>
    static readonly Vector3 cameraPosition = new(0, 1.3f, -3.3f), cameraRotation = new(8, 0, 0);
    static readonly Vector3 zoomPosition = new(-0.5f, 1.05f, -3.05f), zoomRotation = new(2.5f, 9.3f, 0);
    /// <summary>
    /// Both the yaw with which Build places the hero and the one to which a zoom turns her back.
    /// </summary>
    static readonly Vector3 facing = new(0, 190, 0);

    /// <summary>Where a pet sits, with the models that were loaded for that place.</summary>
    sealed record PetPlace(Transform Root)
    {
        /// <summary>
        /// Each place has its own models, so the same pet worn twice is shown as two objects.
        /// </summary>
        public Dictionary<PetType, SceneObject> Models { get; } = [];
        /// <summary>
        /// The pet asked for last; a model that arrives late is shown only if it is still this one.
        /// </summary>
        public PetType Chosen { get; set; }
    }

    [Inject] readonly ArmorPlayerPrefabPreset playerPreset = null!;
    [Inject] readonly PetPrefabPreset petPreset = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly GDDescriptions descriptions = null!;

    readonly Dictionary<ArmorType, PlayerUIViewComponent> heroes = [];
    readonly CancellationTokenSource loads = new();
    Camera camera = null!;
    PetPlace firstPet = null!, secondPet = null!;
    /// <summary>
    /// The armour and weapon asked for last. Set both before calling ShowArmor, which takes no
    /// arguments and reads them again after its wait.
    /// </summary>
    ArmorType armorType;
    WeaponType weaponType;

    /// <summary>True when a zoom begins to turn the hero, false when she faces the camera again.</summary>
    public event Action<bool>? OnRootRotation;

    /// <summary>What the hero stands on; its rotation is her facing.</summary>
    public Transform Root { get; private init; } = null!;

    /// <summary>In a template: the hero's picture, best about 5 wide by 4 high. Dragging over it turns her.</summary>
    public static RawImageObjectSetter Add(UiRect parent)
    {
        var setter = RawImageObjectSetter.Add(parent, "HeroPreview", Build);
        // The part that takes the drag covers the middle 40% of the picture's width, from 0.3 to
        // 0.7, at full height.
        var handle = ((UiRect)setter.Transform).AddPart("Turn").Fill();
        (handle.AnchorMin, handle.AnchorMax) = (new(0.3f, 0), new(0.7f, 1));
        handle.Object.Add<Blank>();
        handle.Object.Add(new HeroRotateComponent { Preview = setter });
        return setter;
    }

    /// <summary>Shows what the player wears, and follows it.</summary>
    public override void Initialize(Lifetime lifetime)
    {
        equipment.OnSlotChange.Subscribe(lifetime, OnEquipmentChange);
        ShowWornOutfit();
        ShowWornPets();
        camera.Enabled = true;
    }

    /// <summary>Shows somebody else's outfit.</summary>
    public void Initialize(Lifetime lifetime, ArmorType armor, WeaponType weapon, PetType pet1, PetType pet2)
    {
        // Nothing is subscribed here, so the player's own equipment changes do not alter this
        // outfit.
        armorType = armor;
        weaponType = weapon;
        ShowArmor();
        ShowPet(firstPet, pet1);
        ShowPet(secondPet, pet2);
    }

    public override void Rebuild()
    {
        ShowArmor();
        ShowWornPets();
    }

    /// <summary>Whether the picture moves; a covered one need not.</summary>
    public void CameraStateChange(bool isEnabled) => camera.Enabled = isEnabled;

    /// <summary>The picture stands still while the pages move, and on all other pages.</summary>
    public void InitScrollSnap(PageStrip pages, int pageIndex)
    {
        // These handlers are tied to no lifetime and may run after the camera is gone, hence the
        // check in both.
        pages.ChangeStarted.Add(() => camera.Live()?.Enabled = false);
        pages.ChangeEnded.Add(page => camera.Live()?.Enabled = page == pageIndex);
    }

    public void ZoomCameraToHero(bool zoomIn)
    {
        var ease = zoomIn ? Ease.InQuad : Ease.InSine;
        // A zoom that is still running would pull the camera against the new one; the new one
        // starts from wherever the camera is.
        Motions.KillAll(camera.Transform);
        Motions.LocalMove(camera.Transform, zoomIn ? zoomPosition : cameraPosition, ZoomSeconds).Ease(ease).On(MotionClock.Real);
        Motions.LocalRotate(camera.Transform, zoomIn ? zoomRotation : cameraRotation, ZoomSeconds).Ease(ease).On(MotionClock.Real);
        if (!zoomIn)
            return;

        // Only zooming in turns the hero, so zooming out raises no event. Listeners hear true at
        // once and false when the turn of one second is complete.
        OnRootRotation?.Invoke(true);
        Motions.LocalRotate(Root, facing, ZoomSeconds).On(MotionClock.Real).Completed(() => OnRootRotation?.Invoke(false));
    }

    protected override void OnDestroyed()
    {
        // ShowArmor and ShowPet look at this token after their waits and stop before they switch
        // models.
        loads.Cancel();
        base.OnDestroyed();
    }

    static SceneObject Build()
    {
        var preview = new SceneObject("HeroPreview");
        // The pets' places are 0.85 to either side of the hero and 0.3 farther from the camera,
        // which looks from negative z. They are scaled to 0.62 and turned 20 degrees to either
        // side of 180.
        var hero = preview.Add(new UIPlayerPrefabComponent
        {
            Root = AddPlace("Hero", Vector3.Zero, facing.Y, 1),
            firstPet = new(AddPlace("Pet1", new(-0.85f, 0, 0.3f), 160, 0.62f)),
            secondPet = new(AddPlace("Pet2", new(0.85f, 0, 0.3f), 200, 0.62f)),
            camera = RawImageObjectHelper.AddCamera(preview, cameraPosition),
        });
        hero.camera.Transform.LocalEuler = cameraRotation;
        return preview.Add<RawImageObjectHelper>().Object;

        Transform AddPlace(string name, Vector3 position, float yaw, float scale)
        {
            var place = new SceneObject(name).Transform;
            place.SetParent(preview.Transform, keepWorld: false);
            place.LocalPosition = position;
            place.LocalEuler = new(0, yaw, 0);
            place.LocalScale = new(scale);
            return place;
        }
    }

    void OnEquipmentChange(UserSlot slot)
    {
        switch (slot.EquipmentType)
        {
            case EquipmentType.Pet:
                // Both places are shown anew, whichever pet changed; a model that is already
                // loaded is just switched on.
                ShowWornPets();
                break;
            case EquipmentType.Armor:
                ShowWornOutfit();
                break;
            case EquipmentType.Weapon:
                // If the hero's model is still loading, the lookup finds none and nothing is set
                // now; ShowArmor reads the new field when the model arrives.
                weaponType = WornWeapon();
                heroes.GetValueOrDefault(armorType)?.SetWeapon(weaponType);
                break;
        }
    }

    void ShowWornOutfit()
    {
        armorType = Worn(equipment.Armor, descriptions.GetArmor)?.Type ?? ArmorType.Undefined;
        weaponType = WornWeapon();
        ShowArmor();
    }

    void ShowWornPets()
    {
        ShowPet(firstPet, Worn(equipment.Pet1, descriptions.GetPet)?.Type ?? PetType.Undefined);
        ShowPet(secondPet, Worn(equipment.Pet2, descriptions.GetPet)?.Type ?? PetType.Undefined);
    }

    WeaponType WornWeapon() => Worn(equipment.Weapon, descriptions.GetWeapon)?.Type ?? WeaponType.Undefined;

    /// <summary>
    /// Null when the slot holds no known item or the item has no description; the callers turn that
    /// into Undefined.
    /// </summary>
    T? Worn<T>(UserSlot slot, Func<int, T?> describe) where T : class => equipment.GetEquipmentData(slot.EquipmentId) is { } item ? describe(item.Id) : null;

    /// <summary>
    /// Two calls for one armour can both wait for its template, so the key is checked again before
    /// a model is made. If armour B is asked for while A loads, A's model is filed when it comes
    /// but stays inactive, because the loop compares with the current field.
    /// </summary>
    async void ShowArmor()
    {
        // A model is filed under the armour that its template declares.
        if (!heroes.ContainsKey(armorType) && await playerPreset.GetBigPrefab(armorType, loads.Token) is { } template
            && !heroes.ContainsKey(template.ArmorType))
            heroes[template.ArmorType] = RawImageObjectHelper.Show(template, Root);
        if (loads.IsCancellationRequested)
            return;

        // While the wanted armour has no model, this hides all the others.
        foreach (var (type, hero) in heroes)
            hero.Object.Active = type == armorType;
        // Also needed for a model that was loaded earlier, as the weapon may have changed while it
        // was hidden.
        heroes.GetValueOrDefault(armorType)?.DefaultSetWeapon(weaponType);
    }

    async void ShowPet(PetPlace place, PetType type)
    {
        // Set before the wait, so that the latest call wins. The first ShowChosen hides the former
        // pet at once, and Undefined leaves the place empty.
        place.Chosen = type;
        ShowChosen(place);
        if (type == PetType.Undefined || place.Models.ContainsKey(type))
            return;
        // The last check stops a second request for the same pet from making another model, which
        // would replace the first in the dictionary and leave it in the scene with nothing to
        // switch it off.
        if (await petPreset.GetPrefab(type.ToString(), loads.Token) is not { } template || loads.IsCancellationRequested || place.Models.ContainsKey(type))
            return;

        place.Models[type] = RawImageObjectHelper.Show(template, place.Root);
        ShowChosen(place);
    }

    static void ShowChosen(PetPlace place)
    {
        foreach (var (type, model) in place.Models)
            model.Active = type == place.Chosen;
    }
}
