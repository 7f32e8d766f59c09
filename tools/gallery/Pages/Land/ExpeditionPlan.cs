namespace Corvane.Gallery;

/// <summary>What stands on the map of an expedition, and where, in squares.</summary>
sealed class ExpeditionPlan
{
    public ExpeditionPlan(string name)
    {
        var scene = GameData.All<ExpeditionSceneData>().First(scene => scene.name == name);
        Things = [.. scene.places.SelectMany(kind => kind.ids.Select(id => Describe(scene, kind, id)))];
        People = [.. scene.people.DistinctBy(person => person.character).Select(person => (person.character.name, person.at))];
        Entry = ToSquares(scene.avatarSpawn);
    }

    /// <summary>Something on one square, or on a block of them.</summary>
    /// <param name="View">The model, or the name that its kinds share.</param>
    /// <param name="Built">What takes its place when the player has done its task; null for obstacles.</param>
    /// <param name="IsOneOfAKind">It stands on the map once.</param>
    /// <param name="IsLandmark">It is seen above the clouds from the start.</param>
    public readonly record struct Thing(string View, string? Built, bool IsOneOfAKind, bool IsLandmark, RectInt Squares);

    public IReadOnlyList<Thing> Things { get; }

    /// <summary>Each where they are met first.</summary>
    public IReadOnlyList<(string Model, Vector2 Square)> People { get; }

    /// <summary>Where the boat lands.</summary>
    public Vector2Int Entry { get; }

    static Thing Describe(ExpeditionSceneData scene, ExpeditionObjectGroup kind, SceneId id)
    {
        var (at, size) = (ToSquares(ExpeditionSceneData.GetPosition(id)), ToSquares(kind.entity.size));
        return new(kind.entity.view.guid, (kind.entity as ExpeditionBuildingData)?.states[^1].guid, kind.ids.Length == 1, scene.landmarks.Contains(id), new(at.x, at.y, size.x, size.y));
    }

    static Vector2Int ToSquares(Vector2Int cells) => new(cells.x / ExpeditionSceneData.SquareCells, cells.y / ExpeditionSceneData.SquareCells);
}
