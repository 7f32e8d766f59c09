namespace Corvane.Gui.Games;

/// <summary>Groups of shovels that stand in a strip of earth, one group for each offer of <see cref="GoldDiggerShovelsScreen"/>.</summary>
sealed class ShovelBed : UIComponent
{
    /// <summary>The distance from the upper edge to the grass, in UI units.</summary>
    const float GrassTop = 256;

    /// <summary>The distance between two shovels in a row, in UI units. Each further row stands in front of the last one, lower and to the right.</summary>
    const float ShovelGap = 38, RowRight = 16, RowDown = 18;

    const int MostInRow = 6;

    /// <summary>Shows the shovels in the ground, with their number in front of each group.</summary>
    /// <param name="counts">The number of shovels in each group, from left to right.</param>
    /// <param name="distance">The distance between the middles of two groups, in UI units.</param>
    /// <param name="width">The width of this component, in UI units.</param>
    public void Show(Sprite? shovel, int[] counts, float distance, float width)
    {
        var groups = counts.Select((count, i) => (Count: count, Middle: (i - (counts.Length - 1) / 2f) * distance)).ToArray();
        // From back to front: the ground hides the blades of the shovels.
        this.Refill([
            .. groups.SelectMany((group, i) => Plant(shovel, group.Count, group.Middle, i)),
            .. CreateGround(width),
            .. groups.Select(group => CreateNumber(group.Count).On(Anchor.Top, group.Middle, GrassTop + 52))]);
    }

    static Pill CreateNumber(int count) => new(52, Lettering.Plain("", 36).Localized(GlobalKeys.PlusValue[count]));

    /// <param name="middle">The middle of the group, in UI units to the right of this component's middle.</param>
    /// <param name="group">The index of the group. It varies how the shovels lean.</param>
    static IEnumerable<UIComponent> Plant(Sprite? shovel, int count, float middle, int group)
    {
        int inRow = Math.Min(count, MostInRow);
        for (int i = 0; i < count; i++)
        {
            int row = i / inRow, column = i % inRow;
            var picture = Icons.Image(shovel, 190);
            // The picture shows the shovel diagonally. It is turned upright, but leans by 5 degrees to one side or the other, or not at all.
            int lean = (i * 2 + group) % 3 - 1;
            picture.Object.Angles = new(0, 0, 45 + lean * 5);
            yield return picture.On(Anchor.Top, middle + (column - (inRow - 1) / 2f) * ShovelGap + row * RowRight, GrassTop - 54 + row * RowDown);
        }
    }

    /// <summary>Creates the strip of earth and the grass on it. Both consist of square cells, which fill the width.</summary>
    static UIComponent[] CreateGround(float width)
    {
        const float edge = 14, usualCell = 46;
        int cells = (int)((width - 2 * edge) / usualCell);
        float cell = (width - 2 * edge) / cells;
        var earth = new PieceShape(PieceShape.Material.Earth, new string('#', cells), cell) { Gap = 0, Radius = 14 };
        return
        [
            earth.Drawn().In(Anchor.Top, new(0, GrassTop + 34, 0, 0)),
            PieceShape.Turf(cells, cell).Drawn().In(Anchor.Top, new(0, GrassTop, 0, 0))
        ];
    }
}
