using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;

namespace Kalvo.Engine.Game.Managers;

/// <summary>
/// The entities of one kind in a battle. The order in which a manager registers its tables is the order in which the
/// components of a deleted entity go.
/// </summary>
public abstract class GameEntityManager(GameState state) : EntityManager(state)
{
    public GameState GameState { get; } = state;

    protected void Register<T>(out ITable<T> table, TableHook<T>? hook = null) where T : struct, IComponent => table = RegisterTable(hook);
}
