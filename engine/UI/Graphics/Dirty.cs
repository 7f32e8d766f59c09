namespace Engine;

[Flags]
public enum Dirty
{
    /// <summary>The graphic's triangles.</summary>
    Mesh = 1,

    /// <summary>Sizes, and so layout above.</summary>
    Layout = 2,
}
