using Corvane.World;

namespace Corvane.Games;

/// <summary>Draws the path to a goal on the ground. The cells of the path light up one after another, and cells behind other objects are dimmed.</summary>
sealed class ExpeditionPathView : Component
{
    /// <summary>The height of the path above the ground, and the margin around each of its cells, in world units.</summary>
    const float Height = .04f, Gap = .04f;

    /// <summary>The colours of the path at the avatar and at the goal.</summary>
    static readonly Color Near = Color.Hex(0xEFE79A), Far = Color.Hex(0xFFFDF0);

    static readonly ShaderValueName Start = "_Start";

    // The path is drawn twice: faintly over everything that covers it, and clearly where nothing does.
    static readonly Material InSight = new(CreateShader("ExpeditionPathView", "read", .95f));
    static readonly Material Covered = new(CreateShader("ExpeditionPathCovered", "off", .3f));

    public ExpeditionPathView(IReadOnlyList<Vector2Int> path)
    {
        var mesh = Own(CreateMesh(path));
        foreach (var material in (Material[])[Covered, InSight])
        {
            var renderer = Object.AddChild(new MeshRenderer { Mesh = mesh, Material = material, CastsShadow = false });
            // The clock of the shaders restarts every hour.
            renderer.Values.Set(Start, (float)(App.Clock.Now % 3600));
        }
    }

    static Mesh CreateMesh(IReadOnlyList<Vector2Int> path)
    {
        var builder = new MeshBuilder(hasColor: true);
        for (int i = 0; i < path.Count; i++)
            AddCell(builder, path[i], i, Color.Lerp(Near, Far, i / (float)path.Count));
        Mesh? mesh = null;
        builder.FillMesh(ref mesh);
        return mesh!;
    }

    /// <param name="index">The index of the cell on the path. The shader reads it from the texture coordinates.</param>
    static void AddCell(MeshBuilder builder, Vector2Int cell, int index, Color color)
    {
        const float End = ExpeditionSceneGrid.CELL_SIZE - Gap;
        var corner = ExpeditionSceneGrid.GetCellToWorldPosition(cell) + new Vector3(0, Height, 0);
        Vector3 At(float x, float y) => corner + FieldSpace.ToWorld(new(x, y));
        var uv = new Vector4(index, 0, 0, 0);
        builder.AddQuad(At(Gap, Gap), At(Gap, End), At(End, Gap), At(End, End), Vector3.UnitY, color, uv, uv, uv, uv);
    }

    /// <param name="depth">The value of <c>#pragma depth</c>. "off" draws the path over everything in front of it.</param>
    static Shader CreateShader(string name, string depth, float strength) => new(name, FormattableString.Invariant($$"""
        #pragma blend alpha
        #pragma depth {{depth}}

        uniform float _Start;

        vec4 Paint(Point p)
        {
            // The path grows by 30 cells per second. Lights run along it, 24 cells apart, and a new one starts every two seconds.
            float age = mod(Time.x - _Start + 3600.0, 3600.0) * 30.0 - p.uv0.x;
            float wave = fract(Time.x * 0.5 - p.uv0.x / 24.0);
            return p.color * ({{strength}} * clamp(age, 0.0, 1.0) * (0.8 + 0.2 * smoothstep(0.0, 0.2, wave) * smoothstep(0.5, 0.2, wave)));
        }
        """));
}
