using Kalvo.Engine.Descriptions.Levels;

namespace Kalvo.Engine.Utils;

public static class EngineLevelValidator
{
    static readonly ComparerImpl<LevelEnemyDescription> enemyOrder = Create<LevelEnemyDescription>((x, y) =>
        (x.ObjectId, x.X, x.Y, x.Id, x.Level).CompareTo((y.ObjectId, y.X, y.Y, y.Id, y.Level)));

    static readonly ComparerImpl<LevelObstacleDescription> obstacleOrder = Create<LevelObstacleDescription>((x, y) =>
        (x.ObjectId, x.X, x.Y, x.Id).CompareTo((y.ObjectId, y.X, y.Y, y.Id)));

    public delegate int CompareDelegate<T>(T x, T y);

    /// <summary>Turns a comparison function into a comparer object.</summary>
    public static ComparerImpl<T> Create<T>(CompareDelegate<T> comparer) => new(comparer);

    /// <summary>Sorts the enemies and obstacles of a level, so that the order they came in doesn't matter. A thing placed twice is an error.</summary>
    public static void Validate(LevelDescription level)
    {
        Sort(level.Enemies ?? [], enemyOrder);
        Sort(level.Obstacles ?? [], obstacleOrder);
    }

    static void Sort<T>(T[] items, ComparerImpl<T> order) where T : class
    {
        Array.Sort(items, order);
        for (var i = 1; i < items.Length; i++)
            if (items[i] != items[i - 1] && order.Compare(items[i], items[i - 1]) == 0)
                throw new ArgumentException($"The level holds the same {typeof(T).Name} twice");
    }

    public sealed class ComparerImpl<T>(CompareDelegate<T> comparer) : Comparer<T>
    {
        public override int Compare(T? x, T? y) => comparer(x!, y!);
    }
}
