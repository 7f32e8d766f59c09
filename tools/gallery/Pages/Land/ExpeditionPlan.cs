namespace Corvane.Gallery;

/// <summary>The objects and people on the map of an expedition, with their positions in squares.</summary>
sealed class ExpeditionPlan
{
    public ExpeditionPlan(string name)
    {
        var scene = GameData.All<ExpeditionSceneData>().First(scene => scene.name == name);
        Things = [.. scene.places.SelectMany(kind => kind.ids.Select(id => Describe(scene, kind, id)))];
        People = [.. scene.people.DistinctBy(person => person.character).Select(person => (person.character.name, person.at))];
        Entry = ToSquares(scene.avatarSpawn);
    }

    /// <summary>An object that covers one or more squares.</summary>
    /// <param name="View">The name of the model, without the number of its variant.</param>
    /// <param name="Built">The model after the player has worked on the object, or null for obstacles.</param>
    /// <param name="IsOneOfAKind">Whether the map contains only one such object.</param>
    /// <param name="IsLandmark">Whether the object is visible above the clouds from the start.</param>
    public readonly record struct Thing(string View, string? Built, bool IsOneOfAKind, bool IsLandmark, RectInt Squares);

    public IReadOnlyList<Thing> Things { get; }

    /// <summary>The people on the map, each at the position where the player first meets them.</summary>
    public IReadOnlyList<(string Model, Vector2 Square)> People { get; }

    /// <summary>The square where the player's boat lands.</summary>
    public Vector2Int Entry { get; }

    static Thing Describe(ExpeditionSceneData scene, ExpeditionObjectGroup kind, SceneId id)
    {
        var (at, size) = (ToSquares(ExpeditionSceneData.GetPosition(id)), ToSquares(kind.entity.size));
        return new(
            kind.entity.view.guid,
            (kind.entity as ExpeditionBuildingData)?.states[^1].guid,
            kind.ids.Length == 1,
            scene.landmarks.Contains(id),
            new(at.x, at.y, size.x, size.y));
    }

    static Vector2Int ToSquares(Vector2Int cells) => new(cells.x / ExpeditionSceneData.SquareCells, cells.y / ExpeditionSceneData.SquareCells);
}
