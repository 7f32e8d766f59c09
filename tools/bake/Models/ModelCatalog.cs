namespace Corvane.Bake.Models;

/// <summary>Every model of the game. To add one, name it in the part of its feature and build it from the families.</summary>
static partial class ModelCatalog
{
    public static IReadOnlyList<ModelSource> All { get; } =
    [
        .. Factories, .. FarmHouses, .. Fields,
        .. Town, .. Traffic,
        .. Decor, .. Nature, .. Living,
        .. Upriver, .. Ways, .. Obstacles, .. Finds,
        .. Tales,
        .. Blast,
        .. Plane,
        .. Dig,
    ];

    static IReadOnlyList<Movement> Door => [Mechanics.Door];

    static IReadOnlyList<Movement> Shop => [.. Mechanics.Working, Mechanics.Door];

    static ModelSource Opens(ModelSource house) => house with { Movements = Door };

    /// <summary>One model for each level that the town can build.</summary>
    static IEnumerable<ModelSource> Levels(string name, int count, Func<int, Action<Kit>> build) =>
        Enumerable.Range(1, count).Select(level => new ModelSource(name + level, build(level)));

    static Action<Kit> Small(Action<Kit> emblem) => kit => { using (kit.At(0, .14f, 0, scale: .4f)) emblem(kit); };
}
