namespace Corvane.Bake.Models;

/// <summary>Lists all models except the land. To add one, add a line to the file of its feature, and build it with the methods in <c>Families</c>.</summary>
/// <remarks><see cref="ModelSource"/> explains the settings of a model, such as <c>ShadeDetail</c>.</remarks>
static partial class ModelCatalog
{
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

    static IReadOnlyList<Movement> Door => [Mechanics.Door];

    static IReadOnlyList<Movement> Shop => [.. Mechanics.Working, Mechanics.Door];

    /// <summary>Returns the same models without pictures, because shops and lists don't show them.</summary>
    static IEnumerable<ModelSource> WithoutPictures(IEnumerable<ModelSource> models) => models.Select(model => model with { Picture = PictureKind.None });

    static ModelSource Opens(ModelSource house) => house with { Movements = Door };

    /// <summary>Creates one model for each level of a building.</summary>
    static IEnumerable<ModelSource> Levels(string name, int count, Func<int, Action<Kit>> build) =>
        Enumerable.Range(1, count).Select(level => new ModelSource(name + level, build(level)));

    static Action<Kit> Small(Action<Kit> emblem) => kit => { using (kit.At(0, .14f, 0, scale: .4f)) emblem(kit); };
}
