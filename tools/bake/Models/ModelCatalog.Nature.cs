/*
 * Supplies trees, plants, rocks and landmarks to `All`. `Orchard` turns one fruit tree into four
 * models for its states, and `Kinds` turns one builder into numbered variants without pictures.
 * Things that exist once are created directly.
 */
namespace Corvane.Bake.Models;

static partial class ModelCatalog
{
    /// <summary>
    /// `Orchard("appleTree", …)` yields `appleTree`, `appleTreeGrowing1`, `appleTreeGrowing2` and
    /// `appleTreeWithered`; the two growing ones name `appleTree` as their `Twin`, so a new name
    /// must reach them all through the parameter. `Kinds("rock", 2, …)` yields `rock1` and `rock2`
    /// with the same delegate, so the number reaches the name but not the builder. The linden uses
    /// the fruit tree's builder with no fruit.
    /// </summary>
    static IEnumerable<ModelSource> Nature =>
    [
        .. Orchard("appleTree", Palette.Apple, 0xFFE3E8),
        .. Orchard("cherryTree", 0xC4213F, 0xFFB9CC),
        .. Orchard("lemonTree", 0xFFD93B, Palette.White),
        .. Kinds("linden", 3, kit => kit.FruitTree(fruit: null)),
        .. Kinds("oak", 3, kit => kit.Oak()),
        .. Kinds("pine", 3, kit => kit.Pine()),
        .. Kinds("rock", 2, kit => kit.Rocks()),
        .. Kinds("flowers", 3, kit => kit.Flowers()),
        .. Kinds("reeds", 2, kit => kit.Reeds()),
        new("bush", kit => kit.BushGroup()) { Picture = PictureKind.None },
        new("log", kit => kit.Log()) { Picture = PictureKind.None },
        new("oldCart", kit => kit.OldCart()) { Picture = PictureKind.None },
        new("stoneRing", kit => kit.StoneRing()) { Picture = PictureKind.None },
        new("hollowStump", kit => kit.HollowStump()) { Picture = PictureKind.None },
        new("ruin", kit => kit.Ruin()) { Picture = PictureKind.None },
        new("tallGrass", kit => kit.TallGrass(withFlowers: false)) { Picture = PictureKind.None },
        new("meadowFlowers", kit => kit.TallGrass(withFlowers: true)) { Picture = PictureKind.None },
    ];

    /// <summary>Creates the models of a fruit tree: with ripe fruit, in blossom, with small green fruit, and withered.</summary>
    static IEnumerable<ModelSource> Orchard(string name, Paint fruit, Paint blossom) =>
    [
        new(name, kit => kit.FruitTree(fruit)),
        new(name + "Growing1", kit => kit.FruitTree(null, .6f, blossom: blossom)) { Twin = name },
        new(name + "Growing2", kit => kit.FruitTree(0xC4F08E, .85f)) { Twin = name, Picture = PictureKind.None },
        new(name + "Withered", kit => kit.FruitTree(null, isWithered: true)),
    ];

    /// <summary>Creates several variants that differ only in random details, so that a forest doesn't look uniform.</summary>
    static IEnumerable<ModelSource> Kinds(string name, int count, Action<Kit> build) =>
        Enumerable.Range(1, count).Select(kind => new ModelSource(name + kind, build) { Picture = PictureKind.None });
}
