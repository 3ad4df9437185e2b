using Game.Descriptions;
using Game.Net;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Weapons;
using Platform;
using Shared.Types.Dtos.Profile;
using SlotType = Shared.Types.Enums.SlotType;

namespace Game.UI.Views;

/// <summary>The body of a profile window: a player's hero between what she wears, and what the player has done.</summary>
public sealed class ProfileWindowWidget : APropertyBindableBehaviour
{
    const float StageWidth = ProfilePieces.Width, StageHeight = 580, SlotWidth = 152, SlotHeight = 176, SlotGap = 14;

    [Inject] readonly IInjector injector = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly ProfileEquipmentDtoToEquipmentDataConverter converter = null!;

    readonly List<ProfileEquipmentSlot> slots = [];
    RawImageObjectSetter heroSetter = null!;
    ProfileStatisticWidget statistics = null!;
    ProfileDto profile = null!;

    public int TotalBattles => Totals.TotalBattles;
    public int SuccessfullBattles => Totals.SuccessfulBattles;
    public int KilledMonsters => Totals.KilledMonsters;
    public int AverageKilledMonsters => Totals.AverageKilledMonsters;

    ProfileTotals Totals => ProfileTotals.Of(profile.Statistics);

    public void Init(ProfileDto shown, Lifetime lifetime)
    {
        ShowFigures(shown);
        statistics.FollowHero(lifetime);
        foreach (var slot in slots)
            slot.Init(lifetime, WornIn(slot.SlotType));
        heroSetter.Init(lifetime, () =>
        {
            var hero = (UIPlayerPrefabComponent)heroSetter.ObjectController!;
            injector.Inject(hero);
            hero.Initialize(
                lifetime,
                Describe(SlotType.Armor, descriptions.GetArmor)?.Type ?? ArmorType.Undefined,
                Describe(SlotType.Weapon, descriptions.GetWeapon)?.Type ?? WeaponType.Undefined,
                Describe(SlotType.LeftPet, descriptions.GetPet)?.Type ?? PetType.Undefined,
                Describe(SlotType.RightPet, descriptions.GetPet)?.Type ?? PetType.Undefined);
        });
    }

    /// <summary>Shows a newer profile of the same player; the hero stays as she is.</summary>
    public void ShowFigures(ProfileDto shown)
    {
        profile = shown;
        statistics.Init(null, shown);
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        var column = root.AddScrollColumn(spacing: 12);
        BuildStage(column.AddPart("Stage").PreferredSize(height: StageHeight).AddPart("Hero").Anchor(Alignment.Centre, 0, 0, StageWidth, StageHeight));
        column.AddFacts().AddTotals(() => TotalBattles, () => SuccessfullBattles, () => KilledMonsters, () => AverageKilledMonsters);
        statistics = column.AddPart(new ProfileStatisticWidget { ShowTotals = false });
    }

    void BuildStage(UiRect stage)
    {
        stage.AddPicture("profile/glow").CentreAt(StageWidth / 2, StageHeight / 2, StageHeight);
        stage.AddProp("hero/stage", StageWidth / 2, 575, 500);
        heroSetter = UIPlayerPrefabComponent.Add(stage).Place((StageWidth - 580) / 2, -20, 580, 590);
        for (var type = SlotType.Weapon; type <= SlotType.RightPet; type++)
        {
            var (row, side) = Math.DivRem(type - SlotType.Weapon, 2);
            var slot = stage.AddPart(new ProfileEquipmentSlot { SlotType = type });
            slots.Add(slot.Place(side * (StageWidth - SlotWidth), row * (SlotHeight + SlotGap), SlotWidth, SlotHeight));
        }
    }

    EquipmentData? WornIn(SlotType slot) => profile.Equipments?.Find(item => item.Slot == slot) is { } worn ? converter.Convert(worn) : null;

    T? Describe<T>(SlotType slot, Func<int, T?> describe) where T : class => WornIn(slot) is { } item ? describe(item.Id) : null;
}
