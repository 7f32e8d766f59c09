namespace Corvane.Tests;

public class SurpriseDecorTests
{
    /// <summary>The chance of a duplicate is 20 percent with one of the three decorations, 30 percent with two, and 100 percent with all three.</summary>
    /// <param name="built">How many of the three decorations the player has.</param>
    /// <param name="draw">The random number, from 0 to 99.</param>
    /// <param name="expected">Whether the chest gives a duplicate.</param>
    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(1, 19, true)]
    [InlineData(1, 20, false)]
    [InlineData(2, 29, true)]
    [InlineData(2, 30, false)]
    [InlineData(3, 99, true)]
    public void DuplicatesBecomeLikelierWithEachDecoration(int built, uint draw, bool expected)
    {
        using var player = new TestPlayer();
        var chest = new SurpriseDecorChest { duplicateChancePerDecor = 20, maxDuplicateChance = 30 };
        var decors = new OrderedDictionary<CitySurpriseDecorSlotData, bool>();
        for (int i = 0; i < 3; i++)
            decors.Add(new() { itemId = (ItemId)(i + 1) }, i < built);

        player.SetNextRandom(draw);
        var decor = chest.DropDecor(decors, out bool duplicate, out _);

        Assert.Equal((expected, expected), (duplicate, decors[decor]));
    }
}
