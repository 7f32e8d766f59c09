/*
 * Pairs two model names with their builders and movements, and gives the rake PictureKind.None.
 */
namespace Corvane.Bake.Models;

static partial class ModelCatalog
{
    static IEnumerable<ModelSource> Blast =>
    [
        new("sortIsland", kit => kit.SortIsland()) { Movements = EventIslands.Sorting },
        new("rakeSweep", kit => kit.Rake()) { Movements = GameTools.Sweeping, Picture = PictureKind.None },
    ];
}
