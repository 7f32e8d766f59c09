namespace Corvane.Tests;

/// <summary>Checks collections whose keys are records, and collections that add up stacks.</summary>
public class ItemCollectionTests
{
    /// <summary>An id that no record has.</summary>
    const ItemId Unknown = (ItemId)1;

    static ItemData AnyItem => GameData.All<ItemData>().First();

    [Fact]
    public void AnItemAndItsIdAreTheSameKey()
    {
        var item = AnyItem;
        var storage = new ItemCollection<ItemData, int> { [item] = 5 };
        Assert.Equal(5, storage[item.itemId]);
        Assert.True(storage.TryGetValue(item, out int byItem));
        Assert.Equal(5, byItem);
        Assert.True(storage.TryGetValue(item.itemId, out int byId));
        Assert.Equal(5, byId);
    }

    /// <summary>References to records can be null. Callers needn't check that before they use the record as a key.</summary>
    [Fact]
    public void NothingIsStoredForNull()
    {
        var storage = new ItemCollection<ItemData, int> { [null] = 7 };
        Assert.Equal(0, storage[(ItemData?)null]);
        Assert.Empty(storage);
    }

    [Fact]
    public void CollectionIsStoredWithTheIdsOfItsItems()
    {
        var item = AnyItem;
        var stored = Serialization.Serialize(new ItemCollection<ItemData, int> { [item] = 5 });
        Assert.Equal($"{{ \"{item.itemIdAsString}\" : 5 }}", Stored.Text(stored));
        Assert.Same(item, Serialization.Deserialize<ItemCollection<ItemData, int>>(stored)!.Keys.Single());
    }

    [Fact]
    public void UnknownIdsAreNotFound()
    {
        var storage = new ItemCollection<ItemData, int> { [AnyItem] = 5 };
        Assert.False(storage.TryGetValue(Unknown, out _));
        Assert.Contains("not found in configs", Assert.ThrowsAny<Exception>(() => storage[Unknown]).Message);
        // Stored collections may contain unknown ids only in profiles, where they are left out.
        Assert.ThrowsAny<Exception>(() => Serialization.Deserialize<ItemCollection<ItemData, int>>(Stored.Buffer("{ '00000001' : 1 }")));
    }

    [Fact]
    public void StacksOfTheSameItemAreAddedUp()
    {
        var sums = new ItemStackCollection();
        sums.Add([ItemStack.Cash(5), ItemStack.Money(1), ItemStack.Cash(3), ItemStack.Experience(0)]);
        Assert.Equal([ItemStack.Cash(8), ItemStack.Money(1), ItemStack.Experience(0)], sums);
        Assert.Equal(8, sums[ItemStack.Cash(0)]);
        Assert.Equal(0, sums[ItemStack.Population(0)]);
    }

    [Fact]
    public void StacksOfWhichNothingIsLeftAreRemoved()
    {
        var sums = new ItemStackCollection { ItemStack.Cash(8), ItemStack.Money(1), ItemStack.Experience(0) };
        sums.Remove(ItemStack.Cash(3));
        sums.Remove(ItemStack.Money(2));
        sums.Remove(ItemStack.Population(1));
        // The other totals don't change, even if they are 0.
        Assert.Equal([ItemStack.Cash(5), ItemStack.Experience(0)], sums);
    }

    [Fact]
    public void SumsStopAtTheHighestNumberInsteadOfWrappingAround()
    {
        var sums = new ItemStackCollection { ItemStack.Cash(5), ItemStack.Cash(int.MaxValue) };
        Assert.Equal([ItemStack.Cash(int.MaxValue)], sums);
    }
}
