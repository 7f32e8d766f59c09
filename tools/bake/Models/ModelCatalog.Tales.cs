/*
 * Supplies a few story props to `All`, each with its own builder and without a picture.
 */
namespace Corvane.Bake.Models;

static partial class ModelCatalog
{
    /// <summary>
    /// `Waddling` and `Rustling` are already lists of movements, whereas `Fluttering` is a single
    /// one and needs the brackets.
    /// </summary>
    static IEnumerable<ModelSource> Tales =>
    [
        new("ducklings", kit => kit.Ducklings()) { ShadeDetail = 0, Movements = StoryProps.Waddling(5), Picture = PictureKind.None },
        new("duckling", kit => kit.Duckling("duckling")) { ShadeDetail = 0, Movements = StoryProps.Waddling(1), Picture = PictureKind.None },
        new("gateReeds", kit => kit.GateReeds()) { Picture = PictureKind.None },
        new("foundPage", kit => kit.FoundPage()) { ShadeDetail = 0, Movements = [StoryProps.Fluttering], Picture = PictureKind.None },
        new("questionTree", kit => kit.QuestionTree()) { ShadeDetail = 1, Movements = StoryProps.Rustling, Picture = PictureKind.None },
    ];
}
