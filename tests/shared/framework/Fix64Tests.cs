/*
 * Pins the arithmetic of Fix64, which counts units of 1/2^32 in Raw. The tests build inputs from
 * whole numbers, from raw values or with Of, and compare rounding and limits exactly.
 */
namespace Corvane.Tests;

public class Fix64Tests
{
    /// <summary>
    /// Scales by 2^32, so 0.5 becomes raw 0x8000_0000.
    /// </summary>
    private static Fix64 Of(double value) => new((long)(value * 4294967296d));

    /// <summary>
    /// The int cast rounds down like Floor, so -2.5 gives -3. Round sends halves to the even
    /// neighbour: 7.5 to 8, but 6.5 to 6.
    /// </summary>
    [Theory]
    [InlineData(7.5, 7, 8, 8)]
    [InlineData(6.5, 6, 7, 6)]
    [InlineData(-2.5, -3, -2, -2)]
    [InlineData(-3.25, -4, -3, -3)]
    [InlineData(5, 5, 5, 5)]
    public void FloorCeilingAndRoundReturnTheRightInteger(double value, int floor, int ceiling, int nearest)
    {
        Fix64 number = Of(value);

        Assert.Equal(floor, (int)number);
        Assert.Equal((Fix64)floor, Fix64.Floor(number));
        Assert.Equal((Fix64)ceiling, Fix64.Ceiling(number));
        Assert.Equal((Fix64)nearest, Fix64.Round(number));
    }

    [Fact]
    public void ProductRoundsDownAndQuotientToTheNearest()
    {
        Assert.Equal(-1, (new Fix64(-1) * Of(0.5)).Raw);
        Assert.Equal(0x5555_5555, ((Fix64)1 / 3).Raw);
        Assert.Equal(0xAAAA_AAAB, ((Fix64)2 / 3).Raw);
        Assert.Equal(-0xAAAA_AAABL, ((Fix64)(-2) / 3).Raw);
        // Exactly half a unit below zero: the quotient rounds this tie away from zero.
        Assert.Equal(-1, (new Fix64(-1) / 2).Raw);
    }

    [Fact]
    public void OverflowStopsAtTheHighestOrLowestValue()
    {
        Fix64 big = int.MaxValue;

        Assert.Equal(Fix64.MaxValue, big + big);
        Assert.Equal(Fix64.MinValue, -big - big);
        Assert.Equal(Fix64.MaxValue, big * big);
        Assert.Equal(Fix64.MinValue, big * -big);
        // Dividing by the smallest step multiplies by 2^32, far past the range.
        Assert.Equal(Fix64.MinValue, -big / new Fix64(1));
        Assert.Equal(Fix64.MaxValue, -Fix64.MinValue);
        Assert.Throws<DivideByZeroException>(() => big / 0);
    }
}
