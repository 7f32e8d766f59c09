namespace Engine;

enum Blend { None, Alpha, Add, Multiply }

enum Cull { Back, Front, None }

/// <summary>How triangles meet what was drawn before them.</summary>
readonly record struct DrawState(Blend Blend, bool TestsDepth, bool WritesDepth, Cull Cull)
{
    public static DrawState Solid => new(Blend.None, TestsDepth: true, WritesDepth: true, Cull.Back);
}
