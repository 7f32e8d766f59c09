using System.Globalization;

namespace Corvane;

/// <summary>The obstacles in each zone of an expedition's map. The server counts by zones how many of them the player has cleared.</summary>
sealed class ExpeditionZones
{
    readonly PackNodeWriter _writer;

    /// <summary>The names of all kinds of obstacles on the map.</summary>
    readonly List<string> _kinds;

    /// <summary>The obstacles in each zone, by the zone's index. The first square of an obstacle decides to which zone it belongs.</summary>
    readonly ExpeditionMapObject[][] _zones;

    /// <param name="drawing">The drawing of the map.</param>
    /// <param name="scene">The record of the scene, which contains the size of the zones.</param>
    /// <param name="obstacles">The obstacles by kind.</param>
    public ExpeditionZones(ExpeditionDrawing drawing, PackNode scene, List<IGrouping<string, ExpeditionMapObject>> obstacles)
    {
        _writer = new(scene);
        _kinds = obstacles.ConvertAll(kind => kind.Key);
        // The game's own class numbers the zones. It needs only these two fields for that.
        var grid = new ExpeditionSceneData
        {
            gridRect = new(0, 0, drawing.Width * ExpeditionSceneData.SquareCells, drawing.Height * ExpeditionSceneData.SquareCells),
            gridZoneSize = ReadZoneSize(scene),
        };
        var byZone = obstacles.SelectMany(kind => kind).ToLookup(obstacle => grid.GetZoneIndex(ExpeditionSceneData.GetPosition((SceneId)obstacle.Id)));
        _zones = [.. Enumerable.Range(0, grid.GetZonesCount()).Select(zone => byZone[zone].ToArray())];
    }

    /// <summary>Returns an <see cref="ObstacleZoneData"/> for each kind of obstacle: the number of such obstacles in each zone.</summary>
    public PackNode DescribeCounts() => _writer.Array(_kinds.Select(kind => _writer.Object(
        (nameof(ObstacleZoneData.obstacle), _writer.Text(kind)),
        (nameof(ObstacleZoneData.zones), _writer.Numbers(Array.ConvertAll(_zones, zone => zone.Count(obstacle => obstacle.Kind == kind)))))));

    /// <summary>Returns a hash of each zone's obstacles, from which the game notices that a zone has changed.</summary>
    public PackNode DescribeHashes() => _writer.Numbers(Array.ConvertAll(_zones, Hash));

    static Vector2Int ReadZoneSize(PackNode scene) =>
        scene[nameof(ExpeditionSceneData.gridZoneSize)] is { } size && PackSimpleValues.Read<Vector2Int>(size) is { x: > 0, y: > 0 } zoneSize
            ? zoneSize
            : throw new PackValueException(scene, "the scene needs a 'gridZoneSize'");

    /// <summary>Returns a hash of the obstacles in their order. Profiles store the hashes, so don't change the order or the calculation.</summary>
    /// <remarks>This is similar to the FNV-1a algorithm, but starts with 0 and takes whole characters instead of bytes.</remarks>
    static int Hash(ExpeditionMapObject[] obstacles)
    {
        const uint prime = 16777619;
        uint hash = 0;
        foreach (var obstacle in obstacles)
            foreach (char letter in string.Create(CultureInfo.InvariantCulture, $"{obstacle.Kind} {obstacle.Id}"))
                hash = unchecked((hash ^ letter) * prime);
        return (int)(hash & int.MaxValue);
    }
}
