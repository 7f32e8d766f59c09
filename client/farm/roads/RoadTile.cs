using Corvane.World;
using DirectionType = Corvane.Farm.RoadBehaviour.DirectionType;

namespace Corvane.Farm;

/// <summary>A tile that shows a road. Its sprite depends on the type of the road and on the neighbours to which the road leads.</summary>
public sealed class RoadTile : GameTile
{
    public required RoadWrapper[] roads;

    protected override IEnumerable<TileSprite> Sprites => roads.SelectMany(road => road.directions).Select(direction => direction.sprite);

    public override TileSprite? GetTileData(Vector2Int position, GameTileMap map) => GetCellSprite(position);

    public override void RefreshTile(Vector2Int position, GameTileMap map)
    {
        // The offsets include the cell itself.
        foreach (var (offset, _) in RoadBehaviour.NeighbourOffsets)
            map.RefreshTile(position + offset);
    }

    public TileSprite? GetCellSprite(Vector2Int cell)
    {
        if (!RoadBehaviour.TryGetRoadLevel(cell, out var level) || level == RoadLevel.None)
            return null;
        var neighbours = RoadBehaviour.GetDirectionByNeighbours(cell);
        return roads.Where(road => road.roadLevel == level)
            .SelectMany(road => road.directions)
            .FirstOrDefault(direction => direction.directionType == neighbours)?.sprite;
    }

    /// <summary>The sprites of one type of road.</summary>
    public sealed class RoadWrapper
    {
        public required RoadLevel roadLevel;
        public required Direction[] directions;
    }

    public sealed class Direction
    {
        /// <summary>All directions in which the road continues: one at its end, four at a crossing.</summary>
        public required DirectionType directionType;
        public required TileSprite sprite;
    }
}
