using Corvane.World;

namespace Corvane.Farm;

// Marks the farm cells that an entity covers. The sizes are whole numbers of cells along the x and y axes, as the entity stands: if it is turned by
// 90 degrees, the caller exchanges them. They are floats because the records store them so.
public static partial class EntityExtensions
{
    extension(EntityBehaviour entity)
    {
        /// <summary>Returns the farm cells that the entity covers.</summary>
        public RectInt GetRectInt(float sizeX, float sizeY)
        {
            var corner = MathUtils.Round(entity.position);
            return new(corner.x, corner.y, (int)sizeX, (int)sizeY);
        }

        /// <summary>Changes each farm cell that the entity covers. Skips cells outside the grid.</summary>
        public void ForEachCell(float sizeX, float sizeY, HomeSceneGrid.CellAction action)
        {
            if (HomeSceneGrid.Get(entity.Scene) is not { } grid)
                return;
            foreach (var cell in entity.GetRectInt(sizeX, sizeY).Cells)
                if (grid.InGrid(cell))
                    action(ref grid[cell]);
            grid.Occupied.Raise();
        }

        /// <summary>Marks the entity's cells as occupied, and adds flags to them.</summary>
        public void AddToHomeGrid(float sizeX, float sizeY, HomeSceneGrid.Flags flags = 0) =>
            entity.ForEachCell(sizeX, sizeY, (ref cell) => cell.Add(entity, flags));

        /// <summary>Undoes <see cref="AddToHomeGrid"/>.</summary>
        public void RemoveFromHomeGrid(float sizeX, float sizeY, HomeSceneGrid.Flags flags = 0) =>
            entity.ForEachCell(sizeX, sizeY, (ref cell) => cell.Remove(entity, flags));
    }
}
