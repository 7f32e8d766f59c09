/*
 * Checks what ItemsMap derives from the recipes: where an item comes from, the level that unlocks
 * it, the experience for making it with its ingredients, and its components. The expected numbers
 * belong to the small configuration, which the test collection provides.
 */
namespace Corvane.Tests;

[Collection(nameof(SmallConfiguration))]
public sealed class ItemsMapTests : IDisposable
{
    readonly TestPlayer _player = new(level: 5);

    public void Dispose() => _player.Dispose();

    static ItemId Id(string item) => GameData.All<ItemData>().Single(data => data.name == item).itemId;

    /// <summary>
    /// The experience includes that of the ingredients. Bread gives 4 plus 3 wheat at 1 each, so 7.
    /// Cake gives 9 plus 2 eggs at 3 each plus one bread at 7, so 22.
    /// </summary>
    [Theory]
    [InlineData("wheat", ItemSource.Field, 1, 1)]
    [InlineData("rye", ItemSource.Field, 6, 2)]
    [InlineData("milk", ItemSource.Animals, 4, 3)]
    [InlineData("bread", ItemSource.Factory, 1, 4 + 3)]
    [InlineData("cake", ItemSource.Factory, 5, 9 + (2 * 3) + 4 + 3)]
    [InlineData("plank", ItemSource.Cargoport, 0, 0)]
    public void ItemsMapReturnsSourceLevelAndExperienceOfItems(string item, ItemSource source, int level, int experience)
    {
        var map = ItemsMap.Instance;
        Assert.Equal((source, level, experience), (map.GetSource(Id(item)), map.GetLevel(Id(item)), map.GetFullExpCost(Id(item))));
        Assert.Equal(level <= 5, map.IsAvailable(Id(item), 5));
    }

    /// <summary>
    /// Plank is missing even at level 99: its level 0 makes it available, but orders don't ask for
    /// it.
    /// </summary>
    [Theory]
    [InlineData(1, "bread corn egg wheat")]
    [InlineData(5, "bread cake corn egg milk wheat")]
    [InlineData(99, "bread cake corn egg milk rye wheat")]
    public void OrdersMayAskForItemsThatTheLevelCanMake(int level, string items) =>
        Assert.Equal(items, string.Join(' ', ItemsMap.Instance.AvailableForOrder(level).Select(item => item.name).Order()));

    /// <summary>
    /// Intermediate products are listed beside their own ingredients: 2 cakes take 4 eggs and 2
    /// bread, and that bread takes 6 wheat.
    /// </summary>
    [Fact]
    public void ComponentsOfAStackIncludeThoseOfItsIngredients() =>
        Assert.Equal(
            ["egg:4", "bread:2", "wheat:6"],
            ItemsMap.Instance.GetComponents(new(StackType.Item, 2, Id("cake"))).Select(stack => $"{stack.item!.name}:{stack.amount}"));
}
