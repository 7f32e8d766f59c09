using System.Text.Json;
using Corvane.Bake.Records;
using Engine.Formats;

namespace Corvane.Bake.Streets;

/// <summary>Makes the graph of the town's streets out of the plan of the land, and the pictures that they are paved with.</summary>
sealed class StreetStep : IBakeStep
{
    public string Name => "streets";
    public IReadOnlyList<string> Code => ["tools/bake/Streets", "engine/Assets/Formats"];
    public IReadOnlyList<string> Inputs => ["content/land.json", "content/city.json"];

    public void Run(StepOutput output)
    {
        output.Write("ground" + AtlasFile.Ending, stream => AtlasFile.Write(stream, GroundPictures.Make()));
        // Mistakes in the records are told by their own step.
        if (RecordFiles.TryRead(output) is not { } records)
            return;
        var plan = new StreetPlan(records.Items.OfType<LandData>().Single());
        foreach (var place in records.Items.OfType<CityBuildingInstanceData>())
            plan.AddWayTo(new(place.position.value.X, place.position.value.Z), hasCrosswalk: place.slotVariant.item is CityBuildingSlotData { buildingType: CityBuildingType.School });
        var graph = new { @class = "CityGraph", data = new { Nodes = plan.GetNodes() } };
        output.Write("streets.data.json", stream => JsonSerializer.Serialize(stream, graph, new JsonSerializerOptions { IncludeFields = true }));
    }
}
