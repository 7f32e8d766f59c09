namespace Corvane.Farm;

// Finds positions for new tufts: free cells on open land where the player can see the grass.
public sealed partial class GameSceneGrass
{
    /// <summary>Returns a random cell where a tuft has room and is visible, or null if none was found.</summary>
    Vector2Int? TryGetPosition(GrassEntityData kind)
    {
        const int Tries = 1000;
        ExpansionId[] open = [.. Expansions.InstanceReadonly.UnlockedExpansions];
        for (int i = 0; i < Tries; i++)
        {
            // Each piece of land has the same chance, whatever its size.
            var area = GlobalConfigs.Instance.homeScene.expansions[(int)open.GetVornRandomElement()].rect;
            var cell = new Vector2Int(Random.Shared.Next(area.x, area.xMax), Random.Shared.Next(area.y, area.yMax));
            if (CanPlace(kind, cell) && !AnyEntityOverlaps(kind, cell))
                return cell;
        }
        return null;
    }

    /// <summary>Returns whether all cells of a tuft are free and on open land.</summary>
    /// <param name="cell">The cell with the smallest coordinates.</param>
    bool CanPlace(GrassEntityData kind, Vector2Int cell) =>
        HomeSceneGrid.Get(Scene)?.CellTest(new RectInt(cell.x, cell.y, (int)kind.sizeX, (int)kind.sizeY), HomeSceneGrid.Flags.FarmFree) == true;

    /// <summary>Returns whether an entity would hide the tuft, so that the player couldn't find it.</summary>
    bool AnyEntityOverlaps(GrassEntityData kind, Vector2Int cell)
    {
        var position = GetViewPosition(kind, cell);
        return GameScenePlayerMap.Get(Scene)?.PlayerEntities.Any(entity => GetHiddenGround(entity).Contains(position)) == true;
    }

    /// <summary>Returns the ground that an entity covers or hides. Tall ones hide the ground behind them, where the coordinates are lower.</summary>
    static RectF GetHiddenGround(PlayerEntityBehaviour entity)
    {
        var ground = entity.RectInt.ToFloatRect();
        return RectF.FromCorners(ground.Min - new Vector2(entity.Data.height), ground.Max);
    }
}
