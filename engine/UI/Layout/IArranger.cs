namespace Engine;

/// <summary>Places the children of its rectangle: layout groups and scroll views.</summary>
internal interface IArranger
{
    /// <summary>The rectangle takes the size of its content, whatever it is given.</summary>
    bool FitsWidth { get; }

    bool FitsHeight { get; }

    /// <summary>False for children that sit by their own anchors.</summary>
    bool Places(UIRect child);

    Room Width();

    /// <summary>Wrapped text makes the height depend on the width.</summary>
    Room Height(float width);

    void Arrange(Vector2 size);
}
