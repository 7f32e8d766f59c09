using Corvane.World;

namespace Corvane.Farm;

/// <summary>Creates flat marks on the ground of the farm: cells, grid lines and arrows. Positions and lengths are in farm cells.</summary>
public static class GroundMarks
{
    /// <summary>The heights of the marks above the ground, in world units. Where marks overlap, the highest one is visible.</summary>
    const float LineHeight = .02f, CellHeight = .03f, ArrowBorderHeight = .05f, ArrowHeight = .09f;

    static readonly Material Paint = new(Shader.Model) { Name = "Ground marks" };

    /// <summary>Creates a square in each cell of the area, with narrow gaps between them.</summary>
    public static Component Cells(RectInt area, Color color) =>
        new Marks(area.Cells.Select(cell => Rectangle(cell.x + .04f, cell.y + .04f, cell.x + .96f, cell.y + .96f)), CellHeight, color);

    /// <summary>Creates the lines of a grid, with a border around each cell of the area.</summary>
    public static Component Lines(RectInt area, Color color)
    {
        var lines = new List<Vector2[]>();
        for (int x = area.x; x <= area.xMax; x++)
            lines.Add(Rectangle(x - .02f, area.y, x + .02f, area.yMax));
        for (int y = area.y; y <= area.yMax; y++)
            lines.Add(Rectangle(area.x, y - .02f, area.xMax, y + .02f));
        return new Marks(lines, LineHeight, color);
    }

    /// <summary>Creates an arrow with a darker border.</summary>
    /// <param name="direction">The direction in which it points, with length 1.</param>
    public static Component Arrow(Vector2 tail, Vector2 direction, Color color, float length = .9f)
    {
        var arrow = new Marks(Outline(border: 0), ArrowHeight, color);
        arrow.Object.AddChild(new Marks(Outline(border: .07f), ArrowBorderHeight, Color.Lerp(color, Palette.Dim, .45f)));
        return arrow;

        // A rectangular shaft and a triangular head, for an arrow with length 1. The border needs more space at the sharp corners of the head.
        Vector2[][] Outline(float border)
        {
            float shaftSide = .17f + border, headSide = .44f + 1.8f * border;
            return
            [
                [At(-border, -shaftSide), At(.5f, -shaftSide), At(.5f, shaftSide), At(-border, shaftSide)],
                [At(.45f - border, -headSide), At(1 + 1.6f * border, 0), At(.45f - border, headSide)]
            ];
        }

        Vector2 At(float along, float across) => tail + direction * along * length + new Vector2(-direction.Y, direction.X) * across * length;
    }

    static Vector2[] Rectangle(float left, float top, float right, float bottom) => [new(left, top), new(right, top), new(right, bottom), new(left, bottom)];

    sealed class Marks : Component
    {
        /// <param name="polygons">Convex polygons. To be visible from above, their corners must turn from the x axis towards the y axis.</param>
        public Marks(IEnumerable<Vector2[]> polygons, float height, Color color)
        {
            // Divides each polygon into triangles around its first corner.
            Vector3[] corners =
            [
                .. from polygon in polygons
                   from i in Enumerable.Range(2, polygon.Length - 2)
                   from corner in (Vector2[])[polygon[0], polygon[i - 1], polygon[i]]
                   select FieldSpace.ToWorld(corner) with { Y = height }
            ];
            var mesh = Own(new Mesh("Marks"));
            mesh.SetPositions(corners);
            mesh.SetColors([.. corners.Select(_ => color)]);
            mesh.SetTriangles([.. Enumerable.Range(0, corners.Length)]);
            mesh.ComputeNormals();
            Children = [new MeshRenderer { Mesh = mesh, Material = Paint, CastsShadow = false }];
        }
    }
}
