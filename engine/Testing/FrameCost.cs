namespace Engine.Testing;

/// <summary>How much work the last frame was.</summary>
public readonly record struct FrameCost(int Draws, int Triangles, int LayoutPasses, double MainThreadMilliseconds, long AllocatedBytes);
