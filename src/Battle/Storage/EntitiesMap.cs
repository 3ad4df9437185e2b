using System.Collections;

namespace Kalvo.Engine.ECS.Entities;

public abstract partial class EntityManager
{
    /// <summary>Which slots of a manager are in use, and by which entities.</summary>
    public sealed class EntitiesMap : IEnumerable<EntityId>
    {
        public const int DefaultSize = Constants.StartEntitiesCapacity;

        public int EntitiesCount;

        /// <summary>No occupied slot lies above this one; the slot itself may be free.</summary>
        public int LastIndex;

        public EntityId[] EntityIds = new EntityId[DefaultSize];
        public bool[] HasEntities = new bool[DefaultSize];

        /// <summary>Changes with every entity that comes or goes.</summary>
        public int Version;

        /// <summary>Changes with every entity and every component that comes or goes. While it stays the same, a query has the same answer.</summary>
        public int Structure;

        public int Count => EntitiesCount;

        public bool Contains(EntityId entity) =>
            entity.Id != 0 && (uint)entity.Index < (uint)EntityIds.Length && EntityIds[entity.Index].FullEquals(entity);

        public void Add(EntityId entity)
        {
            var slot = entity.Index;
            LastIndex = Math.Max(LastIndex, slot);
            if (slot == EntityIds.Length)
            {
                Array.Resize(ref EntityIds, slot * 2);
                Array.Resize(ref HasEntities, slot * 2);
            }

            HasEntities[slot] = true;
            EntityIds[slot] = entity;
            EntitiesCount++;
            Version++;
            Structure++;
        }

        public void Remove(EntityId entity)
        {
            var slot = entity.Index;
            if (entity.Id == 0)
                throw new ArgumentException("Entity id is not correct: " + entity);
            if ((uint)slot >= (uint)EntityIds.Length)
                throw new ArgumentException("Entity is not found: " + entity);
            if (!EntityIds[slot].FullEquals(entity))
                throw new ArgumentException("Entity id not found: " + entity);

            EntityIds[slot] = EntityId.Empty;
            HasEntities[slot] = false;
            if (slot == LastIndex)
                LastIndex = Math.Max(0, slot - 1);
            EntitiesCount--;
            Version++;
            Structure++;
        }

        public EntityIdEnumerator GetEntitiesId() => new(this);

        public IEnumerator<EntityId> GetEntities() => new EntityIdEnumerator(this);

        public IEnumerator<EntityId> GetEnumerator() => GetEntities();

        IEnumerator IEnumerable.GetEnumerator() => GetEntities();

        /// <summary>Walks the live entities in slot order; an entity that comes or goes ends the walk with an error.</summary>
        public struct EntityIdEnumerator : IEnumerator<EntityId>
        {
            EntitiesMap entities;
            readonly int version;
            int index = -1;
            int yielded;

            internal EntityIdEnumerator(EntitiesMap entities)
            {
                this.entities = entities;
                version = entities.Version;
            }

            public readonly EntityId Current
            {
                get
                {
                    CheckVersion();
                    return entities.EntityIds[index];
                }
            }

            readonly object IEnumerator.Current => Current;

            public bool MoveNext()
            {
                CheckVersion();
                while (yielded < entities.EntitiesCount && ++index <= entities.LastIndex)
                {
                    if (!entities.HasEntities[index])
                        continue;

                    yielded++;
                    return true;
                }

                return false;
            }

            public void Reset()
            {
                index = -1;
                yielded = 0;
            }

            public void Dispose() => entities = null!;

            readonly void CheckVersion()
            {
                if (version != entities.Version)
                    throw new InvalidOperationException();
            }
        }
    }
}
