/*
 * Pairs six model names with the calls that build them on a kit; only the shovel has movements,
 * and its picture kind is None.
 */
namespace Corvane.Bake.Models;

static partial class ModelCatalog
{
    static IEnumerable<ModelSource> Dig =>
    [
        new("coveredIsland", kit => kit.CoveredIsland()),
        new("buriedWhale", kit => kit.BuriedWhale()),
        new("buriedKey", kit => kit.Key()),
        new("buriedLantern", kit => kit.BuriedLantern()),
        new("landedBalloon", kit => kit.LandedBalloon()),
        new("digShovel", kit => kit.DigShovel()) { Movements = GameTools.Digging, Picture = PictureKind.None },
    ];
}
