using System.Globalization;

namespace Corvane;

/// <summary>Finds mistakes in the maps of expeditions.</summary>
/// <param name="buildings">The records of all buildings on expeditions, by name.</param>
/// <param name="obstacles">The records of all obstacles that the player can clear, by name.</param>
sealed class ExpeditionLandCheck(IReadOnlyDictionary<string, PackNode> buildings, IReadOnlyDictionary<string, PackNode> obstacles)
{
    /// <exception cref="PackValueException">The map contains a mistake.</exception>
    public void Check(ExpeditionLand land)
    {
        foreach (var mapObject in land.Objects)
            CheckSize(mapObject);
        CheckPaths(land);
    }

    /// <summary>Checks that an object has a record, and covers a rectangle of the size that the record defines.</summary>
    void CheckSize(ExpeditionMapObject mapObject)
    {
        var record = buildings.GetValueOrDefault(mapObject.Kind) ?? obstacles.GetValueOrDefault(mapObject.Kind)
            ?? throw new PackValueException(mapObject.Sign, $"there is no building or obstacle '{mapObject.Kind}'");
        var first = mapObject.Squares[0];
        var last = new Vector2Int(mapObject.Squares.Max(square => square.x), mapObject.Squares.Max(square => square.y));
        var size = last - first + Vector2Int.one;
        bool isRectangle = mapObject.Squares.Count == size.x * size.y;
        var sizeInCells = record["size"] is { } cells ? PackSimpleValues.Read<Vector2Int>(cells) : default;
        if (!isRectangle || size * ExpeditionSceneData.SquareCells != sizeInCells)
            throw new PackValueException(mapObject.Sign, $"the size of '{mapObject.Kind}' on the map differs from the size in its record");
    }

    /// <summary>Checks that the player can reach every square after clearing all obstacles and building all bridges.</summary>
    void CheckPaths(ExpeditionLand land)
    {
        var drawing = land.Drawing;
        var reached = drawing.FindConnected(drawing.Landing, CanWalk);
        foreach (var square in drawing.Squares)
            if (!drawing.IsWall(square) && !reached.Contains(square) && !IsBesideReached(square))
                throw new PackValueException(
                    drawing.GetSource(square), string.Create(CultureInfo.InvariantCulture, $"the player can't reach square {square.x} of this row"));

        bool CanWalk(Vector2Int square) => !drawing.IsWall(square) && (land.GetObject(square) is not { } mapObject || CanCross(mapObject));

        // The player uses buildings from the squares next to them.
        bool IsBesideReached(Vector2Int square) =>
            land.GetObject(square) is { } building && building.Squares.SelectMany(drawing.GetNeighbours).Any(reached.Contains);
    }

    /// <summary>Returns whether the player can cross an object sooner or later: obstacles can be cleared, and some buildings are bridges or stairs.</summary>
    bool CanCross(ExpeditionMapObject mapObject) =>
        !buildings.TryGetValue(mapObject.Kind, out var building) || building["passableOnBuilt"]?.Text == "true";
}
