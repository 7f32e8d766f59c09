namespace Engine;

enum Blend { None, Alpha, Add, Multiply }

enum Cull { Back, Front, None }

/// <summary>How triangles are combined with what was drawn before them: blending, depth test and culling.</summary>
readonly record struct DrawState(Blend Blend, bool TestsDepth, bool WritesDepth, Cull Cull)
{
    public static DrawState Solid => new(Blend.None, TestsDepth: true, WritesDepth: true, Cull.Back);
}
