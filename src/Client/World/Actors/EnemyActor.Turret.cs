using Game.Worlds.Components.Enemies;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Game.Objects;

namespace Game.Worlds;

// A shooting wall tells the views nothing but its bullets. Where it looks and how often it shoots is read from the level.
public partial class EnemyActor
{
    const int TurretWindUpTicks = 15;

    ShootingWallDescription? turret;
    int turretTimer;

    /// <summary>A bullet has left it. A shooting wall begins to wind up for the next one in time for its next shot.</summary>
    public void HasShot()
    {
        if (turret == null)
            return;

        var windUp = Math.Min(TurretWindUpTicks, turret.Delay);
        Time.Stop(turretTimer);
        turretTimer = Time.Execute(() => Play(AnimStateEnemy.Attack, windUp), turret.Delay + 2 - windUp);
    }

    void AimTurret()
    {
        var placed = World.LevelDescription.Enemies?.Where(enemy => enemy.Id == Id)
            .MinBy(enemy => MathF.Abs(enemy.X - Position.X) + MathF.Abs(enemy.Y - Position.Y));
        turret = placed?.ParamsObject as ShootingWallDescription;
        if (turret?.ShootDirections is not [var first, ..])
            return;

        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(first.Degree));
        Component!.Transform.LocalRotation = GetQuaternionByPosition(new Point2F(Position.X + cos, Position.Y + sin));
    }
}
