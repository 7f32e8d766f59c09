using Corvane.World;

namespace Corvane.Games;

public sealed partial class ExpeditionSceneGrid
{
    [Flags]
    public enum Flags : byte
    {
        Passable = 1,
        Unoccupied = 2,
        Clouds = 4,

        /// <summary>The clouds over the cell are thin, because it is close to the revealed land.</summary>
        Frontier = 8,

        /// <summary>The cell belongs to a building that the avatar can walk through, such as a bridge.</summary>
        Gate = 16,

        /// <summary>The avatar can't stand on the cell yet: its obstacle was cleared, but no path that is wide enough leads there.</summary>
        Blocked = 32,
    }

    /// <summary>A cell of the map. At first it is free and under clouds.</summary>
    public struct Cell(bool isPassable)
    {
        /// <summary>The number of entities on the cell. If two overlap by mistake, the cell stays occupied until both are gone.</summary>
        byte _locks;

        public Flags Flags { get; private set; } = Flags.Unoccupied | Flags.Clouds | (isPassable ? Flags.Passable : 0);

        public EntityBehaviour? Entity { get; private set; }

        /// <summary>Whether the avatar can stand on the cell. Except for gates, the cell must be passable and free, and have no other flag.</summary>
        public readonly bool CanMoveAvatar => HasFlag(Flags.Gate) || Flags == (Flags.Passable | Flags.Unoccupied);

        public readonly bool HasClouds => (Flags & (Flags.Clouds | Flags.Frontier)) != 0;

        public readonly bool HasFlag(Flags flags) => (Flags & flags) == flags;

        public void AddFlag(Flags flags) => Flags |= flags;

        public void RemoveFlag(Flags flags) => Flags &= ~flags;

        public void Add(EntityBehaviour entity)
        {
            if (Entity == null)
                Entity = entity;
            else
                Log.Error("Cell already has entity " + Entity.Object.Name);
            if (!HasFlag(Flags.Passable))
                Log.Error($"Entity {entity.Object.Name} placed on Unpassable cell");
            RemoveFlag(Flags.Unoccupied);
            _locks++;
        }

        public void Remove(EntityBehaviour entity)
        {
            if (Entity == entity)
                Entity = null;
            else
                Log.Error($"Cell has no entity {entity.Object.Name}");
            if (_locks > 0)
                _locks--;
            if (_locks == 0)
                AddFlag(Flags.Unoccupied);
        }
    }
}
