namespace Corvane.Gui;

/// <summary>A part of a layout that code has built. Its calls give it its size, and can follow each other.</summary>
public class LayoutContent(UIRect target)
{
    public UIRect target { get; } = target;

    /// <summary>Exactly so wide.</summary>
    public LayoutContent Width(float width)
    {
        target.PreferredWidth = width;
        return SetFlexible(alongX: true, false);
    }

    /// <summary>Exactly so high.</summary>
    public LayoutContent Height(float height)
    {
        target.PreferredHeight = height;
        return SetFlexible(alongX: false, false);
    }

    /// <summary>Takes the width that is left over.</summary>
    public LayoutContent FlexWidth() => SetFlexible(alongX: true, true);

    /// <summary>Takes the height that is left over.</summary>
    public LayoutContent FlexHeight() => SetFlexible(alongX: false, true);

    /// <summary>Makes it this large at least. It grows where it takes the room that is left over.</summary>
    public LayoutContent Size(float width, float height)
    {
        (target.PreferredWidth, target.PreferredHeight) = (width, height);
        return this;
    }

    /// <summary>Adds to what a click does.</summary>
    public LayoutContent OnClick(Action callback)
    {
        if (target.Object.Get<Graphic>() is not { TakesPointers: true })
            target.Object.Add(new TouchArea());
        target.Object.GetClickHandler().callback += callback;
        return this;
    }

    /// <summary>Along its row or column it shares the rest with others; across, it has all of it.</summary>
    LayoutContent SetFlexible(bool alongX, bool isFlexible)
    {
        bool liesInRow = target.Object.Parent?.Get<Row>() != null;
        if (liesInRow == alongX)
            target.Grow = isFlexible ? 1 : 0;
        else
            target.Stretches = isFlexible;
        return this;
    }
}
