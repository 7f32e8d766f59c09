/*
 * Holds the sentences that the tips hand to ShowCharacter, which puts them into the speech bubble,
 * each paired with its own key. A single text belongs to one tip, while FieldTip picks from an
 * array by how often the tip was finished, limited to the last index. With three texts, the counts
 * 0, 1 and 2 give the first, second and third, and 5 still gives the third. An array therefore
 * needs at least one entry.
 */
namespace Corvane.Story;

/// <summary>What characters in the world say when they give a <see cref="Tip"/>.</summary>
static class TipTexts
{
    /// <summary>The texts of a tip that appears repeatedly. Each time the player has read it, the next text is used.</summary>
    public static readonly Lkey[] SowField =
    [
        new("Misc.TipSowField.tipText.0", "Empty fields, dear? Sow something, and it grows while you rest."),
        new("Misc.TipSowField.tipText.1", "The soil is bored again. A little wheat would cheer it up."),
        new("Misc.TipSowField.tipText.2", "You know what I say about empty fields."),
    ];

    /// <inheritdoc cref="SowField"/>
    public static readonly Lkey[] CollectField =
    [
        new("Misc.TipCollectField.tipText.0", "The harvest is ready, dear. Take the sickle."),
        new("Misc.TipCollectField.tipText.1", "Ripe again. It won't walk to the barn by itself."),
        new("Misc.TipCollectField.tipText.2", "I could harvest it myself. I'm only mentioning it."),
    ];

    /// <summary>
    /// Visible only while the cowshed exists and its recipes are empty. That is checked about once
    /// a second, so the tip goes soon after feeding.
    /// </summary>
    public static readonly Lkey FeedCows = new("Misc.TipFeedCows.tipText", "Only a fed cow gives milk. I'm the same before tea.");
    /// <summary>
    /// A click on this text or on the character counts as an answer, and the cowshed's screen then
    /// opens if the tip is finished. A click elsewhere only completes the tip.
    /// </summary>
    public static readonly Lkey BuyCows = new("Misc.TipBuyCows.tipText", "The cows look lonely. There's room for one more.");
    public static readonly Lkey CollectBread = new("Misc.TipCollectBread.tipText", "The bread is done. Take it off the shelf before I do.");
    /// <summary>
    /// Can rely on the ingredients being there, because the tip first checks the inventory against
    /// the whole cost of the recipe.
    /// </summary>
    public static readonly Lkey ProduceBread = new("Misc.TipProduceBread.tipText", "Wheat in the barn, and nobody's baking bread. You see what worries me.");
    public static readonly Lkey CollectApple = new("Misc.TipCollectApple.tipText", "The apples are ripe. Pick them before the birds do.");
    public static readonly Lkey BuildAppleTree = new("Misc.TipBuildAppleTree.tipText", "An apple tree pays its rent in apples. The shop has one.");
    public static readonly Lkey RebuildAppleTree = new("Misc.TipRebuildAppleTree.tipText", "The old apple tree is gone. Shall we plant a young one?");
    public static readonly Lkey CollectGrass = new("Misc.TipCollectGrass.tipText", "The grass is up to my knees. The mill would love it.");
    /// <summary>
    /// The texts for TipBuildBuilding are spoken at the crossroad, because the player has no such
    /// building yet to stand beside.
    /// </summary>
    public static readonly Lkey BuildChickenCoop = new("Misc.TipBuildChickenCoop.tipText", "Muffins need eggs, and eggs need hens. Look in the shop.");
    public static readonly Lkey BuildMilkFactory = new("Misc.TipBuildMilkFactory.tipText", "Milk would like to be butter. A dairy could teach it.");
    public static readonly Lkey BuildSugarFactory = new("Misc.TipBuildSugarFactory.tipText", "There's sugar hiding in those beets. Let's build it a house.");
    public static readonly Lkey BuildBeverageFactory =
        new("Misc.TipBuildBeverageFactory.tipText", "So many apples, and nothing to drink. A juice press would help.");
    public static readonly Lkey BuildSnackFactory =
        new("Misc.TipBuildSnackFactory.tipText", "Between lunch and supper there's a gap. A snack kitchen would fill it.");
    public static readonly Lkey BuildLamasMill = new("Misc.TipBuildLamasMill.tipText", "Llamas won't touch cow feed. They want a mill of their own.");
    /// <summary>
    /// Ted says this one, not Lisa, who is the default character.
    /// </summary>
    public static readonly Lkey CollectOrder = new("Misc.TipCollectOrder.tipText", "An order is ready to go. The Bee is humming already.");
    public static readonly Lkey ScaffoldRayHouse =
        new("Misc.TipScaffoldRayHouse.tipText", "Ray's house is finished. Click it: he's writing about the scaffolding.");
    /// <summary>
    /// Shares its class, character and district with the text above. Only the level, 1 instead of
    /// 0, separates their conditions in CreateTip.
    /// </summary>
    public static readonly Lkey ScaffoldRayHouseUpgrade =
        new("Misc.TipScaffoldRayHouseUpgrade.tipText", "Ray's new floor is done. Click the house: he wants to give a tour.");
    public static readonly Lkey ScaffoldSmallHouse =
        new("Misc.TipScaffoldSmallHouse.tipText", "Lily's house has grown. Click it, and the scaffolding comes down.");
    public static readonly Lkey HouseProsperity = new("Misc.TipHouseProsperity.tipText", "The town is doing well. Ray's house can grow now.");
    public static readonly Lkey CottageProsperity =
        new("Misc.TipCottageProsperity.tipText", "The town can afford a teacher. Shall we build Victoria's cottage?");
}
