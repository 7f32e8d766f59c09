namespace Engine.Testing;

/// <summary>What the last frame took.</summary>
public readonly record struct FrameCost(int Draws, int Triangles, int LayoutPasses, double MainThreadMilliseconds, long AllocatedBytes);
