/*
 * Compares the first draws from seed 1 with fixed numbers, and checks that unusable arguments
 * throw.
 */
namespace Corvane.Tests;

/// <summary>Checks the random numbers for the tracks of the river race. Other numbers would change all tracks.</summary>
public sealed class MiniGameRngTests
{
    [Fact]
    public void RandomNumbersOfTracksFollowTheMinimalStandard()
    {
        var random = new MiniGameRng(seed: 1);
        Assert.Equal(16807, random.Next());
        // This is 16807 * 16807, still below the modulus 2^31 - 1, so nothing wraps yet.
        Assert.Equal(282475249, random.Next());
    }

    [Fact]
    public void RandomNumbersOfTracksStayInTheirRange()
    {
        Assert.Equal(7, new MiniGameRng(seed: 1).To(10));
        // Matches 5 + 16807 % 5 = 5 + 2.
        Assert.Equal(7, new MiniGameRng(seed: 1).Range(5, 10));
        Assert.Equal(1.57f, new MiniGameRng(seed: 1).Range(1.5f, 2.5f));
        // The exclusions leave only 3.
        Assert.Equal(3, new MiniGameRng(seed: 1).To(4, excludeValues: [0, 1, 2]));
    }

    [Fact]
    public void ImpossibleSeedsAndRangesAreRefused()
    {
        // Multiplying a state of 0 would give 0 forever.
        Assert.Throws<ArgumentException>(() => new MiniGameRng(seed: 0));
        Assert.Throws<ArgumentException>(() => new MiniGameRng(seed: 1).To(2, excludeValues: [0, 1]));
    }
}
