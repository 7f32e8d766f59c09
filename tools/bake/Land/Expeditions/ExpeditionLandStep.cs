using System.Text.Json;
using Corvane.Bake.Records;
using Engine.Formats;

namespace Corvane.Bake.Land;

/// <summary>Makes the land of each expedition out of the letters of its map: a model, and what grows there, in the forms of the farm's <c>land</c> and <c>landscape</c>.</summary>
sealed class ExpeditionLandStep : IBakeStep
{
    public string Name => "expeditions";
    public IReadOnlyList<string> Code => ["tools/bake/Land", "tools/bake/Models", "engine/Assets/Formats"];
    public IReadOnlyList<string> Inputs => ["content/expedition.json"];
    public int Effort => 10;

    public void Run(StepOutput output)
    {
        // Mistakes in the records are told by their own step.
        if (RecordFiles.TryRead(output) is null)
            return;
        Parallel.ForEach(ExpeditionMaps.ReadLetters(RecordFiles.Read(output.Source(RecordFiles.Folder)).Files), land => Make(output, land.Name, land.Rows, ExpeditionGround.Legend));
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
