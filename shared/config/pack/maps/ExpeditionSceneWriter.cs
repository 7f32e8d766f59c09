using System.Globalization;

namespace Corvane;

/// <summary>Adds the data of an expedition's map to the record of its scene.</summary>
sealed class ExpeditionSceneWriter(ExpeditionLand land, PackNode scene)
{
    /// <summary>The length of a square's edge, in cells. The map is drawn in squares, but the record contains cells.</summary>
    const int Cells = ExpeditionSceneData.SquareCells;

    readonly PackNodeWriter _writer = new(scene);

    /// <summary>Writes the map into the record of the scene.</summary>
    /// <param name="obstacles">The records of all obstacles that the player can clear, by name.</param>
    /// <param name="expedition">The name of the expedition whose progress decides which people are on the map.</param>
    public void Write(Dictionary<string, PackNode> obstacles, string expedition)
    {
        Set("gridRect", _writer.Numbers(0, 0, land.Width * Cells, land.Height * Cells));
        Set("avatarSpawn", _writer.Numbers(land.Landing.x * Cells, land.Landing.y * Cells));
        Set("ground", _writer.Array(Enumerable.Range(0, land.Height).Select(y => _writer.Text(DescribeGround(y)))));
        var kinds = land.Objects.GroupBy(mapObject => mapObject.Kind).ToList();
        Set("places", _writer.Array(kinds.Select(kind => _writer.Object(("entity", _writer.Text(kind.Key)), ("ids", WriteIds(kind))))));
        Set("landmarks", WriteIds(land.Landmarks));
        Set("people", _writer.Array(land.People.Select(person => WritePerson(person, expedition))));
        WriteObstacleCounts(kinds.FindAll(kind => obstacles.ContainsKey(kind.Key)));
    }

    void Set(string field, PackNode value) => scene.Members[field] = value;

    /// <summary>Returns a row of the map with # for walls, and dots for ground on which people can walk.</summary>
    string DescribeGround(int y) => string.Concat(Enumerable.Range(0, land.Width).Select(x => land.IsWall(new(x, y)) ? '#' : '.'));

    PackNode WriteIds(IEnumerable<ExpeditionMapObject> objects) => _writer.Numbers([.. objects.Select(mapObject => mapObject.Id)]);

    /// <summary>Completes the entry of a person: adds the name of the expedition to the goals between which the person is on the map.</summary>
    /// <remarks>Changes the entry itself, so each map can be written only once.</remarks>
    static PackNode WritePerson(PackNode person, string expedition)
    {
        foreach (string field in new[] { "from", "until" })
            if (person[field] is { } goal)
                person.Members[field] = new PackNodeWriter(goal).Text($"{expedition}#{goal.Text}");
        return person;
    }

    /// <summary>Writes the number of obstacles of each kind in each zone, and a hash of each zone's obstacles, so that the game notices changes.</summary>
    void WriteObstacleCounts(IEnumerable<IGrouping<string, ExpeditionMapObject>> kinds)
    {
        int[] zoneSize = [.. scene["gridZoneSize"]?.Items.Select(side => int.Parse(side.Text, CultureInfo.InvariantCulture)) ?? []];
        if (zoneSize is not [> 0 and var width, > 0 and var height])
            throw new PackValueException(scene, "the scene needs a 'gridZoneSize'");
        int columns = DivideRoundingUp(land.Width * Cells, width);
        int rows = DivideRoundingUp(land.Height * Cells, height);

        uint[] hashes = new uint[columns * rows];
        var counts = new List<PackNode>();
        foreach (var kind in kinds)
        {
            int[] zones = new int[columns * rows];
            foreach (var mapObject in kind)
            {
                // Zones are numbered column by column, as in ExpeditionSceneData.GetZoneIndex.
                var first = mapObject.Squares[0];
                int zone = first.x * Cells / width * rows + first.y * Cells / height;
                zones[zone]++;
                hashes[zone] = AddToHash(hashes[zone], string.Create(CultureInfo.InvariantCulture, $"{kind.Key} {mapObject.Id}"));
            }
            counts.Add(_writer.Object(("obstacle", _writer.Text(kind.Key)), ("zones", _writer.Numbers(zones))));
        }
        Set("obstaclesByZone", _writer.Array(counts));
        Set("zoneObstacleHashes", _writer.Numbers([.. hashes.Select(hash => (int)(hash & int.MaxValue))]));
    }

    static int DivideRoundingUp(int length, int part) => (length + part - 1) / part;

    /// <summary>Adds a text to a hash. Profiles store the hashes, so don't change them.</summary>
    /// <remarks>This is similar to the FNV-1a algorithm, but starts with 0 and takes whole characters instead of bytes.</remarks>
    static uint AddToHash(uint hash, string text)
    {
        const uint Prime = 16777619;
        foreach (char letter in text)
            hash = unchecked((hash ^ letter) * Prime);
        return hash;
    }
}
