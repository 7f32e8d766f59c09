namespace Engine.Testing;

public readonly record struct FrameCost(int Draws, int Triangles, int LayoutPasses, double MainThreadMilliseconds, long AllocatedBytes);
