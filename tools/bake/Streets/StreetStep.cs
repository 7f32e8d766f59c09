using System.Text.Json;
using Corvane.Bake.Records;
using Engine.Formats;

namespace Corvane.Bake.Streets;

/// <summary>Creates the graph of the town's streets and the paving of its lots from the content files, and draws their textures.</summary>
sealed class StreetStep : IBakeStep
{
    static readonly JsonSerializerOptions Fields = new() { IncludeFields = true };

    public string Name => "streets";
    public IReadOnlyList<string> Code => ["tools/bake/Streets", "engine/Assets/Formats"];
    public IReadOnlyList<string> Inputs => ["content/land.json", "content/city.json"];

    public void Run(StepOutput output)
    {
        output.Write("ground" + AtlasFile.Ending, stream => AtlasFile.Write(stream, GroundPictures.Make()));
        // If the records have errors, RecordStep reports them.
        if (RecordFiles.TryRead(output) is not { } records)
            return;
        var land = records.Items.OfType<LandData>().Single();
        var streets = new StreetPlan(land);
        foreach (var lot in records.Items.OfType<CityBuildingInstanceData>())
            streets.ConnectBuilding(
                new(lot.position.value.X, lot.position.value.Z),
                hasCrosswalk: lot.slotVariant.item is CityBuildingSlotData { buildingType: CityBuildingType.School });
        object[] nodes = [.. streets.GetNodes(0, kind: "")];
        // Bicycles use a second, invisible copy of the street network.
        // It must come last: of two equally near nodes, the game takes the first, which must be the visible one.
        nodes = [.. nodes, .. streets.GetNodes(nodes.Length, "bicycle:")];
        output.Write("streets.data.json", stream => JsonSerializer.Serialize(stream,
            new { @class = "CityGraph", data = new { Nodes = nodes, Slices = land.squareSlices.Select(LotGrounds.MakeArea) } },
            Fields));

        var grounds = land.lotGrounds.ToLookup(piece => piece.name);
        foreach (var ground in grounds)
            output.Write(ground.Key + ".data.json", stream => JsonSerializer.Serialize(stream, LotGrounds.Make([.. ground]), Fields));
        foreach (var lot in records.Items.OfType<CitySlotInstanceData>().Where(lot => lot.areaData.guid != "" && !grounds.Contains(lot.areaData.guid)))
        {
            var source = records.ErrorIn(lot, "");
            output.Report.Error(
                new(output.Source(Path.Combine(RecordFiles.Folder, source.File)), source.Line),
                $"'lotGrounds' contains no ground with the name '{lot.areaData.guid}'.");
        }
    }
}
