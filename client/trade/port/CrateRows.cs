namespace Corvane.Gui.Trade;

/// <summary>Positions the crates in front of a ship, in one or two rows.</summary>
static class CrateRows
{
    /// <summary>The height of a single row above the bottom of the screen, in UI units.</summary>
    public const float Floor = 146;

    /// <summary>The heights of the back and the front row if there are two.</summary>
    const float BackFloor = 162, FrontFloor = 34;

    /// <summary>The gap between two crates, and the distance between their centres, at scale 1.</summary>
    const float Gap = 18, Step = CargoportShipView.CrateWidth + Gap;

    /// <summary>The scale below which a single row is split into two, and the largest scale of crates in two rows.</summary>
    const float MinSingleRowScale = .76f, MaxDoubleRowScale = .8f;

    /// <summary>Positions and scales the crates so that they fit into a part of the screen.</summary>
    /// <param name="crates">The crates, from left to right. The back row is filled first.</param>
    /// <param name="width">The width of this part, in UI units.</param>
    /// <returns>Whether the crates need two rows.</returns>
    public static bool Arrange(UIComponent[] crates, float width)
    {
        if (crates.Length == 0)
            return false;
        bool hasTwoRows = GetScale(crates.Length, width) < MinSingleRowScale;
        int mostInRow = hasTwoRows ? (crates.Length + 1) / 2 : crates.Length;
        float scale = MathF.Min(GetScale(mostInRow, width), hasTwoRows ? MaxDoubleRowScale : 1);
        float[] floors = hasTwoRows ? [BackFloor, FrontFloor] : [Floor];
        foreach (var (floor, row) in floors.Zip(crates.Chunk(mostInRow)))
            for (int i = 0; i < row.Length; i++)
            {
                float fromMiddle = i - (row.Length - 1) / 2f;
                row[i].Object.Scale = new(scale);
                row[i].Rect.Anchor = Anchor.Bottom;
                row[i].Rect.Position = new(fromMiddle * Step * scale, floor);
            }
        return hasTwoRows;
    }

    /// <summary>Returns the scale at which this number of crates fits into one row. It is never larger than 1.</summary>
    static float GetScale(int count, float width) => MathF.Min(1, (width - Gap) / (count * Step - Gap));
}
