namespace Corvane.Tests;

/// <summary>Checks collections whose keys are records, and collections that add up stacks.</summary>
public class ItemCollectionTests
{
    [Fact]
    public void AnItemAndItsIdAreTheSameKey()
    {
        var wheat = GameData.All<ItemData>().First();
        var storage = new ItemCollection<ItemData, int> { [wheat] = 5, [null] = 7 };
        Assert.Equal((5, 0, 1), (storage[wheat.itemId], storage[(ItemData?)null], storage.Count));
        Assert.Equal($"{{ \"{wheat.itemIdAsString}\" : 5 }}", Stored.Text(Serialization.Serialize(storage)));
        Assert.Same(wheat, Serialization.Deserialize<ItemCollection<ItemData, int>>(Serialization.Serialize(storage))!.Keys.Single());

        Assert.True(storage.TryGetValue(wheat, out int byItem) && storage.TryGetValue(wheat.itemId, out int byId) && byItem == byId);

        Assert.False(storage.TryGetValue((ItemId)1, out _));
        Assert.Contains("not found in configs", Assert.ThrowsAny<Exception>(() => storage[(ItemId)1]).Message);
        // Unknown items are an error, except in profiles, where they are left out.
        Assert.ThrowsAny<Exception>(() => Serialization.Deserialize<ItemCollection<ItemData, int>>(Stored.Buffer("{ '00000001' : 1 }")));
    }

    [Fact]
    public void StacksOfTheSameItemAreAddedUp()
    {
        var sums = new ItemStackCollection();
        sums.Add([ItemStack.Cash(5), ItemStack.Money(1), ItemStack.Cash(3), ItemStack.Experience(0)]);
        Assert.Equal([ItemStack.Cash(8), ItemStack.Money(1), ItemStack.Experience(0)], sums);

        sums.Remove(ItemStack.Cash(3));
        sums.Remove(ItemStack.Money(2));
        sums.Remove(ItemStack.Population(1));
        Assert.Equal([ItemStack.Cash(5), ItemStack.Experience(0)], sums);

        // Sums stop at the highest number instead of wrapping around.
        sums.Add(ItemStack.Cash(int.MaxValue));
        Assert.Equal(int.MaxValue, sums[ItemStack.Cash(0)]);
        Assert.Equal(0, sums[ItemStack.Money(0)]);
    }
}
