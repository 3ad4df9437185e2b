namespace Kalvo.Engine.Descriptions.Obstacles;

[Serializable]
public sealed class ObstacleDescription
{
    public int Id;
    public ObstacleType Type;
}
