/*
 * Computes the colours of cliffs without image textures: stone from texture coordinates and
 * normals, the meadow from positions alone.
 */
namespace Corvane.World;

/// <summary>The materials of cliffs: stone with grass at its upper edge, and the meadow on top.</summary>
public static class CliffShaders
{
    /// <summary>
    /// CliffWallBuilder sets uv0.y to 1 at the upper edge and 0 at the foot, so grass covers the
    /// top 7 to 9.5 % of a wall.
    /// </summary>
    static readonly Shader Stone = new("Stone", """
        #pragma light on

        vec4 Paint(Point p)
        {
            // Each face of the mesh has a slightly different brightness.
            float face = fract(sin(dot(floor(p.normal * 7.0), vec3(12.99, 78.23, 37.72))) * 43758.55);
            vec3 color = mix(vec3(0.55, 0.5, 0.45), vec3(0.74, 0.7, 0.64), p.uv0.y) * (0.94 + 0.1 * face);
            float edge = 0.93 - 0.05 * abs(fract(p.uv0.x * 1.3) - 0.5);
            return vec4(mix(color, vec3(0.4, 0.62, 0.28), step(edge, p.uv0.y)), 1.0);
        }
        """);

    /// <summary>
    /// Can't use uv0, which is 0 at each vertex of a MeadowArea.
    /// </summary>
    static readonly Shader Meadow = new("Meadow", """
        #pragma light on

        vec4 Paint(Point p)
        {
            // A pattern of squares, as on the ground below the cliff.
            vec2 cell = floor(p.position.xz / 2.0);
            return vec4(mix(vec3(0.43, 0.61, 0.32), vec3(0.46, 0.64, 0.34), mod(cell.x + cell.y, 2.0)), 1.0);
        }
        """);

    /// <summary>
    /// Must stay below both shaders: static fields are initialised in textual order.
    /// </summary>
    public static readonly Material StoneMaterial = new(Stone) { Name = "Stone" }, MeadowMaterial = new(Meadow) { Name = "Meadow" };
}
