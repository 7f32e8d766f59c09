using System.Globalization;

namespace Corvane;

/// <summary>Adds the data of an expedition's map to the record of its scene.</summary>
sealed class ExpeditionSceneWriter(ExpeditionLand land, PackNode scene)
{
    const int Cells = ExpeditionSceneData.SquareCells;

    readonly PackNodeWriter _new = new(scene);

    /// <summary>Writes the map into the record of the scene.</summary>
    /// <param name="obstacles">The records of all obstacles that the player can clear, by name.</param>
    /// <param name="expedition">The name of the expedition whose progress decides which people are on the map.</param>
    public void Write(Dictionary<string, PackNode> obstacles, string expedition)
    {
        Set("gridRect", _new.Numbers(0, 0, land.Width * Cells, land.Height * Cells));
        Set("avatarSpawn", _new.Numbers(land.Landing.x * Cells, land.Landing.y * Cells));
        Set("ground", _new.Array(land.Rows.Select((row, y) => _new.Text(string.Concat(row.Select((_, x) => land.IsWall(new(x, y)) ? '#' : '.'))))));
        var kinds = land.Objects.GroupBy(mapObject => mapObject.Kind).ToList();
        Set("places",
            _new.Array(kinds.Select(kind => _new.Object(("entity", _new.Text(kind.Key)), ("ids", _new.Numbers([.. kind.Select(mapObject => mapObject.Id)]))))));
        Set("landmarks", _new.Numbers([.. land.Landmarks.Select(mapObject => mapObject.Id)]));
        Set("people", _new.Array(land.People.Select(person => QualifyNodes(person, expedition))));
        WriteObstacleCounts([.. kinds.Where(kind => obstacles.ContainsKey(kind.Key))]);
    }

    void Set(string field, PackNode value) => scene.Members[field] = value;

    static PackNode QualifyNodes(PackNode person, string expedition)
    {
        foreach (string field in new[] { "from", "until" })
            if (person[field] is { } goal)
                person.Members[field] = new PackNodeWriter(goal).Text($"{expedition}#{goal.Text}");
        return person;
    }

    /// <summary>Writes the number of obstacles of each kind in each zone, and a hash of each zone's obstacles, so that the game notices changes.</summary>
    void WriteObstacleCounts(IReadOnlyList<IGrouping<string, ExpeditionLand.MapObject>> kinds)
    {
        int[] zone = [.. scene["gridZoneSize"]?.Items.Select(side => int.Parse(side.Text, CultureInfo.InvariantCulture)) ?? []];
        if (zone is not [> 0, > 0])
            throw new PackValueException(scene, "the scene needs a 'gridZoneSize'");
        int rows = Divide(land.Height * Cells, zone[1]), count = Divide(land.Width * Cells, zone[0]) * rows;
        uint[] hashes = new uint[count];
        Set("obstaclesByZone", _new.Array(kinds.Select(kind =>
        {
            int[] zones = new int[count];
            foreach (var mapObject in kind)
            {
                int index = mapObject.Squares[0].x * Cells / zone[0] * rows + mapObject.Squares[0].y * Cells / zone[1];
                zones[index]++;
                foreach (char part in string.Create(CultureInfo.InvariantCulture, $"{kind.Key} {mapObject.Id}"))
                    hashes[index] = unchecked((hashes[index] ^ part) * 16777619);
            }
            return _new.Object(("obstacle", _new.Text(kind.Key)), ("zones", _new.Numbers(zones)));
        })));
        Set("zoneObstacleHashes", _new.Numbers([.. hashes.Select(hash => (int)(hash & int.MaxValue))]));
    }

    static int Divide(int length, int part) => (length + part - 1) / part;
}
