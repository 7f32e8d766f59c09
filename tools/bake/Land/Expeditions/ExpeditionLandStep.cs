using System.Text.Json;
using Corvane.Bake.Records;
using Engine.Formats;

namespace Corvane.Bake.Land;

/// <summary>Creates two files for each expedition from the letters of its map: a model of the land, and data about its plants and shores.</summary>
sealed class ExpeditionLandStep : IBakeStep
{
    public string Name => "expeditions";
    public IReadOnlyList<string> Code => ["tools/bake/Land", "tools/bake/Models", "engine/Assets/Formats"];
    public IReadOnlyList<string> Inputs => ["content/expedition.json"];
    public int Effort => 10;

    public void Run(StepOutput output)
    {
        // If the records have errors, RecordStep reports them.
        if (RecordFiles.TryRead(output) is null)
            return;
        Parallel.ForEach(
            ExpeditionMaps.ReadLetters(RecordFiles.Read(output.Source(RecordFiles.Folder)).Files),
            land => Make(output, land.Name, land.Rows, ExpeditionGround.Legend));
    }

    /// <summary>Creates the land of one expedition.</summary>
    /// <param name="output">Receives the files <c>NAME.model</c> and <c>NAMEscape.data.json</c>.</param>
    /// <param name="rows">The rows of the map, from north to south, with one letter for each square.</param>
    /// <param name="legend">The kind of ground for each letter. All other letters are objects that stand on the ground.</param>
    public static void Make(StepOutput output, string name, IReadOnlyList<string> rows, IReadOnlyDictionary<char, Surface> legend)
    {
        var map = new ExpeditionMap(rows, legend);
        output.Write(name + ModelFile.Ending, stream => ModelFile.Write(stream, ExpeditionGround.Build(map, model => LandStep.ReadModel(output, model))));
        output.Write(name + "scape.data.json", stream =>
            JsonSerializer.Serialize(stream, new { @class = "Landscape", data = new ExpeditionPlants(map).ToData() }, LandscapeStep.Json));
    }
}
