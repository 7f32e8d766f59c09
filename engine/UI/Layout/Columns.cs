namespace Engine;

/// <summary>Places its children below each other, from the top right corner. A child that exceeds the maximum height starts a new column to the left.</summary>
public sealed class Columns : LayoutGroup
{
    public float Gap { get; set => Set(ref field, value); }

    /// <summary>The maximum height of a column, in UI units. A child that is higher gets its own column.</summary>
    public float MaxHeight { get; set => Set(ref field, value); } = float.PositiveInfinity;

    private protected override NeededLength ContentWidth() => NeededLength.Exactly(Place(null).X);

    private protected override NeededLength ContentHeight(float width) => NeededLength.Exactly(Place(null).Y);

    private protected override void Arrange(RectF inside) => Place(inside);

    /// <summary>Positions the children, or only measures them.</summary>
    /// <param name="inside">The area for the children, or null to only measure them.</param>
    /// <returns>The size that all children take together.</returns>
    Vector2 Place(RectF? inside)
    {
        // The position and the size of the current column so far, and the height of the highest column.
        float fromRight = 0, width = 0, height = 0, highest = 0;
        foreach (var child in Placed)
        {
            float needed = child.WidthNeeds().Preferred;
            var size = new Vector2(needed, child.HeightNeeds(needed).Preferred);
            // A child without height, such as an empty list, causes no gap.
            float top = height > 0 && size.Y > 0 ? height + Gap : height;
            bool startsColumn = height > 0 && top + size.Y > MaxHeight;
            if (startsColumn)
            {
                fromRight += width + Gap;
                width = 0;
                top = 0;
            }
            width = MathF.Max(width, size.X);
            height = top + size.Y;
            highest = MathF.Max(highest, height);
            if (inside is { } area)
                child.PlaceIn(new(area.Right - fromRight - size.X, area.Top - height, size.X, size.Y));
        }
        return new(fromRight + width, highest);
    }
}
