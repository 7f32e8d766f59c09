using System.Globalization;

namespace Corvane;

/// <summary>Converts the maps of expeditions into data that the game can load, with numbers instead of letters and names.</summary>
public static class ExpeditionMaps
{
    const string Lands = "ExpeditionLand", Scenes = "ExpeditionScene";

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
        var buildings = files.SelectMany(file => Read(file, "ExpeditionBuilding")).ToDictionary();
        var obstacles = files.SelectMany(file => Read(file, "ExpeditionObstacle")).ToDictionary();
        var expeditions = files.SelectMany(file => Read(file, "Expedition")).ToDictionary();
        var landOf = expeditions.ToDictionary(expedition => expedition.Key, expedition => Elements(expedition.Value)
            .Select(node => node["scene"]).Where(scene => scene is not null).Select(scene => lands.GetValueOrDefault(scene!.Text)).FirstOrDefault());

        foreach (var land in lands.Values)
        {
            foreach (var mapObject in land.Objects)
                Check(mapObject, buildings, obstacles);
            land.Check(kind => buildings.TryGetValue(kind, out var building) && building["passableOnBuilt"]?.Text != "true");
        }
        foreach (var (name, expedition) in expeditions)
            if (landOf[name] is { } land)
                foreach (var node in Elements(expedition))
                    foreach (string field in new[] { "obstacles", "targets", "sceneRef" })
                        ReplaceNames(node, field, land);
        foreach (var file in files)
        {
            file.Members.Remove(Lands);
            ConvertScenes(file, lands, obstacles, landOf);
            ConvertTutorials(file, landOf);
        }
    }

    static IEnumerable<ExpeditionLand> ReadLands(IEnumerable<PackNode> files) =>
        files.SelectMany(file => Read(file, Lands)).Select(land => new ExpeditionLand(land.Key, land.Value));

    static void ConvertScenes(
        PackNode file, Dictionary<string, ExpeditionLand> lands, Dictionary<string, PackNode> obstacles, Dictionary<string, ExpeditionLand?> landOf)
    {
        if (file[Scenes] is not { } section)
            return;
        var scenes = new PackNodeWriter(section).Object();
        foreach (var (name, scene) in PackTable.Named(section))
        {
            scenes.Members[name] = scene;
            if (!lands.TryGetValue(name, out var land))
                throw new PackValueException(scene, $"there is no map '{name}'");
            new ExpeditionSceneWriter(land, scene).Write(obstacles, landOf.First(expedition => expedition.Value == land).Key);
        }
        file.Members[Scenes] = scenes;
    }

    /// <summary>Replaces the names of map objects in tutorials with their ids.</summary>
    static void ConvertTutorials(PackNode file, Dictionary<string, ExpeditionLand?> landOf)
    {
        const string Key = "expeditionTutorials";
        if (file["Tutorial"] is not { } tutorials || tutorials[Key] is not { } table)
            return;
        var converted = new PackNodeWriter(table).Array(PackTable.IsTable(table) ? PackTable.Rows(table) : table.Items);
        foreach (var tutorial in converted.Items)
            if (landOf.GetValueOrDefault(tutorial["node"]!.Text.Split('#')[0]) is { } land)
                ReplaceNames(tutorial, "targets", land);
        tutorials.Members[Key] = converted;
    }

    static void ReplaceNames(PackNode record, string field, ExpeditionLand land)
    {
        if (record[field] is { } names)
            record.Members[field] = new PackNodeWriter(names).Text(
                string.Join(' ', land.Find(names).Select(mapObject => string.Create(CultureInfo.InvariantCulture, $"{land.Name}#{mapObject.Id}"))));
    }

    static void Check(ExpeditionLand.MapObject mapObject, Dictionary<string, PackNode> buildings, Dictionary<string, PackNode> obstacles)
    {
        var record = buildings.GetValueOrDefault(mapObject.Kind) ?? obstacles.GetValueOrDefault(mapObject.Kind)
            ?? throw new PackValueException(mapObject.Sign, $"there is no building or obstacle '{mapObject.Kind}'");
        int[] size = [.. record["size"]?.Items.Select(side => int.Parse(side.Text, CultureInfo.InvariantCulture) / ExpeditionSceneData.SquareCells) ?? []];
        var (first, last) = (mapObject.Squares[0], new Vector2Int(mapObject.Squares.Max(square => square.x), mapObject.Squares.Max(square => square.y)));
        if (size is not [var width, var height] || last != first + new Vector2Int(width - 1, height - 1) || mapObject.Squares.Count != width * height)
            throw new PackValueException(mapObject.Sign, $"the size of '{mapObject.Kind}' on the map differs from the size in its record");
    }

    static IEnumerable<KeyValuePair<string, PackNode>> Read(PackNode file, string className) => file[className] is { } section ? PackTable.Named(section) : [];

    static IEnumerable<PackNode> Elements(PackNode container) => container["elements"]?.Items ?? [];
}
