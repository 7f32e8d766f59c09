namespace Engine;

[Flags]
public enum Dirty
{
    /// <summary>The triangles of the graphic must be rebuilt.</summary>
    Mesh = 1,

    /// <summary>A size may have changed, so the layout must run again, also for rectangles that depend on this one.</summary>
    Layout = 2,
}
