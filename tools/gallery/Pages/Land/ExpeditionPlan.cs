using System.Text.Json;

namespace Corvane.Gallery;

/// <summary>What stands on the map of an expedition, and where. Read from <c>expeditions.json</c>, until the game has records of it.</summary>
sealed class ExpeditionPlan
{
    static readonly JsonElement Records = Read();

    /// <summary>Kinds of ground; all other letters are things.</summary>
    const string Ground = ".=,~^*@";

    readonly string[] _map, _landmarks;

    public ExpeditionPlan(string name)
    {
        var land = Records.GetProperty("ExpeditionLand").GetProperty(name);
        _map = [.. land.GetProperty("map").EnumerateArray().Select(row => row.GetString()!)];
        var signs = land.GetProperty("signs").GetProperty("rows").EnumerateArray().ToDictionary(row => row[0].GetString()![0]);
        _landmarks = land.GetProperty("landmarks").GetString()!.Split(' ');
        Things = [.. FindThings(signs)];
        People = [.. land.GetProperty("people").GetProperty("rows").EnumerateArray().Select(row => (row[0].GetString()!, new Vector2Int(row[1][0].GetInt32(), row[1][1].GetInt32()))).DistinctBy(person => person.Item1)];
        int entry = Array.FindIndex(_map, row => row.Contains('@'));
        Entry = new(_map[entry].IndexOf('@'), entry);
    }

    /// <summary>Something on one square, or on a block of them.</summary>
    /// <param name="View">The model, or the name that its kinds share.</param>
    /// <param name="Built">What takes its place when the player has done its task; null for obstacles.</param>
    /// <param name="IsOneOfAKind">It has a name of its own.</param>
    /// <param name="IsLandmark">It is seen above the clouds from the start.</param>
    public readonly record struct Thing(string View, string? Built, bool IsOneOfAKind, bool IsLandmark, RectInt Squares);

    public IReadOnlyList<Thing> Things { get; }

    /// <summary>Each where they are met first.</summary>
    public IReadOnlyList<(string Model, Vector2Int Square)> People { get; }

    /// <summary>Where the boat lands.</summary>
    public Vector2Int Entry { get; }

    IEnumerable<Thing> FindThings(Dictionary<char, JsonElement> signs)
    {
        var obstacles = RowsOf("ExpeditionObstacle");
        var buildings = RowsOf("ExpeditionBuilding");
        for (int y = 0; y < _map.Length; y++)
            for (int x = 0; x < _map[y].Length; x++)
            {
                char letter = _map[y][x];
                // A block counts once, by its first square.
                if (Ground.Contains(letter) || !char.IsLower(letter) && char.IsLetterOrDigit(letter) && (x > 0 && _map[y][x - 1] == letter || y > 0 && _map[y - 1][x] == letter))
                    continue;
                string kind = signs[letter][1].GetString()!;
                string? name = signs[letter][2].GetString();
                if (buildings.TryGetValue(kind, out var building))
                    yield return new(building[2].GetString()!, building[3].GetString(), true, _landmarks.Contains(name), new(x, y, building[1][0].GetInt32() / 2, building[1][1].GetInt32() / 2));
                else
                    yield return new(obstacles[kind][1].GetString() ?? kind, null, name == kind, false, new(x, y, 1, 1));
            }
    }

    static Dictionary<string, JsonElement> RowsOf(string kind) => Records.GetProperty(kind).GetProperty("rows").EnumerateArray().ToDictionary(row => row[0].GetString()!);

    static JsonElement Read()
    {
        using var stream = typeof(ExpeditionPlan).Assembly.GetManifestResourceStream("expeditions.json")!;
        return JsonDocument.Parse(stream, new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip }).RootElement;
    }
}
