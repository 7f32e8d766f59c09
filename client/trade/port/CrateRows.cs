namespace Corvane.Gui.Trade;

/// <summary>Positions the crates in front of a ship, in one or two rows.</summary>
static class CrateRows
{
    /// <summary>The height of a single row above the bottom of the screen, in UI units.</summary>
    public const float Floor = 146;

    /// <summary>The heights of the back and the front row if there are two.</summary>
    const float BackFloor = 162, FrontFloor = 34;

    const float CrateWidth = CargoportShipView.CrateWidth, Gap = 18;

    /// <summary>The scales of the crates: the smallest one in a single row, and the largest one in two rows.</summary>
    const float SmallestInOne = .76f, LargestInTwo = .8f;

    /// <param name="crates">The crates, from left to right. The back row is filled first.</param>
    /// <returns>Whether the crates need two rows.</returns>
    public static bool Arrange(UIComponent[] crates, float width)
    {
        if (crates.Length == 0)
            return false;
        bool hasTwoRows = GetScale(crates.Length, width) < SmallestInOne;
        int inRow = hasTwoRows ? (crates.Length + 1) / 2 : crates.Length;
        float scale = GetScale(inRow, width);
        if (hasTwoRows)
            scale = MathF.Min(scale, LargestInTwo);
        for (int i = 0; i < crates.Length; i++)
        {
            bool isBack = i < inRow;
            int count = isBack ? inRow : crates.Length - inRow;
            float floor = !hasTwoRows ? Floor : isBack ? BackFloor : FrontFloor;
            crates[i].Object.Scale = new(scale);
            crates[i].Rect.Anchor = Anchor.Bottom;
            crates[i].Rect.Position = new((i % inRow - (count - 1) / 2f) * (CrateWidth + Gap) * scale, floor);
        }
        return hasTwoRows;
    }

    /// <summary>Returns the scale at which this number of crates fits into one row. It is never larger than 1.</summary>
    static float GetScale(int count, float width) => MathF.Min(1, (width - Gap) / (count * (CrateWidth + Gap) - Gap));
}
