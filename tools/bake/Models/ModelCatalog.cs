namespace Corvane.Bake.Models;

/// <summary>Lists all models except the land. To add one, add a line to the file of its feature, and build it with the methods in <c>Families</c>.</summary>
/// <remarks>
/// The game finds models by name. Most names are in the records in "content" or in the client's code, some without the number at their end.
/// <see cref="ModelSource"/> explains the settings of a model, such as <c>ShadeDetail</c>.
/// </remarks>
static partial class ModelCatalog
{
    // The lists in the other files must stay computed properties (=>), because static fields of several files are initialized in no defined order.
    public static IReadOnlyList<ModelSource> All { get; } =
    [
        .. Factories, .. FarmHouses, .. Fields,
        .. Town, .. Traffic,
        .. Decor, .. Props, .. Tiles, .. Lots,
        .. Nature, .. Living,
        .. Upriver, .. Paths, .. Obstacles, .. Finds,
        .. Tales,
        .. Blast,
        .. Plane,
        .. Dig,
    ];

    /// <summary>The movement of a building whose door opens when the player clicks it.</summary>
    static IReadOnlyList<Movement> Door => [Mechanics.Door];

    /// <summary>The movements of a workshop: while it works, it smokes, its wheel turns and its window is lit. Its door can open.</summary>
    static IReadOnlyList<Movement> Shop => [.. Mechanics.Working, Mechanics.Door];

    /// <summary>Returns the same models without pictures, because shops and lists don't show them.</summary>
    static IEnumerable<ModelSource> WithoutPictures(IEnumerable<ModelSource> models) => models.Select(model => model with { Picture = PictureKind.None });

    /// <summary>Returns the same building with a door that opens. The building must have a part called "door".</summary>
    static ModelSource Opens(ModelSource house) => house with { Movements = Door };

    /// <summary>Creates one model for each level of a building. The names end with the level, such as <c>observatory1</c>.</summary>
    static IEnumerable<ModelSource> Levels(string name, int count, Func<int, Action<Kit>> build) =>
        Enumerable.Range(1, count).Select(level => new ModelSource(name + level, build(level)));

    /// <summary>Makes an emblem small enough for the goods in a shop's window.</summary>
    static Action<Kit> Small(Action<Kit> emblem) => kit =>
    {
        // Emblems have their middle at the current position, but goods must stand on it.
        using (kit.At(0, .14f, 0, scale: .4f))
            emblem(kit);
    };
}
