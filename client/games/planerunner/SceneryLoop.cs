namespace Corvane.Games;

/// <summary>Continues a layer of <see cref="RaceScenery"/> along the whole river: objects that the plane has passed appear again at the right.</summary>
/// <param name="layer">The layer, which must be long enough for the window (<see cref="Extend"/>).</param>
/// <param name="models">The objects of the layer, in the same order.</param>
sealed class SceneryLoop(RaceCourse course, RaceScenery.Layer layer, SceneObject[] models)
{
    /// <summary>How far an object extends beyond its position, in UI units.</summary>
    const float Reach = 420;

    readonly float[] _positions = [.. layer.Things.Select(thing => thing.X)];
    int _leftmostIndex;

    /// <summary>Repeats a layer until it is so long that objects reappear outside a view of this width.</summary>
    public static RaceScenery.Layer Extend(RaceScenery.Layer layer, float view)
    {
        int count = Math.Max(1, (int)MathF.Ceiling((view + 2 * Reach) / layer.Length));
        // The copies are on the left, where the view of a wide window begins.
        var things = Enumerable.Range(1 - count, count).SelectMany(i => layer.Things.Select(thing => thing with { X = thing.X + i * layer.Length }));
        return new(count * layer.Length, [.. things]);
    }

    /// <summary>Moves objects that have left the view on the left to the right end of the layer.</summary>
    /// <param name="middle">The position along the course in the middle of the view.</param>
    public void MoveTo(float middle)
    {
        while (_positions[_leftmostIndex] < middle - KitCanvas.Width / 2 - Reach)
        {
            _positions[_leftmostIndex] += layer.Length;
            models[_leftmostIndex].Position = course.At(new(_positions[_leftmostIndex], layer.Things[_leftmostIndex].Y));
            _leftmostIndex = (_leftmostIndex + 1) % _positions.Length;
        }
    }
}
