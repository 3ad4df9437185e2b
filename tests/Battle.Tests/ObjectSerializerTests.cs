using System.Runtime.Serialization;
using System.Text;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Utils;

namespace Battle.Tests;

public class ObjectSerializerTests
{
    readonly PlayerDescription player = new()
    {
        PlayerIndex = 3,
        UserId = new UserId("somebody"),
        X = 0.1f,
        PlayerAbilities = Abilities(PlayerPassiveAbility.Shield, PlayerPassiveAbility.Shield),
        Armors = [new Armor { Id = 1, Level = 2 }, new Armor { Id = 3 }],
    };

    [Fact]
    public void A_copy_has_every_field_and_shares_nothing_with_its_source()
    {
        var copy = DeepClone.Clone(player);

        Assert.Equal((player.PlayerIndex, player.UserId, player.X), (copy.PlayerIndex, copy.UserId, copy.X));
        Assert.Equal(2, copy.PlayerAbilities.Count(PlayerPassiveAbility.Shield));
        Assert.Equal(player.Armors, copy.Armors);
        Assert.NotSame(player.Armors, copy.Armors);
        Assert.Null(copy.Pets);
    }

    [Fact]
    public void Shared_objects_stay_shared_and_marked_fields_stay_behind()
    {
        var enemy = new LevelEnemyDescription { Id = 5, ParamsObject = new object() };
        var copy = DeepClone.Clone(new LevelDescription { Enemies = [enemy, enemy] });

        Assert.Same(copy.Enemies![0], copy.Enemies[1]);
        Assert.Equal(5, copy.Enemies[0].Id);
        Assert.Null(copy.Enemies[0].ParamsObject);
    }

    [Fact]
    public void Only_the_battles_own_types_travel()
    {
        Assert.Throws<SerializationException>(() => ObjectSerializer.Serialize(new Uri("http://localhost")));

        var name = typeof(Armor).FullName!;
        var foreign = Encoding.UTF8.GetBytes("System.IO.FileInfo".PadRight(name.Length));
        var bytes = ObjectSerializer.Serialize(new Armor());
        foreign.AsSpan(0, name.Length).CopyTo(bytes.AsSpan(bytes.AsSpan().IndexOf(Encoding.UTF8.GetBytes(name))));
        Assert.Contains("not permitted", Assert.Throws<SerializationException>(() => ObjectSerializer.Deserialize<Armor>(bytes)).Message);
    }

    [Fact]
    public void Damaged_bytes_end_in_an_error_wherever_the_damage_is()
    {
        var bytes = ObjectSerializer.Serialize(player);
        for (var length = 0; length < bytes.Length; length++)
            Assert.Throws<SerializationException>(() => ObjectSerializer.Deserialize<PlayerDescription>(bytes[..length]));

        for (var at = 0; at < bytes.Length; at++)
        {
            var damaged = (byte[])bytes.Clone();
            damaged[at] ^= 0xFF;
            if (Record.Exception(() => ObjectSerializer.Deserialize<PlayerDescription>(damaged)) is { } error)
                Assert.IsType<SerializationException>(error);
        }
    }

    static PlayerAbilities Abilities(params PlayerPassiveAbility[] abilities)
    {
        var held = new PlayerAbilities();
        foreach (var ability in abilities)
            held.AddAbilities(ability);
        return held;
    }
}
