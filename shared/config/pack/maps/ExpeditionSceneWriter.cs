using Scene = Corvane.ExpeditionSceneData;

namespace Corvane;

/// <summary>Adds the data of an expedition's map to the record of its scene, an <see cref="ExpeditionSceneData"/>.</summary>
sealed class ExpeditionSceneWriter(ExpeditionLand land, PackNode scene)
{
    /// <summary>The length of a square's edge, in cells. The map is drawn in squares, but its size and the landing are stored in cells.</summary>
    const int Cells = Scene.SquareCells;

    readonly ExpeditionDrawing _drawing = land.Drawing;
    readonly PackNodeWriter _writer = new(scene);

    /// <summary>Writes the map into the record of the scene.</summary>
    /// <param name="obstacles">The names of all obstacles that the player can clear. All other objects are buildings.</param>
    /// <param name="expedition">The name of the expedition whose progress decides which people are on the map.</param>
    public void Write(ICollection<string> obstacles, string expedition)
    {
        Set(nameof(Scene.gridRect), _writer.Numbers(0, 0, _drawing.Width * Cells, _drawing.Height * Cells));
        Set(nameof(Scene.avatarSpawn), _writer.Numbers(_drawing.Landing.x * Cells, _drawing.Landing.y * Cells));
        Set(nameof(Scene.ground), _writer.Array(Enumerable.Range(0, _drawing.Height).Select(DescribeRow)));

        var objectsByKind = land.Objects.GroupBy(mapObject => mapObject.Kind).ToList();
        Set(nameof(Scene.places), _writer.Array(objectsByKind.Select(DescribeObjects)));
        Set(nameof(Scene.landmarks), DescribeIds(land.Landmarks));
        Set(nameof(Scene.people), _writer.Array(land.People.Select(person => DescribePerson(person, expedition))));

        var zones = new ExpeditionZones(_drawing, scene, objectsByKind.FindAll(kind => obstacles.Contains(kind.Key)));
        Set(nameof(Scene.obstaclesByZone), zones.DescribeCounts());
        Set(nameof(Scene.zoneObstacleHashes), zones.DescribeHashes());
    }

    void Set(string field, PackNode value) => scene.Members[field] = value;

    /// <summary>Returns a row of the map with # for walls, and dots for ground on which people can walk.</summary>
    PackNode DescribeRow(int y) =>
        _writer.Text(string.Concat(Enumerable.Range(0, _drawing.Width).Select(x => _drawing.IsWall(new(x, y)) ? '#' : '.')));

    /// <summary>Returns an <see cref="ExpeditionObjectGroup"/>: all objects of one kind.</summary>
    PackNode DescribeObjects(IGrouping<string, ExpeditionMapObject> kind) =>
        _writer.Object((nameof(ExpeditionObjectGroup.entity), _writer.Text(kind.Key)), (nameof(ExpeditionObjectGroup.ids), DescribeIds(kind)));

    PackNode DescribeIds(IEnumerable<ExpeditionMapObject> objects) => _writer.Numbers([.. objects.Select(mapObject => mapObject.Id)]);

    /// <summary>Returns an <see cref="ExpeditionPersonData"/>. The map names only the numbers of goals, so 10 becomes <c>upriver#10</c>.</summary>
    static PackNode DescribePerson(PackNode person, string expedition)
    {
        return new PackNodeWriter(person).Object([.. person.Members.Select(member => (member.Key, Complete(member.Key, member.Value)))]);

        PackNode Complete(string field, PackNode value) => field is nameof(ExpeditionPersonData.from) or nameof(ExpeditionPersonData.until)
            ? new PackNodeWriter(value).Text($"{expedition}#{value.Text}")
            : value;
    }
}
