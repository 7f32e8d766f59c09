using Corvane.World;

namespace Corvane.Gui.Farm;

// Moves the camera when the panel opens, so that the panel covers neither the selected building nor neighbours for which the player needs the same tool.
public abstract partial class WorldToolScreen<T>
{
    /// <summary>The minimum distances between the selected building and the window's edges, as fractions of the window. The panel covers the bottom.</summary>
    const float SideMargin = .12f, TopMargin = .12f, PanelMargin = .48f;

    /// <summary>The maximum height to which lower neighbours may move the selected building, as a fraction of the window.</summary>
    const float HighestPosition = .72f;

    /// <summary>The maximum distance of neighbours that are taken into account, as fractions of the window.</summary>
    static readonly Vector2 FarthestNeighbour = new(.25f, .4f);

    void KeepInSight()
    {
        // All positions are fractions of the window. The y axis points up.
        var world = WorldController.Instance!;
        Vector2 GetPosition(EntityBehaviour entity) => world.WorldToScreenPos(entity.Object.WorldPosition) / App.Window.Size;
        var selected = GetPosition(Entity);
        Vector2[] offsets = [Vector2.Zero, .. AllOfKind.Where(IsAlike).Select(neighbour => GetPosition(neighbour) - selected).Where(IsNear)];
        Vector2 min = offsets.Aggregate(Vector2.Min), max = offsets.Aggregate(Vector2.Max);

        // The corners of the area in which the selected building must be, so that all of them are visible.
        var from = new Vector2(SideMargin, PanelMargin) - min;
        from.Y = MathF.Min(from.Y, HighestPosition);
        var to = Vector2.One - new Vector2(SideMargin, TopMargin) - max;
        // If the neighbours are too far apart for that, only the left edge and the panel count.
        world.KeepInSight(Entity, from, Vector2.Max(from, to));
    }

    static bool IsNear(Vector2 offset) => MathF.Abs(offset.X) < FarthestNeighbour.X && MathF.Abs(offset.Y) < FarthestNeighbour.Y;

    /// <summary>Returns whether a building is in the same state as the selected one: empty, running or finished.</summary>
    bool IsAlike(T entity) => entity.Recipes?.CanStart == Entity.Recipes?.CanStart && entity.Recipes?.Finished == Entity.Recipes?.Finished;
}
