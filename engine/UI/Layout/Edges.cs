/*
 * Serves as layout padding and sprite border, whose opposite sides Width and Height add up.
 */
namespace Engine;

/// <summary>Distances from the four sides of a rectangle.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Edges(float all) : this(all, all, all, all) { }
    /// <summary>
    /// For example, (4, 2) gives a Width of 8 and a Height of 4.
    /// </summary>
    public Edges(float horizontal, float vertical) : this(horizontal, vertical, horizontal, vertical) { }
    public float Width => Left + Right;
    public float Height => Top + Bottom;
    public static implicit operator Edges(float all) => new(all);
}
