namespace Corvane.Gui.Farm;

/// <summary>The inside of the barn: a wall of planks, and shelves in front of it, which scroll together with the items on them.</summary>
public sealed class BarnShelves : UIComponent
{
    /// <summary>The number of shelves that are drawn even if the barn is empty.</summary>
    const int FewestShelves = 5;

    /// <summary>The thickness of a shelf, and how far its ends extend behind the walls, in UI units.</summary>
    const float ShelfHeight = 32, ShelfOver = 10;

    readonly Column _shelves = new()
    {
        Gap = InventoryItemView.Height - ShelfHeight,
        Padding = new(-ShelfOver, InventoryItemView.Shelf, -ShelfOver, 0),
        Stretches = true
    };
    readonly Panel _content;
    readonly ScrollView _scroll;

    /// <param name="items">The grid of items. Each of its rows stands on a shelf.</param>
    public BarnShelves(UIComponent items)
    {
        _content = new() { Children = [_shelves.In(Anchor.Fill), items.In(Anchor.Fill)] };
        _scroll = new() { Vertical = true, Content = _content.Rect, With = [new TouchArea()] };
        With = [new ShapeImage { Shape = new WellShape(Color.Hex(0xE9C08A), Color.Hex(0xB57A42), 28, 6) }, new Mask()];
        Children = [CreateJoints().In(Anchor.Fill), _scroll.In(Anchor.Fill)];
    }

    public void ScrollToTop() => _scroll.Value = new(0, 1);

    /// <param name="count">The number of shelves that the items need.</param>
    public void SetShelves(int count)
    {
        count = Math.Max(count, FewestShelves);
        _content.Rect.PreferredHeight = count * InventoryItemView.Height;
        // Shelves that are no longer needed stay below the end of the content, where the player doesn't see them.
        for (int i = _shelves.Children.Count; i < count; i++)
            _shelves.Add(new BlockShape(Palette.Wood, 8, 10).Drawn().Sized(height: ShelfHeight));
    }

    static Row CreateJoints()
    {
        const int planks = 9;
        const float plankWidth = 116;
        var joints = new Row { Gap = plankWidth, Padding = new(plankWidth + 2, 0, 0, 0), Stretches = true };
        for (int i = 1; i < planks; i++)
            joints.Add(new Image { Color = Color.Hex(0xD9A768), TakesPointers = false }.Sized(4));
        return joints;
    }
}
