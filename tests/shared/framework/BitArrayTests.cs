/*
 * Checks when a BitArray grows, and that reserving or clearing keeps its space.
 */
namespace Corvane.Tests;

public class BitArrayTests
{
    /// <summary>The space is always a multiple of eight bits.</summary>
    [Fact]
    public void BitArrayGrowsWithItsHighestSetBit()
    {
        // Bit 9 needs ten bits, which are rounded up to 16.
        var bits = new BitArray { [9] = true };
        Assert.Equal(16, bits.Length);
        // Bits beyond the space read as false, so storing false there needs no growth.
        bits[100] = false;
        Assert.Equal(16, bits.Length);
        Assert.True(bits[9]);
        Assert.False(bits[500]);
        Assert.Throws<ArgumentOutOfRangeException>(() => bits[-1]);
    }

    [Fact]
    public void ReservedSpaceKeepsTheBits()
    {
        var bits = new BitArray { [9] = true };
        bits.EnsureCapacity(17);
        Assert.Equal(24, bits.Length);
        Assert.True(bits[9]);
    }

    [Fact]
    public void ClearedBitArrayKeepsItsSpace()
    {
        var bits = new BitArray { [9] = true };
        Assert.Equal(2, bits.GetContentHash());
        // Asking for 8 bits doesn't shrink the 16 that exist.
        bits.Clear(8);
        Assert.Equal(16, bits.Length);
        Assert.Equal(0, bits.GetContentHash());
    }
}
