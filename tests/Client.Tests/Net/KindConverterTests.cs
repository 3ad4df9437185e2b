/*
 * Converts runs of consecutive enum numbers and compares the resulting member names with a list
 * written out in order. Check takes its count from that list, so a name more or less changes which
 * numbers are tried.
 */
using System.ComponentModel;
using Game.Net;
using Kalvo.Engine.Descriptions;

namespace Client.Tests.Net;

public class KindConverterTests
{
    [Fact]
    public void Kinds_keep_their_names_and_what_has_no_twin_gets_a_plain_one()
    {
        Check(new EquipmentItemTypeToEquipmentTypeConverter(), 0, "Weapon Armor Totem Pet Undefined");
        Check(new EquipmentItemTypeToLootItemTypeConverter(), 0, "EquipmentWeapon EquipmentArmor EquipmentTotem EquipmentPet SpecificItem");
        Check(new ResourceItemTypeToLootItemTypeConverter(), 4, "SpecificItem CommonKey UncommonKey RareKey EpicKey LegendaryKey MythicKey SpecificItem");
        // Starting at -1 covers both edges: -1 and 6 lie outside the named rarities and fall back
        // to Common, while 0 to 5 give Common to Mythic.
        Check(new RarityKindToEquipmentItemRarityConverter(), -1, "Common Common Uncommon Rare Epic Legendary Mythic Common");

        var classes = new EquipmentTypeToDescriptorTypeConverter();
        Assert.All(Enum.GetValues<EquipmentType>().Except([EquipmentType.Undefined]), type => Assert.Equal($"{type}Descriptor", classes.Convert(type).Name));
        Assert.Throws<InvalidEnumArgumentException>(() => classes.Convert(EquipmentType.Undefined));
        // Assert.Throws wants the exact type, so Undefined and a number without a member must fail
        // in different ways.
        Assert.Throws<ArgumentOutOfRangeException>(() => classes.Convert((EquipmentType)9));
    }

    /// <summary>Checks into which members the numbers from <paramref name="first"/> on are converted.</summary>
    static void Check<TSource, TResult>(IConverter<TSource, TResult> converter, int first, string names) =>
        Assert.Equal(names, string.Join(' ', names.Split(' ').Select((_, index) => converter.Convert((TSource)Enum.ToObject(typeof(TSource), first + index)))));
}
