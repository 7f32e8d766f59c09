/*
 * Checks helpers that need no running app: formatting and parsing of sizes, colours and times,
 * random picks, CSV files and the path of a bouncing object. Each test calls them directly and
 * compares the results. Crop and Kind are the target types for reading typed CSV rows.
 */
namespace Corvane.Client.Tests;

public sealed class UtilitiesTests
{
    enum Kind { Corn, Wheat }

    sealed class Crop
    {
        public Kind kind = Kind.Corn;
        public float yield = 0;
        public string? Name { get; set; }
    }

    /// <summary>
    /// Units change at powers of 1024, and the value is rounded afterwards. One byte less than a
    /// megabyte therefore shows as 1024.00 KB. GB is the largest unit here, so five terabytes are
    /// 5120 GB.
    /// </summary>
    [Theory]
    [InlineData(1023, "1023 B")]
    [InlineData(1536, "1.50 KB")]
    [InlineData(1048575, "1024.00 KB")]
    [InlineData(5L << 40, "5120.00 GB")]
    public void FileSizesAreFormattedWithUnits(long size, string expected) => Assert.Equal(expected, TextUtils.FormatSize(size));

    [Fact]
    public void ColoursAndTimesAreParsedAndFormatted()
    {
        Assert.Equal(new(1, 0, 0, 128 / 255f), Utils.ColorFromString("#FF000080"));
        Assert.Equal(new(0, 1, 0), Utils.ColorFromString("00FF00"));
        Assert.Equal("2:05", Utils.SecondsToText(125));
    }

    [Fact]
    public void RandomPicksNeverRepeatAndRespectTheFilter()
    {
        int[] numbers = [.. Enumerable.Range(0, 20)];
        for (int i = 0; i < 50; i++)
        {
            int[] some = [.. numbers.RandomSublist(7)];
            Assert.Equal(7, some.Length);
            // Equal to its own sorted, distinct copy, so the picks contain no duplicates and come
            // in descending order.
            Assert.Equal(some.OrderDescending().Distinct(), some);
        }
        // Asking for more than there is returns all 20 numbers and doesn't fail.
        Assert.Equal(20, numbers.RandomSublist(99).Count());
        Assert.Equal(13, numbers.Random(number => number == 13));
        Assert.Null(new[] { "a" }.Random(_ => false));
    }

    [Fact]
    public void CsvIsReadAsRowsOfTypedValues()
    {
        var rows = CsvReader.Read("a,b\n1,x\r\n2.5,\"q,r\"\n\"1,234\"\n");

        // Cells become int, float or string by their content. A quoted comma is read as a decimal
        // point, so "1,234" is 1.234 and "q,r" becomes "q.r". The last row is shorter than the
        // header and has one value only.
        Assert.Equal([1, "x"], rows[0].Values);
        Assert.Equal([2.5f, "q.r"], rows[1].Values);
        Assert.Equal([1.234f], rows[2].Values);
    }

    [Fact]
    public void EmptyCsvCellsRepeatTheOnesAbove()
    {
        // Columns are matched by name with fields and properties, and the unknown one is skipped.
        // The second row takes Wheat and 1.5 from the first.
        var crops = CsvReader.Read<Crop>("kind,yield,Name,unknown\nWheat,\"1,5\",A,?\n,,B\n");

        Assert.Equal([(Kind.Wheat, 1.5f, "A"), (Kind.Wheat, 1.5f, "B")], crops.Select(crop => (crop.kind, crop.yield, crop.Name!)));
    }

    [Fact]
    public void BounceTrajectoryLandsAndSlidesOn()
    {
        var trajectory = new BounceTrajectory(default, new(10, 0, 0));

        // It is in the air at .3 and lands at .6, after 7 of 10 units. Then it slides and slows
        // down: 2.25 units in the next .2, and .75 in the last.
        Vector3[] expected = [new(3.5f, .7f, 0), new(7, 0, 0), new(9.25f, 0, 0), new(10, 0, 0)];
        float[] at = [.3f, .6f, .8f, 1];
        for (int i = 0; i < at.Length; i++)
            Assert.True(Vector3.Distance(expected[i], trajectory.GetPoint(at[i])) < .001f, $"at {at[i]}: {trajectory.GetPoint(at[i])}");
    }
}
