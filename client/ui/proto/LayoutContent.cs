namespace Corvane.Gui;

/// <summary>A part of a layout that was built with <see cref="ProtoGui"/>. Its methods set its size and can be chained.</summary>
public class LayoutContent(UIRect target)
{
    public UIRect target { get; } = target;

    public LayoutContent Width(float width)
    {
        target.PreferredWidth = width;
        return SetFlexible(alongX: true, false);
    }

    public LayoutContent Height(float height)
    {
        target.PreferredHeight = height;
        return SetFlexible(alongX: false, false);
    }

    /// <summary>Makes the part as wide as the remaining space.</summary>
    public LayoutContent FlexWidth() => SetFlexible(alongX: true, true);

    /// <summary>Makes the part as high as the remaining space.</summary>
    public LayoutContent FlexHeight() => SetFlexible(alongX: false, true);

    /// <summary>Sets the preferred size. A flexible part still grows into the remaining space.</summary>
    public LayoutContent Size(float width, float height)
    {
        (target.PreferredWidth, target.PreferredHeight) = (width, height);
        return this;
    }

    public LayoutContent OnClick(Action callback)
    {
        if (target.Object.Get<Graphic>() is not { TakesPointers: true })
            target.Object.Add(new TouchArea());
        target.Object.GetClickHandler().callback += callback;
        return this;
    }

    /// <summary>Sets whether the part fills the available width or height. Flexible parts of a row or column share its remaining space.</summary>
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
