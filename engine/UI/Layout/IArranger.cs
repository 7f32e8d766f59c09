namespace Engine;

/// <summary>Positions the children of its object. Implemented by layout groups and scroll views.</summary>
internal interface IArranger
{
    /// <summary>Whether the rectangle always has the width that its content needs, whatever width it is given.</summary>
    bool FitsWidth { get; }

    bool FitsHeight { get; }

    /// <summary>Returns whether this component positions the child. If not, the child's own anchors do.</summary>
    bool Arranges(UIRect child);

    NeededLength Width();

    /// <summary>Returns the height that the content needs at a given width, since wrapped text gets higher when it is narrower.</summary>
    NeededLength Height(float width);

    void Arrange(Vector2 size);
}
