namespace Corvane.Games;

/// <summary>Continues a layer of <see cref="RaceScenery"/> along the whole river: objects that the plane has passed appear again at the right.</summary>
/// <param name="layer">The layer, which must be long enough for the window (<see cref="Extend"/>).</param>
/// <param name="models">The objects of the layer, in the same order.</param>
sealed class SceneryLoop(RaceCourse course, RaceScenery.Layer layer, SceneObject[] models)
{
    /// <summary>How far an object extends beyond its position, in UI units.</summary>
    const float Reach = 420;

    /// <summary>The objects with their positions on the course, from left to right.</summary>
    readonly Queue<(SceneObject Model, Vector2 Position)> _objects = new(models.Zip(layer.Things.Select(thing => new Vector2(thing.X, thing.Y))));

    /// <summary>Repeats a layer until it is so long that objects reappear outside a view of this width.</summary>
    public static RaceScenery.Layer Extend(RaceScenery.Layer layer, float view)
    {
        int count = Math.Max(1, (int)MathF.Ceiling((view + 2 * Reach) / layer.Length));
        // The copies are on the left, where the view of a wide window begins.
        List<RaceScenery.Thing> things = [];
        for (int i = 1 - count; i <= 0; i++)
            things.AddRange(layer.Things.Select(thing => thing with { X = thing.X + i * layer.Length }));
        return new(count * layer.Length, [.. things]);
    }

    /// <summary>Moves objects that have left the view on the left to the right end of the layer.</summary>
    /// <param name="middle">The position along the course in the middle of the view.</param>
    public void MoveTo(float middle)
    {
        while (_objects.Peek().Position.X < middle - KitCanvas.Width / 2 - Reach)
        {
            var (model, position) = _objects.Dequeue();
            position.X += layer.Length;
            model.Position = course.At(position);
            _objects.Enqueue((model, position));
        }
    }
}
