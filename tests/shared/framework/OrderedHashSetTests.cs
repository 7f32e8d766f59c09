namespace Corvane.Tests;

/// <summary>Checks the order in which sets of the profile keep their elements.</summary>
public class OrderedHashSetTests
{
    [Fact]
    public void SingleElementsStayInTheOrderInWhichTheyWereAdded()
    {
        var set = new OrderedHashSet<int>();
        Assert.True(set.Add(5));
        Assert.True(set.Add(2));
        Assert.False(set.Add(5));
        Assert.Equal([5, 2], set);
    }

    [Fact]
    public void AddingSeveralElementsSortsTheSet()
    {
        var set = new OrderedHashSet<int> { 5, 2 };
        set.UnionWith([2]); // Adds nothing, so the order stays.
        Assert.Equal([5, 2], set);
        set.UnionWith([2, 9]);
        Assert.Equal([2, 5, 9], set);
        set.SymmetricExceptWith([5, 7, 7]); // Removes 5, adds 7 and removes it again.
        Assert.Equal([2, 9], set);
    }

    [Fact]
    public void NewSetIsSorted()
    {
        Assert.Equal([1, 2, 3], new OrderedHashSet<int>([3, 1, 3, 2]));
        Assert.Equal(["B", "a", "ä"], new OrderedHashSet<string>(["ä", "a", "B"]));
    }
}
