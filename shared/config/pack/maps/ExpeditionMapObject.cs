namespace Corvane;

/// <summary>A building or obstacle on the map. It covers one square or a block of squares.</summary>
/// <param name="Kind">The name of the building's or obstacle's record.</param>
/// <param name="Name">The name of the object, or null if it has none. Several objects can have the same name.</param>
/// <param name="Squares">The squares that the object covers. The position of the first square determines the object's id.</param>
/// <param name="Sign">The content file's entry for the letter that represents the object on the map. Error messages name its line.</param>
sealed record ExpeditionMapObject(string Kind, string? Name, IReadOnlyList<Vector2Int> Squares, PackNode Sign)
{
    /// <summary>The object's id. <see cref="ExpeditionSceneData.GetPosition"/> calculates the position from it.</summary>
    public int Id { get; } = (int)ExpeditionSceneData.GetObjectId(Squares[0]);
}
