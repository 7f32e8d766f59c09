namespace Corvane.Farm;

/// <summary>Creates flat marks on the ground of the farm: cells, grid lines and arrows.</summary>
public static class GroundMarks
{
    static readonly Material Paint = new(Shader.Model) { Name = "Ground marks" };

    public static Component Cells(RectInt area, Color color)
    {
        var points = new List<Vector3>();
        foreach (var cell in area.Cells)
            AddQuad(points, cell.x + .04f, cell.y + .04f, cell.x + .96f, cell.y + .96f, .03f);
        return Show(points, color);
    }

    /// <summary>Creates the lines of a grid, with a border around each cell of the area.</summary>
    public static Component Lines(RectInt area, Color color)
    {
        var points = new List<Vector3>();
        for (int x = area.x; x <= area.xMax; x++)
            AddQuad(points, x - .02f, area.y, x + .02f, area.yMax, .02f);
        for (int y = area.y; y <= area.yMax; y++)
            AddQuad(points, area.x, y - .02f, area.xMax, y + .02f, .02f);
        return Show(points, color);
    }

    /// <summary>Creates an arrow with a darker border.</summary>
    /// <param name="x">The x coordinate of the arrow's tail, in farm cells.</param>
    /// <param name="color">The colour inside the border.</param>
    public static Component Arrow(float x, float y, Vector2 direction, Color color, float size = .9f)
    {
        var side = new Vector2(-direction.Y, direction.X);
        Vector3 At(float along, float across, float up)
        {
            var point = new Vector2(x, y) + direction * along * size + side * across * size;
            return new(point.X, up, -point.Y);
        }
        List<Vector3> Shape(float grow, float up) =>
        [
            At(-grow, -.17f - grow, up), At(-grow, .17f + grow, up), At(.5f, .17f + grow, up),
            At(-grow, -.17f - grow, up), At(.5f, .17f + grow, up), At(.5f, -.17f - grow, up),
            At(.45f - grow, -.44f - 1.8f * grow, up), At(.45f - grow, .44f + 1.8f * grow, up), At(1 + 1.6f * grow, 0, up),
        ];
        return new Holder { Children = [Show(Shape(.07f, .05f), Color.Lerp(color, Palette.Dim, .45f)), Show(Shape(0, .09f), color)] };
    }

    static void AddQuad(List<Vector3> points, float left, float top, float right, float bottom, float up) =>
        points.AddRange([
            new(left, up, -top), new(right, up, -top), new(right, up, -bottom),
            new(left, up, -top), new(right, up, -bottom), new(left, up, -bottom)
        ]);

    static Marks Show(List<Vector3> points, Color color)
    {
        // Flips triangles that face down, so that all of them are visible from above.
        for (int i = 0; i < points.Count; i += 3)
            if (Vector3.Cross(points[i + 1] - points[i], points[i + 2] - points[i]).Y < 0)
                (points[i + 1], points[i + 2]) = (points[i + 2], points[i + 1]);
        var mesh = new Mesh("Marks");
        mesh.SetPositions([.. points]);
        mesh.SetNormals([.. points.Select(_ => Vector3.UnitY)]);
        mesh.SetColors([.. points.Select(_ => color)]);
        mesh.SetTriangles([.. Enumerable.Range(0, points.Count)]);
        return new(mesh);
    }

    sealed class Holder : Component;

    sealed class Marks : Component
    {
        public Marks(Mesh mesh) => Children = [new MeshRenderer { Mesh = Own(mesh), Material = Paint, CastsShadow = false }];
    }
}
