using System.Text.Json;
using Corvane.Bake.Records;
using Engine.Formats;

namespace Corvane.Bake.Land;

/// <summary>Copies the tiles of the ground for the game, and checks that all models in them exist.</summary>
sealed class TileStep : IBakeStep
{
    const string Folder = "content/tiles";

    public string Name => "tiles";
    public IReadOnlyList<string> Code => ["tools/bake/Land/TileStep.cs"];
    public IReadOnlyList<string> Inputs => [Folder, "content/land.json", "content/farm.json"];

    public void Run(StepOutput output)
    {
        var tiles = Directory.GetFiles(output.Source(Folder), "*.json").ToDictionary(path => Path.GetFileNameWithoutExtension(path));
        foreach (var (name, path) in tiles)
        {
            CheckPictures(path, output.Report, picture => output.HasArt(picture + ModelFile.Ending) || tiles.ContainsKey(picture));
            output.Write(name + ".data.json", File.ReadAllBytes(path));
        }
        // If the records have errors, RecordStep reports them.
        if (RecordFiles.TryRead(output) is { } records)
            CheckRecords(output, records, tiles);
    }

    /// <summary>Checks that all models of a tile exist, and that each entry for a direction of a road has a model.</summary>
    /// <param name="report">Receives the errors.</param>
    /// <param name="exists">Whether a model or a tile has this name.</param>
    public static void CheckPictures(string path, Report report, Func<string, bool> exists)
    {
        string[] lines = File.ReadAllLines(path);
        using var tile = Read(path);
        Visit(tile.RootElement);

        // Checks a value of the tile, and all values that it contains.
        void Visit(JsonElement value)
        {
            if (value.ValueKind == JsonValueKind.Array)
                foreach (var part in value.EnumerateArray())
                    Visit(part);
            if (value.ValueKind != JsonValueKind.Object)
                return;
            // Only roads have a "directionType". Without a sprite for each direction, a road would have gaps.
            if (value.TryGetProperty("directionType", out var direction) && !HasSprite(value))
                ReportError(direction.GetString()!, $"Empty sprite in {direction}");
            foreach (var part in value.EnumerateObject())
                if (part.NameEquals("guid") && part.Value.GetString() is { Length: > 0 } picture && !exists(picture))
                    ReportError(picture, $"The tile shows '{picture}', which doesn't exist.");
                else
                    Visit(part.Value);
        }

        // The reader doesn't tell where a value was, so the error refers to the first line that contains the word.
        void ReportError(string word, string message) =>
            report.Error(new(path, 1 + Array.FindIndex(lines, line => line.Contains($"\"{word}\""))), message);
    }

    static bool HasSprite(JsonElement entry) =>
        entry.TryGetProperty("sprite", out var sprite)
        && sprite.ValueKind == JsonValueKind.Object
        && sprite.TryGetProperty("guid", out var name)
        && name.GetString() != "";

    /// <summary>Checks that the tiles named by the land's record exist, and that the farm's record lists all cells with unpassable tiles.</summary>
    /// <param name="tiles">The paths of the tiles, by their names.</param>
    static void CheckRecords(StepOutput output, PackSet records, Dictionary<string, string> tiles)
    {
        var land = records.Items.OfType<LandData>().Single();
        var farm = records.Items.OfType<HomeSceneData>().First();
        string[] missing = [.. land.blockMap.tiles
            .Select(entry => entry.tile)
            .Concat(land.roadBlocks.Select(block => block.road))
            .Distinct()
            .Where(tile => !tiles.ContainsKey(tile))];
        foreach (string tile in missing)
            ReportError(land, $"There is no tile '{tile}' in {Folder}.");
        if (missing.Length > 0)
            return;

        // The shared logic can't read tiles, so the farm's record repeats which cells are unpassable.
        var unpassable = land.blockMap.Cells
            .Where(entry => farm.fullSize.Contains(entry.Cell) && IsUnpassable(tiles[entry.Tile]))
            .Select(entry => entry.Cell);
        if (!farm.roads.ToHashSet().SetEquals(unpassable))
            ReportError(farm, "'roads' must contain exactly the cells whose tiles are unpassable.");

        void ReportError(GameItemBase record, string message)
        {
            var error = records.ErrorIn(record, "");
            output.Report.Error(new(output.Source(Path.Combine(RecordFiles.Folder, error.File)), error.Line), message);
        }
    }

    static bool IsUnpassable(string path)
    {
        using var tile = Read(path);
        return tile.RootElement.TryGetProperty("data", out var data) && data.TryGetProperty("unpassable", out var value) && value.GetBoolean();
    }

    static JsonDocument Read(string path) =>
        JsonDocument.Parse(File.ReadAllText(path), new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip });
}
