/*
 * Stacks the children of an object vertically and shares the available height among them.
 * ContentWidth and ContentHeight report the needs; Arrange gets the final heights from ShareHeight
 * and places the children. Measuring and placing both take a child's width from WidthOf, because
 * its height can depend on that width.
 */
namespace Engine;

/// <summary>Places its children below each other, the first at the top.</summary>
public sealed class Column : LineGroup
{
    private protected override NeededLength ContentWidth()
    {
        var most = default(NeededLength);
        foreach (var child in Placed)
            most = most.Join(child.WidthNeeds());
        return most;
    }

    private protected override NeededLength ContentHeight(float width)
    {
        var sum = default(NeededLength);
        foreach (var child in Placed)
            sum += child.HeightNeeds(WidthOf(child, width));
        return sum.Widen(Gaps(Placed.Count));
    }

    private protected override void Arrange(RectF inside)
    {
        int count = Placed.Count, i = 0;
        var heights = count <= UsualCount ? stackalloc float[count] : new float[count];
        ShareHeight(inside, heights);
        float length = Sum(heights) + Gaps(count);
        // With 100 units inside, a length of 70 and Align.Y at .5, the column starts 15 below the
        // top.
        float y = inside.Top - (inside.Height - length) * (1 - Align.Y);
        // Reversed starts at the lower end and stacks upwards, so the first child is the lowest.
        if (Reversed)
            y -= length;
        foreach (var child in Placed)
        {
            float width = WidthOf(child, inside.Width), height = heights[i++];
            if (!Reversed)
                y -= height;
            child.PlaceIn(new(inside.X + (inside.Width - width) * Align.X, y, width, height));
            y += Reversed ? height + Gap : -Gap;
        }
    }

    float WidthOf(UIRect child, float available) => child.WidthWithin(Across(child, child.WidthNeeds(), available));

    void ShareHeight(RectF inside, Span<float> heights)
    {
        int count = heights.Length, i = 0;
        var needs = count <= UsualCount ? stackalloc NeededLength[count] : new NeededLength[count];
        var grow = count <= UsualCount ? stackalloc float[count] : new float[count];
        foreach (var child in Placed)
        {
            needs[i] = child.HeightNeeds(WidthOf(child, inside.Width));
            grow[i++] = child.Grow;
        }
        Share(inside.Height - Gaps(count), needs, grow, heights);
        i = 0;
        foreach (var child in Placed)
        {
            // HeightWithin is applied after the sharing, so the sum can differ from the available
            // height. Arrange therefore adds up the heights again.
            heights[i] = child.HeightWithin(WidthOf(child, inside.Width), heights[i]);
            i++;
        }
    }
}
