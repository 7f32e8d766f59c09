/*
 * Works out the lengths a rectangle asks for by combining its settings with the content reported
 * by its arranger or, without one, by its graphics. UIRect keeps one instance and passes itself
 * in, so the cached values fit only that rectangle. Layout changes must reach Forget, or old
 * lengths keep being returned.
 */
namespace Engine;

/// <summary>Computes how much space a rectangle needs, from its own settings or from its content. Remembers the results until something changes.</summary>
internal struct Needs()
{
    NeededLength _width, _height;
    bool _widthIsKnown;
    /// <summary>
    /// NaN equals no width, so the first call of Height computes. A default instance would hold 0
    /// here and return an empty height for width 0.
    /// </summary>
    float _heightKnownFor = float.NaN;

    public void Forget()
    {
        _widthIsKnown = false;
        _heightKnownFor = float.NaN;
    }

    public NeededLength Width(UIRect rect)
    {
        if (!_widthIsKnown)
        {
            // With stretching anchors, the fixed size is an addition to the stretched length, so
            // it says nothing about the need.
            float? size = rect.Arranger is { FitsWidth: true } || rect.AnchorMin.X != rect.AnchorMax.X ? null : Known(rect.FixedSize.X);
            _width = Decide(rect.Arranger?.Width() ?? WidthOfGraphics(rect), rect.MinWidth, rect.PreferredWidth, size);
            _widthIsKnown = true;
        }
        return _width;
    }

    /// <summary>Returns the height that a rectangle needs at a given width, since wrapped text gets higher when it is narrower.</summary>
    public NeededLength Height(UIRect rect, float width)
    {
        if (_heightKnownFor != width)
        {
            float? size = rect.Arranger is { FitsHeight: true } || rect.AnchorMin.Y != rect.AnchorMax.Y ? null : Known(rect.FixedSize.Y);
            _height = Decide(rect.Arranger?.Height(width) ?? HeightOfGraphics(rect, width), rect.MinHeight, rect.PreferredHeight, size);
            _heightKnownFor = width;
        }
        return _height;
    }

    static float? Known(float size) => float.IsNaN(size) ? null : size;

    /// <summary>
    /// The minimum wins over a smaller preferred length: min 80 and preferred 50 give (80, 80).
    /// With content (40, 100), a size of 60 alone gives (60, 60), and a preferred 30 alone gives
    /// (30, 30).
    /// </summary>
    static NeededLength Decide(NeededLength content, float? min, float? preferred, float? size)
    {
        float most = preferred ?? size ?? content.Preferred;
        float least = min ?? size ?? MathF.Min(content.Min, most);
        return new(least, MathF.Max(least, most));
    }

    /// <summary>
    /// Graphics of one object share its area, so the largest need counts, not the sum.
    /// </summary>
    static NeededLength WidthOfGraphics(UIRect rect)
    {
        var room = default(NeededLength);
        var components = rect.Object.ComponentItems;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is Graphic graphic)
                room = room.Join(graphic.ContentWidth());
        return room;
    }

    static NeededLength HeightOfGraphics(UIRect rect, float width)
    {
        var room = default(NeededLength);
        var components = rect.Object.ComponentItems;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is Graphic graphic)
                room = room.Join(graphic.ContentHeight(width));
        return room;
    }
}
