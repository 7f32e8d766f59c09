using Corvane.World;

namespace Corvane.Games;

/// <summary>Draws the path to a goal on the ground. The cells of the path light up one after another, and cells behind other objects are dimmed.</summary>
sealed class ExpeditionPathView : Component
{
    /// <summary>The height of the path above the ground, and the margin around each of its cells, in world units.</summary>
    const float Height = .04f, Gap = .04f;

    static readonly Color Near = Color.Hex(0xEFE79A), Far = Color.Hex(0xFFFDF0);

    static readonly ShaderValueName Start = "_Start";

    static readonly Material InSight = new(CreateShader("ExpeditionPathView", "read", .95f)), Covered = new(CreateShader("ExpeditionPathCovered", "off", .3f));

    public ExpeditionPathView(IReadOnlyList<Vector2Int> path)
    {
        var mesh = Own(CreateMesh(path));
        foreach (var material in (Material[])[Covered, InSight])
        {
            var renderer = new MeshRenderer { Mesh = mesh, Material = material, CastsShadow = false };
            renderer.Values.Set(Start, (float)(App.Clock.Now % 3600));
            Children = [renderer];
        }
    }

    static Mesh CreateMesh(IReadOnlyList<Vector2Int> path)
    {
        var builder = new MeshBuilder(hasColor: true);
        for (int i = 0; i < path.Count; i++)
        {
            var corner = ExpeditionSceneGrid.GetCellToWorldPosition(path[i]);
            Vector3 At(float x, float y) => corner + FieldSpace.ToWorld(new(x, y)) + new Vector3(0, Height, 0);
            const float End = ExpeditionSceneGrid.CELL_SIZE - Gap;
            var number = new Vector4(i, 0, 0, 0);
            builder.AddQuad(
                At(Gap, Gap), At(Gap, End), At(End, Gap), At(End, End),
                Vector3.UnitY, Color.Lerp(Near, Far, i / (float)path.Count),
                number, number, number, number);
        }
        Mesh? mesh = null;
        builder.FillMesh(ref mesh);
        return mesh!;
    }

    /// <param name="depth">The value of <c>#pragma depth</c>. "off" draws the path over everything in front of it.</param>
    static Shader CreateShader(string name, string depth, float strength) => new(name, FormattableString.Invariant($$"""
        #pragma blend alpha
        #pragma depth {{depth}}

        uniform float _Start;

        vec4 Paint(Point p)
        {
            float age = mod(Time.x - _Start + 3600.0, 3600.0) * 30.0 - p.uv0.x;
            // A light runs along the path again and again.
            float wave = fract(Time.x * 0.5 - p.uv0.x / 24.0);
            return p.color * ({{strength}} * clamp(age, 0.0, 1.0) * (0.8 + 0.2 * smoothstep(0.0, 0.2, wave) * smoothstep(0.5, 0.2, wave)));
        }
        """));
}
