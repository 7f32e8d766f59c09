/*
 * Pins the numbers that a new RNG yields and which calls use one up, so that a change to its
 * sequence is noticed.
 */
using Corvane.Modules;

namespace Corvane.Tests;

public class RngTests
{
    [Fact]
    public void Draws_the_numbers_that_servers_draw()
    {
        var random = new RNG();

        Assert.Equal([2079675107, 4185338271, 975412066], new[] { random.Next(), random.Next(), random.Next() });
        Assert.Equal((1314849656, -981428037, 641990447, 205171702), (random.x, random.y, random.z, random.c));
    }

    [Fact]
    public void Range_goes_up_and_down_and_leaves_out_its_far_end()
    {
        // All four results fit the first number, 2079675107, which ends in 07: 10 + 7, 20 - 7, 7
        // below 100, and 7/100.
        Assert.Equal(17, new RNG().Range(10, 20));
        Assert.Equal(13, new RNG().Range(20, 10));
        Assert.Equal(7, new RNG().To(100));
        Assert.Equal((Fix64)7 / 100, new RNG().To((Fix64)1));
    }

    [Fact]
    public void Empty_range_needs_no_draw_and_a_tiny_one_gives_its_start()
    {
        var random = new RNG();

        Assert.Equal(5, random.Range(5, 5));
        Assert.Equal((Fix64)5, random.Range(5, (Fix64)5));
        // Still the first number, so the two empty ranges drew nothing. The tiny range then uses
        // up the second, which is why the next draw gives the third.
        Assert.Equal(2079675107u, random.Next());
        Assert.Equal((Fix64)5, random.Range(new Range(5, 5.001f)));
        Assert.Equal(975412066u, random.Next());
        Assert.Throws<ArgumentOutOfRangeException>(() => random.To(0));
    }

    [Fact]
    public void Fixed_variation_depends_on_the_salt_alone()
    {
        var random = new RNG();
        random.Next();

        Assert.Equal(475397936u, random.FixedVariation(0u));
        random.n = 1;
        Assert.NotEqual(475397936u, random.FixedVariation(0u));
    }
}
