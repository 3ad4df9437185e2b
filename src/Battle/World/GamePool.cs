using Kalvo.Engine.ECS;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Physics;
using nkast.Aether.Physics2D.Dynamics;

namespace Kalvo.Engine.Game;

/// <summary>
/// Lends the rules the lists and arrays that they need for a moment, always empty. The borrower returns each in the same call;
/// returning one twice is an error.
/// </summary>
public sealed class GamePool(EntityStatePool statePool)
{
    const int PhysicsArrayLength = 50;

    readonly Stack<Fixture[]> fixtures = [];
    readonly Stack<RaycastResult[]> raycastResults = [];

    /// <param name="context">the object that borrows the list</param>
    public EntityList PopEntityIds(object context) => statePool.PopEntityIds(context, Constants.DefaultEntityListPoolCapacity);

    public void Return(EntityList value) => statePool.Return(value);

    public List<T> PopList<T>(int capacity) => statePool.PopList<T>(capacity);

    public void PushList<T>(List<T> list) => statePool.PushList(list);

    public void Return<T>(List<T> list) => statePool.PushList(list);

    public RawList<T> PopRawList<T>(int capacity) => statePool.PopRawList<T>(capacity);

    public void PushRawList<T>(RawList<T> list) => statePool.PusRawList(list);

    public void Return<T>(RawList<T> list) => statePool.PusRawList(list);

    public Fixture[] PopFixtures() => Pop(fixtures);

    public void Return(Fixture[] value) => Push(fixtures, value);

    public RaycastResult[] PopRaycastResults() => Pop(raycastResults);

    public void Return(RaycastResult[] value) => Push(raycastResults, value);

    static T[] Pop<T>(Stack<T[]> free) => free.TryPop(out var array) ? array : new T[PhysicsArrayLength];

    static void Push<T>(Stack<T[]> free, T[] array)
    {
        if (free.Contains(array))
            ThrowHelper.ThrowValueExistException();
        Array.Clear(array);
        free.Push(array);
    }
}
