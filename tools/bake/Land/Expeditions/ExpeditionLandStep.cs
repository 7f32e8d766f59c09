using System.Text.Json;
using Engine.Formats;

namespace Corvane.Bake.Land;

/// <summary>Makes the land of each expedition out of the letters of its map: a model, and what grows there, in the forms of the farm's <c>land</c> and <c>landscape</c>.</summary>
sealed class ExpeditionLandStep : IBakeStep
{
    /// <summary>The gallery's maps, until the game's records have them.</summary>
    const string Maps = "tools/gallery/Pages/Land/expeditions.json";

    public string Name => "expeditions";
    public IReadOnlyList<string> Code => ["tools/bake/Land", "tools/bake/Models", "engine/Assets/Formats"];
    public IReadOnlyList<string> Inputs => [Maps];

    public void Run(StepOutput output)
    {
        using var maps = JsonDocument.Parse(File.ReadAllText(output.Source(Maps)), new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip });
        Parallel.ForEach(maps.RootElement.GetProperty("ExpeditionLand").EnumerateObject(), land =>
            Make(output, land.Name, [.. land.Value.GetProperty("map").EnumerateArray().Select(row => row.GetString()!)], ExpeditionGround.Legend));
    }

    /// <summary>Makes the land of one expedition.</summary>
    /// <param name="output">Gets the files <c>NAME.model</c> and <c>NAMEscape.data.json</c>.</param>
    /// <param name="name">Of the land.</param>
    /// <param name="rows">One letter for each square, from north to south.</param>
    /// <param name="legend">What the letters of the ground mean. All others are things that stand on it.</param>
    public static void Make(StepOutput output, string name, IReadOnlyList<string> rows, IReadOnlyDictionary<char, Surface> legend)
    {
        var map = new ExpeditionMap(rows, legend);
        output.Write(name + ModelFile.Ending, stream => ModelFile.Write(stream, ExpeditionGround.Build(map, model => LandStep.ReadModel(output, model))));
        output.Write(name + "scape.data.json", stream => JsonSerializer.Serialize(stream, new { @class = "Landscape", data = new ExpeditionPlants(map).ToData() }, LandscapeStep.Json));
    }
}
