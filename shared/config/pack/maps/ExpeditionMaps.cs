using System.Globalization;

namespace Corvane;

/// <summary>Converts the maps of expeditions into data that the game can load, with numbers instead of letters and names.</summary>
/// <remarks>
/// Other records refer to the objects on a map by name. For example, a goal of an expedition has <c>"obstacles": "reedShore.driftLog"</c>, which
/// means all drift logs in an area. The names are replaced by the ids of these objects: <c>"upriverLand#4482 upriverLand#4610 …"</c>.
/// In the content files and in this class, the map of an expedition is called its land.
/// </remarks>
public static class ExpeditionMaps
{
    const string Lands = "ExpeditionLand";

    /// <summary>The fields of goals that contain the names of map objects.</summary>
    static readonly string[] GoalFields = ["obstacles", "targets", "sceneRef"];

    /// <summary>Returns the rows of letters of each map, for tools that draw the maps.</summary>
    /// <param name="files">The content files. <see cref="PackReader"/> must not have read them yet, because it removes the maps.</param>
    public static IEnumerable<(string Name, IReadOnlyList<string> Rows)> ReadLetters(IEnumerable<PackNode> files) =>
        ReadLands(files).Select(land => (land.Name, land.Drawing.Rows));

    /// <summary>Replaces the maps in the loaded content files with data in the records of expeditions, scenes and tutorials.</summary>
    internal static void Convert(IReadOnlyList<PackNode> files)
    {
        var lands = ReadLands(files).ToDictionary(land => land.Name);
        if (lands.Count == 0)
            return;
        var obstacles = FindRecords(files, "ExpeditionObstacle").ToDictionary();
        var check = new ExpeditionLandCheck(buildings: FindRecords(files, "ExpeditionBuilding").ToDictionary(), obstacles);
        foreach (var land in lands.Values)
            check.Check(land);

        // The following steps change different records, so their order doesn't matter.
        var expeditions = FindExpeditions(files, lands);
        foreach (var expedition in expeditions)
            ConvertGoals(expedition);
        foreach (var file in files)
        {
            file.Members.Remove(Lands);
            ConvertScenes(file, expeditions, obstacles.Keys);
            ConvertTutorials(file, expeditions);
        }
    }

    static IEnumerable<ExpeditionLand> ReadLands(IEnumerable<PackNode> files) =>
        FindRecords(files, Lands).Select(land => new ExpeditionLand(land.Key, land.Value));

    /// <summary>Returns the expeditions that have a map.</summary>
    static List<MappedExpedition> FindExpeditions(IEnumerable<PackNode> files, Dictionary<string, ExpeditionLand> lands)
    {
        var found = new List<MappedExpedition>();
        foreach (var (name, record) in FindRecords(files, "Expedition"))
        {
            var goals = record["elements"]?.Items ?? [];
            // All goals are on the same map, so the first one with a scene tells it. The scene and its map have the same name.
            var scene = goals.Select(goal => goal["scene"]).FirstOrDefault(scene => scene is not null);
            if (scene is not null && lands.TryGetValue(scene.Text, out var land))
                found.Add(new(name, goals, land));
        }
        return found;
    }

    /// <summary>Replaces the names of map objects in the goals of an expedition with their ids.</summary>
    static void ConvertGoals(MappedExpedition expedition)
    {
        foreach (var goal in expedition.Goals)
            foreach (string field in GoalFields)
                ReplaceNames(goal, field, expedition.Land);
    }

    /// <summary>Adds the data of the maps to the scenes in a file. If the scenes are written as a table, it becomes an object.</summary>
    static void ConvertScenes(PackNode file, List<MappedExpedition> expeditions, ICollection<string> obstacles)
    {
        const string Scenes = "ExpeditionScene";
        if (file[Scenes] is not { } section)
            return;
        var scenes = new PackNodeWriter(section).Object();
        foreach (var (name, scene) in PackTable.Named(section))
        {
            var expedition = expeditions.Find(expedition => expedition.Land.Name == name)
                ?? throw new PackValueException(scene, $"there is no map '{name}', or no expedition uses it");
            new ExpeditionSceneWriter(expedition.Land, scene).Write(obstacles, expedition.Name);
            scenes.Members[name] = scene;
        }
        file.Members[Scenes] = scenes;
    }

    /// <summary>Replaces the names of map objects in tutorials with their ids.</summary>
    static void ConvertTutorials(PackNode file, List<MappedExpedition> expeditions)
    {
        const string Tutorials = "expeditionTutorials";
        if (file["Tutorial"] is not { } section || section[Tutorials] is not { } table)
            return;
        var converted = new PackNodeWriter(table).Array(PackTable.IsTable(table) ? PackTable.Rows(table) : table.Items);
        foreach (var tutorial in converted.Items)
        {
            // The node is a goal of an expedition, such as upriver#31.
            string name = tutorial["node"]!.Text.Split('#')[0];
            if (expeditions.Find(expedition => expedition.Name == name) is { } expedition)
                ReplaceNames(tutorial, "targets", expedition.Land);
        }
        section.Members[Tutorials] = converted;
    }

    /// <summary>Replaces the names in a field with the ids of the objects that they mean. Does nothing if the record lacks the field.</summary>
    static void ReplaceNames(PackNode record, string field, ExpeditionLand land)
    {
        if (record[field] is not { } names)
            return;
        var ids = land.Find(names).Select(mapObject => string.Create(CultureInfo.InvariantCulture, $"{land.Name}#{mapObject.Id}"));
        record.Members[field] = new PackNodeWriter(names).Text(string.Join(' ', ids));
    }

    /// <summary>Returns the records of a class in all files, by name.</summary>
    static IEnumerable<KeyValuePair<string, PackNode>> FindRecords(IEnumerable<PackNode> files, string className) =>
        files.Select(file => file[className]).OfType<PackNode>().SelectMany(PackTable.Named);

    /// <summary>An expedition that takes place on a map.</summary>
    sealed record MappedExpedition(string Name, List<PackNode> Goals, ExpeditionLand Land);
}
