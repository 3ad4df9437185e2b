namespace Kalvo.Engine.Game;

/// <summary>The texts of the engine's assertions.</summary>
public static class ContractMessages
{
    public const string BulletRadiusMustBeGreeterThenZero = "CreateBullet, radius must be greeter then 0, need - radius > float.Epsilon";
}
