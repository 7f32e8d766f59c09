using System.Globalization;

namespace Corvane;

/// <summary>Converts the maps of expeditions into data that the game can load, with numbers instead of letters and names.</summary>
/// <remarks>
/// Other records refer to the objects on a map by name. For example, a goal of an expedition has <c>"obstacles": "reedShore.driftLog"</c>, which
/// means all drift logs in an area. The names are replaced by the ids of these objects: <c>"upriverLand#2310 upriverLand#2438"</c>.
/// In the content files and in this class, the map of an expedition is called its land.
/// </remarks>
public sealed class ExpeditionMaps
{
    const string Lands = "ExpeditionLand", Scenes = "ExpeditionScene";

    /// <summary>The maps by name. Each has the same name as the scene to which it belongs.</summary>
    readonly Dictionary<string, ExpeditionLand> _lands;

    // The records of all files, by name.
    readonly Dictionary<string, PackNode> _buildings;
    readonly Dictionary<string, PackNode> _obstacles;
    readonly Dictionary<string, PackNode> _expeditions;

    /// <summary>The map of each expedition, or null if it has none.</summary>
    readonly Dictionary<string, ExpeditionLand?> _landOf;

    ExpeditionMaps(IReadOnlyList<PackNode> files, Dictionary<string, ExpeditionLand> lands)
    {
        _lands = lands;
        _buildings = files.SelectMany(file => Read(file, "ExpeditionBuilding")).ToDictionary();
        _obstacles = files.SelectMany(file => Read(file, "ExpeditionObstacle")).ToDictionary();
        _expeditions = files.SelectMany(file => Read(file, "Expedition")).ToDictionary();
        _landOf = _expeditions.ToDictionary(expedition => expedition.Key, expedition => FindLand(expedition.Value));
    }

    /// <summary>Returns the rows of letters of each map, for tools that draw the maps.</summary>
    /// <param name="files">The content files. <see cref="PackReader"/> must not have read them yet, because it removes the maps.</param>
    public static IEnumerable<(string Name, IReadOnlyList<string> Rows)> ReadLetters(IEnumerable<PackNode> files) =>
        ReadLands(files).Select(land => (land.Name, land.Rows));

    /// <summary>Replaces the maps in the loaded content files with data in the records of expeditions, scenes and tutorials.</summary>
    internal static void Convert(IReadOnlyList<PackNode> files)
    {
        var lands = ReadLands(files).ToDictionary(land => land.Name);
        if (lands.Count == 0)
            return;
        var maps = new ExpeditionMaps(files, lands);
        maps.CheckObjects();
        maps.ConvertExpeditions();
        foreach (var file in files)
        {
            file.Members.Remove(Lands);
            maps.ConvertScenes(file);
            maps.ConvertTutorials(file);
        }
    }

    static IEnumerable<ExpeditionLand> ReadLands(IEnumerable<PackNode> files) =>
        files.SelectMany(file => Read(file, Lands)).Select(land => new ExpeditionLand(land.Key, land.Value));

    /// <summary>Returns the map of an expedition, or null if it has none. All its goals are on the same map, so the first one with a scene tells it.</summary>
    ExpeditionLand? FindLand(PackNode expedition)
    {
        var scene = Elements(expedition).Select(goal => goal["scene"]).FirstOrDefault(scene => scene is not null);
        return scene is null ? null : _lands.GetValueOrDefault(scene.Text);
    }

    /// <summary>Returns the name of the expedition that uses a map, or null. Each map belongs to a single expedition.</summary>
    string? FindExpedition(ExpeditionLand land) => _landOf.FirstOrDefault(entry => entry.Value == land).Key;

    /// <summary>Checks that the maps fit the records of the objects on them, and that the player can reach every square.</summary>
    void CheckObjects()
    {
        foreach (var land in _lands.Values)
        {
            foreach (var mapObject in land.Objects)
                CheckSize(mapObject);
            land.Check(kind => _buildings.TryGetValue(kind, out var building) && building["passableOnBuilt"]?.Text != "true");
        }
    }

    /// <summary>Checks that an object has a record, and covers a rectangle of the size that the record defines.</summary>
    void CheckSize(ExpeditionMapObject mapObject)
    {
        var record = _buildings.GetValueOrDefault(mapObject.Kind) ?? _obstacles.GetValueOrDefault(mapObject.Kind)
            ?? throw new PackValueException(mapObject.Sign, $"there is no building or obstacle '{mapObject.Kind}'");
        int[] size = [.. record["size"]?.Items.Select(side => int.Parse(side.Text, CultureInfo.InvariantCulture) / ExpeditionSceneData.SquareCells) ?? []];
        if (size is not [var width, var height] || !IsRectangle(mapObject.Squares, width, height))
            throw new PackValueException(mapObject.Sign, $"the size of '{mapObject.Kind}' on the map differs from the size in its record");
    }

    static bool IsRectangle(IReadOnlyList<Vector2Int> squares, int width, int height)
    {
        var last = new Vector2Int(squares.Max(square => square.x), squares.Max(square => square.y));
        return last == squares[0] + new Vector2Int(width - 1, height - 1) && squares.Count == width * height;
    }

    /// <summary>Replaces the names of map objects in the expeditions' goals with their ids.</summary>
    void ConvertExpeditions()
    {
        foreach (var (name, expedition) in _expeditions)
            if (_landOf[name] is { } land)
                foreach (var goal in Elements(expedition))
                    foreach (string field in new[] { "obstacles", "targets", "sceneRef" })
                        ReplaceNames(goal, field, land);
    }

    /// <summary>Adds the data of the maps to the scenes in a file. If the scenes are written as a table, it becomes an object.</summary>
    void ConvertScenes(PackNode file)
    {
        if (file[Scenes] is not { } section)
            return;
        var scenes = new PackNodeWriter(section).Object();
        foreach (var (name, scene) in PackTable.Named(section))
        {
            scenes.Members[name] = scene;
            if (!_lands.TryGetValue(name, out var land))
                throw new PackValueException(scene, $"there is no map '{name}'");
            string expedition = FindExpedition(land) ?? throw new PackValueException(scene, $"no expedition uses the map '{name}'");
            new ExpeditionSceneWriter(land, scene).Write(_obstacles, expedition);
        }
        file.Members[Scenes] = scenes;
    }

    /// <summary>Replaces the names of map objects in tutorials with their ids.</summary>
    void ConvertTutorials(PackNode file)
    {
        const string Key = "expeditionTutorials";
        if (file["Tutorial"] is not { } tutorials || tutorials[Key] is not { } table)
            return;
        var converted = new PackNodeWriter(table).Array(PackTable.IsTable(table) ? PackTable.Rows(table) : table.Items);
        foreach (var tutorial in converted.Items)
        {
            // The node is a goal of an expedition, such as upriver#31.
            string expedition = tutorial["node"]!.Text.Split('#')[0];
            if (_landOf.GetValueOrDefault(expedition) is { } land)
                ReplaceNames(tutorial, "targets", land);
        }
        tutorials.Members[Key] = converted;
    }

    /// <summary>Replaces the names in a field with the ids of the objects that they mean. Does nothing if the record lacks the field.</summary>
    static void ReplaceNames(PackNode record, string field, ExpeditionLand land)
    {
        if (record[field] is not { } names)
            return;
        var ids = land.Find(names).Select(mapObject => string.Create(CultureInfo.InvariantCulture, $"{land.Name}#{mapObject.Id}"));
        record.Members[field] = new PackNodeWriter(names).Text(string.Join(' ', ids));
    }

    static IEnumerable<KeyValuePair<string, PackNode>> Read(PackNode file, string className) => file[className] is { } section ? PackTable.Named(section) : [];

    static IEnumerable<PackNode> Elements(PackNode container) => container["elements"]?.Items ?? [];
}
