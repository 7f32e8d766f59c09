using Corvane.Bake.Records;
using Engine.Formats;

namespace Corvane.Bake.Land;

/// <summary>Creates the models of the farm's and the town's land, and of the river of the race.</summary>
/// <remarks>
/// Each piece of land that players can buy or unlock is a separate part of the model, such as <c>area3</c> or <c>starHill</c>.
/// Only the gallery shows the land's part <c>water</c>: the game creates its own water.
/// </remarks>
sealed class LandStep : IBakeStep
{
    public string Name => "land";
    public IReadOnlyList<string> Code => ["tools/bake/Land", "tools/bake/Models", "engine/Assets/Formats"];
    public IReadOnlyList<string> Inputs => ["content/land.json", "content/farm.json", "content/city.json"];

    public void Run(StepOutput output)
    {
        // If the records have errors, RecordStep reports them.
        if (RecordFiles.TryRead(output) is not { } records)
            return;
        var land = records.Items.OfType<LandData>().Single();
        var map = new LandMap(land, records.Items.OfType<HomeSceneData>().First());
        var scenery = new Scenery(land, map, name => ReadModel(output, name));
        var model = new ModelData([new("land", -1, default, null, null), .. new Ground(land, map).Build(), .. scenery.Build()], []);
        output.Write("land" + ModelFile.Ending, stream => ModelFile.Write(stream, model));
        output.Write(RaceRiver.Name + ModelFile.Ending, stream => ModelFile.Write(stream, RaceRiver.Build()));
    }

    public static ModelData? ReadModel(StepOutput output, string name) =>
        output.HasArt(name + ModelFile.Ending) ? ModelFile.Read(new MemoryStream(output.ReadArt(name + ModelFile.Ending))) : null;
}
