using Kalvo.Engine.Descriptions.Enemies;

namespace ContentBuilder.Battle;

/// <summary>The battle keeps fighters, hazards and characters in one list. This tells them apart.</summary>
static class Beings
{
    /// <summary>What a monster or a boss can be. Only the battle's reports tell most of them apart.</summary>
    public static IEnumerable<EnemyType> FighterTypes =>
        Enum.GetValues<EnemyType>().Where(type => type != EnemyType.Undefined && new EnemyDescription { Type = type }.IsFighter);

    extension(EnemyDescription being)
    {
        public bool IsCharacter => being.NpcType == NpcType.Npc || being.Type < EnemyType.Undefined;

        public bool IsHazard => being.Type is EnemyType.Saw or EnemyType.Spikes or EnemyType.Spears or EnemyType.ShootingWall;

        /// <summary>A monster or a boss: whom the hero must beat to open the door.</summary>
        public bool IsFighter => !being.IsCharacter && !being.IsHazard;

        public bool IsBoss => being.NpcType == NpcType.Boss;

        public bool Moves => being.MoveType != EnemyMoveType.None;
    }
}
