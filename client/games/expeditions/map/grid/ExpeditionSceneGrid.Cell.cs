using Corvane.World;

namespace Corvane.Games;

// The cells of the grid: their flags, and the entities that cover them.
public sealed partial class ExpeditionSceneGrid
{
    /// <summary>The properties of a cell. Cells outside the grid have none of them.</summary>
    [Flags]
    public enum Flags : byte
    {
        /// <summary>The ground can be walked on, unlike water or rocks. This never changes, whatever covers the cell.</summary>
        Passable = 1,

        /// <summary>No entity covers the cell: no building or obstacle, and not the avatar.</summary>
        Unoccupied = 2,

        /// <summary>The cell is under clouds. They are thick, unless the cell also has the flag <see cref="Frontier"/>.</summary>
        Clouds = 4,

        /// <summary>The clouds over the cell are thin, because it is close to the revealed land.</summary>
        Frontier = 8,

        /// <summary>The cell belongs to a building that the avatar can walk through, such as a bridge.</summary>
        Gate = 16,

        /// <summary>The avatar can't stand on the cell yet: its obstacle was cleared, but no path that is wide enough leads there.</summary>
        Blocked = 32,
    }

    /// <summary>A cell of the map, at first free and under clouds. Change it only in the grid (<c>grid[position].AddFlag(…)</c>), not in a copy.</summary>
    public struct Cell(bool isPassable)
    {
        /// <summary>The number of entities that cover the cell. If several overlap by mistake, the cell stays occupied until all are gone.</summary>
        byte _locks;

        public Flags Flags { get; private set; } = Flags.Unoccupied | Flags.Clouds | (isPassable ? Flags.Passable : 0);

        /// <summary>The entity that covers the cell, or null. If several overlap, only the first one is stored.</summary>
        public EntityBehaviour? Entity { get; private set; }

        /// <summary>Whether the avatar can stand on the cell: always at a gate, otherwise only on free, passable ground without any other flag.</summary>
        public readonly bool CanMoveAvatar => HasFlag(Flags.Gate) || Flags == (Flags.Passable | Flags.Unoccupied);

        public readonly bool HasClouds => (Flags & (Flags.Clouds | Flags.Frontier)) != 0;

        /// <summary>Returns whether the cell has all of these flags.</summary>
        public readonly bool HasFlag(Flags flags) => (Flags & flags) == flags;
        public void AddFlag(Flags flags) => Flags |= flags;
        public void RemoveFlag(Flags flags) => Flags &= ~flags;

        public void Add(EntityBehaviour entity)
        {
            if (Entity != null)
                Log.Error($"Cell already has entity {Entity.Object.Name}");
            if (!HasFlag(Flags.Passable))
                Log.Error($"Entity {entity.Object.Name} placed on Unpassable cell");
            Entity ??= entity;
            _locks++;
            RemoveFlag(Flags.Unoccupied);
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
