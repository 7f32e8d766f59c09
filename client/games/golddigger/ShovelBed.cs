namespace Corvane.Gui.Games;

/// <summary>Groups of shovels that stand in a strip of earth, one group for each offer of <see cref="GoldDiggerShovelsScreen"/>.</summary>
sealed class ShovelBed : UIComponent
{
    /// <summary>The distance from the upper edge to the grass, in UI units.</summary>
    const float GrassTop = 256;

    /// <summary>The rotations of the shovels in turn, in degrees. At 45 degrees, a shovel stands upright, because its picture shows it diagonally.</summary>
    static readonly float[] Angles = [40, 50, 45];

    /// <summary>Shows the shovels in the ground, with their number in front of each group.</summary>
    /// <param name="counts">The number of shovels in each group, from left to right.</param>
    /// <param name="distance">The distance between the middles of two groups, in UI units.</param>
    public void Show(Sprite? shovel, int[] counts, float distance, float width)
    {
        List<UIComponent> shovels = [], numbers = [];
        for (int i = 0; i < counts.Length; i++)
        {
            float middle = (i - (counts.Length - 1) / 2f) * distance;
            shovels.AddRange(Plant(shovel, counts[i], middle, firstAngle: i * 2));
            numbers.Add(new Pill(52, Lettering.Plain("", 36).Localized(GlobalKeys.PlusValue[counts[i]])).On(Anchor.Top, middle, GrassTop + 52));
        }
        // The ground hides the blades of the shovels.
        this.Refill([.. shovels, .. CreateGround(width), .. numbers]);
    }

    /// <summary>Creates the shovels of a group. Each row stands in front of the previous one: lower, and a little to the right.</summary>
    /// <param name="middle">The middle of the group, in UI units to the right of this component's middle.</param>
    static IEnumerable<UIComponent> Plant(Sprite? shovel, int count, float middle, int firstAngle)
    {
        const int mostInRow = 6;
        const float distance = 38, rowRight = 16, rowDown = 18;
        int inRow = Math.Min(count, mostInRow);
        float left = middle - (inRow - 1) / 2f * distance;
        for (int i = 0; i < count; i++)
        {
            int row = i / inRow, column = i % inRow;
            float x = left + column * distance + row * rowRight, y = GrassTop - 54 + row * rowDown;
            var picture = Icons.Image(shovel, 190);
            picture.Object.Angles = new(0, 0, Angles[(firstAngle + i) % Angles.Length]);
            yield return picture.On(Anchor.Top, x, y);
        }
    }

    /// <summary>Creates the strip of earth and the grass on it. Both consist of square cells, which fill the width.</summary>
    static UIComponent[] CreateGround(float width)
    {
        const float edge = 14, usualCell = 46;
        int cells = (int)((width - 2 * edge) / usualCell);
        float cell = (width - 2 * edge) / cells;
        var earth = new PieceShape(PieceShape.Material.Earth, new string('#', cells), cell) { Gap = 0, Radius = 14 }.Drawn();
        var grass = PieceShape.Turf(cells, cell).Drawn();
        return [earth.In(Anchor.Top, new(0, GrassTop + 34, 0, 0)), grass.In(Anchor.Top, new(0, GrassTop, 0, 0))];
    }
}
