/*
 * Measures and places children in a horizontal line. ContentHeight and Arrange both get their
 * widths from ShareWidth, so heights are measured at the widths that children receive for the same
 * row width. Widths are matched to children by index, so Placed must keep its order and count
 * meanwhile.
 */
namespace Engine;

/// <summary>Places its children side by side, the first at the left.</summary>
public sealed class Row : LineGroup
{
    private protected override NeededLength ContentWidth()
    {
        var sum = default(NeededLength);
        foreach (var child in Placed)
            sum += child.WidthNeeds();
        return sum.Widen(Gaps(Placed.Count));
    }

    private protected override NeededLength ContentHeight(float width)
    {
        int count = Placed.Count, i = 0;
        var widths = count <= UsualCount ? stackalloc float[count] : new float[count];
        ShareWidth(width, widths);
        var most = default(NeededLength);
        foreach (var child in Placed)
            most = most.Join(child.HeightNeeds(widths[i++]));
        return most;
    }

    private protected override void Arrange(RectF inside)
    {
        int count = Placed.Count, i = 0;
        var widths = count <= UsualCount ? stackalloc float[count] : new float[count];
        ShareWidth(inside.Width, widths);
        float length = Sum(widths) + Gaps(count);
        // If the children are wider than the row, the difference is negative, and with Align.X 0
        // they stick out at the right.
        float x = inside.X + (inside.Width - length) * Align.X;
        if (Reversed)
            x += length;
        foreach (var child in Placed)
        {
            float width = widths[i++];
            float height = child.HeightWithin(width, Across(child, child.HeightNeeds(width), inside.Height));
            // When reversed, x is the right edge of the next child. Widths 30 and 50 with a gap of
            // 10 start at 90 and give left edges 60 and 0.
            if (Reversed)
                x -= width;
            child.PlaceIn(new(x, inside.Y + (inside.Height - height) * Align.Y, width, height));
            x += Reversed ? -Gap : width + Gap;
        }
    }

    void ShareWidth(float available, Span<float> widths)
    {
        int count = widths.Length, i = 0;
        var needs = count <= UsualCount ? stackalloc NeededLength[count] : new NeededLength[count];
        var grow = count <= UsualCount ? stackalloc float[count] : new float[count];
        foreach (var child in Placed)
        {
            needs[i] = child.WidthNeeds();
            grow[i++] = child.Grow;
        }
        Share(available - Gaps(count), needs, grow, widths);
        i = 0;
        foreach (var child in Placed)
        {
            // A child that fits its content takes its preferred width instead of its share. The
            // difference isn't divided again, which is why Arrange sums the final widths.
            widths[i] = child.WidthWithin(widths[i]);
            i++;
        }
    }
}
