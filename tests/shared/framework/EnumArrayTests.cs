namespace Corvane.Tests;

/// <summary>Checks arrays that have one element for each value of an enum, such as the wallet with its currencies.</summary>
public class EnumArrayTests
{
    /// <summary>Stands for the game's currencies, so that a new one doesn't change these tests. Its values are 0 to 5.</summary>
    enum Coin { None = -1, Last = 5 }

    [Fact]
    public void EnumArrayHasAnElementForEachValueFromZeroOn()
    {
        var wallet = new EnumArray<Coin, int>();
        wallet[(Coin)1] = 7;
        Assert.Equal([0, 7, 0, 0, 0, 0], wallet.Select(entry => entry.value));
        Assert.Equal("{ \"a\" : [0, 7, 0, 0, 0, 0] }", Serialization.SerializeToString(new Dictionary<string, EnumArray<Coin, int>> { ["a"] = wallet }));
        Assert.Throws<IndexOutOfRangeException>(() => wallet[Coin.None]);
    }

    /// <summary>Other versions of the game may have stored fewer or more currencies. Missing ones are 0, and unknown ones are left out.</summary>
    [Theory]
    [InlineData("[1, 2]", new[] { 1, 2, 0, 0, 0, 0 })]
    [InlineData("[1, 2, 3, 4, 5, 6, 7, 8]", new[] { 1, 2, 3, 4, 5, 6 })]
    [InlineData("'none'", new[] { 0, 0, 0, 0, 0, 0 })]
    public void EnumArrayReadsArraysOfOtherLengths(string stored, int[] expected)
    {
        var wallet = new EnumArray<Coin, int>();
        wallet[Coin.Last] = 7; // Must not stay if the stored array lacks this currency.
        bool changed = false;
        using var reader = Stored.OpenValue(stored);
        wallet.Deserialize(reader, ref changed);
        Assert.Equal(expected, wallet.Select(entry => entry.value));
    }
}
