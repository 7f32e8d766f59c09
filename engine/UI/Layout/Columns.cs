namespace Engine;

/// <summary>Places its children below each other from the top right corner. What would lead too far down begins another column to the left.</summary>
public sealed class Columns : LayoutGroup
{
    public float Gap { get; set => Set(ref field, value); }

    /// <summary>Of a column with several children.</summary>
    public float MaxHeight { get; set => Set(ref field, value); } = float.PositiveInfinity;

    private protected override Room ContentWidth() => Room.Exactly(Place(null).X);

    private protected override Room ContentHeight(float width) => Room.Exactly(Place(null).Y);

    private protected override void Arrange(RectF inside) => Place(inside);

    /// <param name="inside">Null: it is only measured.</param>
    /// <returns>The room that all take.</returns>
    Vector2 Place(RectF? inside)
    {
        float left = 0, width = 0, height = 0, highest = 0;
        foreach (var child in Placed)
        {
            float needed = child.WidthNeeds().Preferred;
            var size = new Vector2(needed, child.HeightNeeds(needed).Preferred);
            // What is empty for the moment leaves no gap.
            float top = height > 0 && size.Y > 0 ? height + Gap : height;
            if (height > 0 && top + size.Y > MaxHeight)
                (left, width, top) = (left + width + Gap, 0, 0);
            (width, height) = (MathF.Max(width, size.X), top + size.Y);
            highest = MathF.Max(highest, height);
            if (inside is { } area)
                child.PlaceIn(new(area.Right - left - size.X, area.Top - height, size.X, size.Y));
        }
        return new(left + width, highest);
    }
}
