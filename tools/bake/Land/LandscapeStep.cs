using System.Text.Json;
using Corvane.Bake.Records;
using Engine.Formats;

namespace Corvane.Bake.Land;

/// <summary>Paints what grows and lies wild on the land, for the game's class <c>Landscape</c>.</summary>
sealed class LandscapeStep : IBakeStep
{
    static readonly JsonSerializerOptions Json = new() { IncludeFields = true };

    public string Name => "landscape";
    public IReadOnlyList<string> Code => ["tools/bake/Land"];
    public IReadOnlyList<string> Inputs => ["content/land.json", "content/farm.json", "content/city.json"];

    public void Run(StepOutput output)
    {
        // Mistakes in the records are told by their own step.
        if (RecordFiles.TryRead(output) is not { } records)
            return;
        var land = records.Items.OfType<LandData>().Single();
        var farm = records.Items.OfType<HomeSceneData>().First();
        var obstacles = new ObstaclePainter(land, farm);
        var data = new
        {
            obstacles = obstacles.Paint().ToData(),
            obstacleTypes = obstacles.Kinds.Select(kind => new
            {
                alias = kind,
                obstacles = ModelsOf(output, kind),
                sways = kind is not ("rock" or "log"),
                minSize = new { X = .9f, Y = .9f },
                maxSize = new { X = 1.1f, Y = 1.1f },
                count = ObstaclePainter.Most,
            }),
        };
        output.Write("landscape.data.json", stream => JsonSerializer.Serialize(stream, new { @class = "Landscape", data }, Json));
    }

    /// <summary>All that only differ by a number at the end.</summary>
    static object[] ModelsOf(StepOutput output, string kind) =>
        [.. Enumerable.Range(1, 9).Select(number => $"{kind}{number}").Prepend(kind).Where(name => output.HasArt(name + ModelFile.Ending)).Select(name => new { guid = name })];
}
