using static Corvane.GoldDiggerFieldProgress;

namespace Corvane.Tests;

/// <summary>Checks which cells of a digging field are open. The lowest bit of each row's mask is its leftmost cell.</summary>
public class DigFieldTests
{
    /// <summary>The stored digging field has fewer rows than the configuration, which has changed since then.</summary>
    [Fact]
    public void StoredFieldWithNewRowsCanBeDugCompletely()
    {
        var field = new GoldDiggerFieldProgress(new() { rowMasks = [0b01] });
        var grown = new FieldSettings { rowMasks = [0b01, 0b00, 0b10] };
        field.OpenCell(grown, x: 0, y: 0);
        Assert.True(field.HasClosedCells(grown));
        field.OpenCell(grown, x: 1, y: 2);
        Assert.Equal(CellState.Open, field.GetCellState(grown, x: 1, y: 2));
        Assert.False(field.HasClosedCells(grown));
    }

    [Fact]
    public void FieldCanHaveACellInTheLastColumn()
    {
        const int lastColumn = FieldSettings.MAX_ROW_LENGTH - 1;
        var settings = new FieldSettings { rowMasks = [1 << lastColumn] };
        var field = new GoldDiggerFieldProgress(settings);
        Assert.True(field.HasClosedCells(settings));
        field.OpenCell(settings, lastColumn, y: 0);
        Assert.False(field.HasClosedCells(settings));
    }

    /// <summary>
    /// The first mask has one bit for each adjacent cell, which is 1 if the cell is open. The second one has two bits for each diagonal neighbour, clockwise
    /// from the upper left: 10 if the cell is open, otherwise 01.
    /// </summary>
    [Fact]
    public void NeighbourMasksShowWhichCellsAreOpen()
    {
        var settings = new FieldSettings { rowMasks = [0b111, 0b111, 0b111] };
        var field = new GoldDiggerFieldProgress(settings);
        Assert.Equal((0b0000, 0b01_01_01_01), field.GetNeighborsMask(settings, x: 1, y: 1));

        field.OpenCell(settings, x: 0, y: 2);
        Assert.Equal((0b0000, 0b10_01_01_01), field.GetNeighborsMask(settings, x: 1, y: 1));

        for (int y = 0; y < 3; y++)
            for (int x = 0; x < 3; x++)
                if (field.CanOpenCell(settings, x, y))
                    field.OpenCell(settings, x, y);
        Assert.Equal((0b1111, 0b10_10_10_10), field.GetNeighborsMask(settings, x: 1, y: 1));
    }
}
