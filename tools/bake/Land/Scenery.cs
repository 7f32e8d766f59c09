using Engine.Formats;

namespace Corvane.Bake.Land;

/// <summary>Adds forests, bushes, benches and lanterns to the land.</summary>
/// <param name="land">The positions of everything except the forests.</param>
/// <param name="map">The kinds of ground, which decide where forests grow.</param>
/// <param name="readModel">Returns a finished model, or null if none has this name.</param>
sealed class Scenery(LandData land, LandMap map, Func<string, ModelData?> readModel)
{
    readonly Forest _forest = new(new(11), readModel, distance: 1.5f, scatter: 1.1f, oaks: .2f);

    public IEnumerable<ModelPart> Build() => [.. _forest.Plant(map.Reach, map.IsWood, map.HeightAt), .. Plants()];

    /// <summary>Converts a position from farm cells, whose y axis points towards the viewer, to the world, whose z axis points away from it.</summary>
    public static Vector3 ToGame(Vector2 cells, float height = 0) => new(cells.X, height, -cells.Y);

    IEnumerable<ModelPart> Plants()
    {
        foreach (var group in land.plants)
            foreach (var at in group.at)
            {
                var (near, far) = _forest.Turned(group.model, isFacingFront: group.model is "bench" or "jetty" or "lantern");
                yield return new(group.model, 0, ToGame(at, map.HeightAt(at)), near, far);
            }
    }
}
