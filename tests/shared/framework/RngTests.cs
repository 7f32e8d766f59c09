/*
 * Pins the exact numbers of the generator, because client and server must draw the same ones. Each
 * test starts from a new RNG, whose first three numbers are those of the first test. The other
 * tests use them to tell how many numbers a call has used.
 */
using Corvane.Modules;

namespace Corvane.Tests;

public class RngTests
{
    [Fact]
    public void RandomNumbersAreTheSameAsOnServers()
    {
        var random = new RNG();

        Assert.Equal([2079675107, 4185338271, 975412066], new[] { random.Next(), random.Next(), random.Next() });
        Assert.Equal((1314849656, -981428037, 641990447, 205171702), (random.x, random.y, random.z, random.c));
    }

    [Fact]
    public void RandomRangeWorksInBothDirectionsAndExcludesItsEnd()
    {
        // The first number ends in 07, which fits all four results: 10 + 7, 20 - 7, 7 and 7 / 100.
        Assert.Equal(17, new RNG().Range(10, 20));
        Assert.Equal(13, new RNG().Range(20, 10));
        Assert.Equal(7, new RNG().To(100));
        Assert.Equal((Fix64)7 / 100, new RNG().To((Fix64)1));
    }

    [Fact]
    public void EmptyRandomRangeUsesNoRandomNumber()
    {
        var random = new RNG();

        Assert.Equal(5, random.Range(5, 5));
        Assert.Equal((Fix64)5, random.Range(5, (Fix64)5));
        Assert.Equal(2079675107u, random.Next());
        // This range is tiny but not empty, so it uses up the second number, and the third one
        // follows.
        Assert.Equal((Fix64)5, random.Range(new Range(5, 5.001f)));
        Assert.Equal(975412066u, random.Next());
        Assert.Throws<ArgumentOutOfRangeException>(() => random.To(0));
    }

    [Fact]
    public void FixedVariationIgnoresTheGeneratorsState()
    {
        var random = new RNG();
        random.Next();

        Assert.Equal(475397936u, random.FixedVariation(0u));
        random.n = 1;
        Assert.NotEqual(475397936u, random.FixedVariation(0u));
    }
}
