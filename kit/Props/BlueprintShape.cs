using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A blueprint: blue paper with a white rim and fine squares. It can show a model, which is drawn in white lines from the bottom up.</summary>
/// <param name="Model">The name of the model, which must be loaded. Empty for a sheet without a model.</param>
/// <param name="Progress">The share of the model that is finished, from 0 to 1. The rest is drawn as a faint sketch.</param>
public sealed record BlueprintShape(string Model = "", float Progress = 1) : FittedShape(640, 700)
{
    const float Radius = 22, Rim = 7, Lip = 6;

    /// <summary>The edge between two faces is drawn only if the cosine of the angle between their normals is below this number.</summary>
    const float Flat = .86f;

    /// <summary>A face is hidden if the cosine of the angle between its normal and the viewing direction is above this number.</summary>
    const float Hidden = .02f;

    static readonly Color Paper = Color.Hex(0x3B7DB4), PaperLight = Color.Hex(0x4F94CB), Shade = Color.Hex(0x2F6A9E);

    /// <summary>The width of an area for dimension lines on the left, as a share of the sheet's width. 0 for no dimension lines.</summary>
    public float Measured { get; init; }

    /// <summary>The size of the sheet relative to a sheet of 640 units. Smaller sheets have thinner lines.</summary>
    float Unit => MathF.Min(Size.X, Size.Y) / 640;

    float Margin => 62 * Unit;

    public override Edges Overhang => new(20, 14, 20, 34);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, Radius, 8, 9, .36f);
        canvas.Fill(whole with { Top = 20 }, Radius, Palette.Crust);
        canvas.Fill(whole with { Bottom = whole.Bottom - Lip }, Radius, Palette.White);
        var sheet = (whole with { Bottom = whole.Bottom - Lip }).Shrink(Rim);
        canvas.Fill(sheet, Radius - Rim, Paper);
        DrawSquares(canvas, sheet);
        if (Measured > 0)
            DrawMeasures(canvas, new(sheet.Left + 26, sheet.Top + 30, sheet.Left + sheet.Width * Measured - 20, sheet.Bottom - 26));
        if (Model == "")
            return;
        var faces = Faces();
        var room = whole.Shrink(Margin);
        float height = room.Top + room.Height * (1 - Progress);
        // Empty parts are left out. Drawing one would take as long as drawing the whole model, which has thousands of faces.
        if (Progress < 1)
            DrawPart(canvas, faces, room with { Left = 0, Right = Size.X, Top = 0, Bottom = height }, .62f, Paper, 2.8f * Unit);
        if (Progress > 0)
            DrawPart(canvas, faces, room with { Left = 0, Right = Size.X, Top = height, Bottom = Size.Y }, 1, PaperLight, 3.4f * Unit);
    }

    void DrawSquares(SKCanvas canvas, SKRect sheet)
    {
        float square = MathF.Max(28, 40 * Unit);
        using var line = Brush.Pen(Palette.White.Fade(.12f), 2);
        for (float x = sheet.Left + square / 2; x < sheet.Right; x += square)
            canvas.DrawLine(x, sheet.Top, x, sheet.Bottom, line);
        for (float y = sheet.Top + square / 2; y < sheet.Bottom; y += square)
            canvas.DrawLine(sheet.Left, y, sheet.Right, y, line);
    }

    static void DrawMeasures(SKCanvas canvas, SKRect rect)
    {
        using var line = Brush.Pen(Palette.White.Fade(.75f), 3);
        foreach (float y in (float[])[rect.Top, rect.Bottom])
            canvas.DrawLine(rect.Left - 9, y, rect.Left + 9, y, line);
        canvas.DrawLine(rect.Left, rect.Top, rect.Left, rect.Bottom, line);
        foreach (float x in (float[])[rect.Left + 26, rect.Right])
            canvas.DrawLine(x, rect.Bottom - 9, x, rect.Bottom + 9, line);
        canvas.DrawLine(rect.Left + 26, rect.Bottom, rect.Right, rect.Bottom, line);
    }

    static void DrawPart(SKCanvas canvas, List<Face> faces, SKRect part, float strength, Color paper, float width)
    {
        canvas.Save();
        canvas.ClipRect(part);
        var ink = Color.Lerp(paper, Palette.White, strength);
        // Other faces cover half of each rim line, so it must be twice as wide.
        using SKPaint crease = Brush.Pen(ink, width), rim = Brush.Pen(ink, 2 * width);
        using var fill = Brush.Paint(paper);
        // The thin stroke closes the gaps between neighbouring faces.
        fill.Style = SKPaintStyle.StrokeAndFill;
        fill.StrokeWidth = 1;
        foreach (var face in faces)
        {
            using var triangle = Brush.Polygon(face.A, face.B, face.C);
            fill.Color = Color.Lerp(paper, Shade, (1 - face.Light) * .8f).ToSkia();
            canvas.DrawPath(triangle, fill);
            DrawEdge(face.AB, face.A, face.B);
            DrawEdge(face.BC, face.B, face.C);
            DrawEdge(face.CA, face.C, face.A);
        }
        canvas.Restore();

        void DrawEdge(Edge edge, SKPoint from, SKPoint to)
        {
            if (edge != Edge.None)
                canvas.DrawLine(from, to, edge == Edge.Rim ? rim : crease);
        }
    }

    /// <summary>Returns the visible faces of the model at their positions on the sheet, the farthest first.</summary>
    List<Face> Faces()
    {
        var look = Vector3.Normalize(new(-.62f, -.62f, 1));
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, look));
        var up = Vector3.Cross(look, right);
        var corners = new List<Vector3>();
        foreach (var renderer in App.Assets.Get<Model>(Model).Build().AllBelow<MeshRenderer>())
            if (renderer.Mesh is { } mesh)
                foreach (int corner in mesh.Triangles())
                    corners.Add(Vector3.Transform(mesh.Positions[corner], renderer.Object.LocalToWorld));

        var normals = new Dictionary<(Vector3, Vector3), List<Vector3>>();
        for (int i = 0; i < corners.Count; i += 3)
            for (int side = 0; side < 3; side++)
            {
                var key = Key(corners[i + side], corners[i + (side + 1) % 3]);
                if (!normals.TryGetValue(key, out var list))
                    normals[key] = list = [];
                list.Add(Normal(corners, i));
            }

        var seen = corners.ConvertAll(at => new Vector3(Vector3.Dot(at, right), Vector3.Dot(at, up), Vector3.Dot(at, look)));
        Vector2 low = new(seen.Min(at => at.X), seen.Min(at => at.Y)), high = new(seen.Max(at => at.X), seen.Max(at => at.Y));
        float scale = MathF.Min((Size.X - 2 * Margin) / (high.X - low.X), (Size.Y - 2 * Margin) / (high.Y - low.Y));
        SKPoint ToDrawing(Vector3 at) => new(Size.X / 2 + (at.X - (low.X + high.X) / 2) * scale, Size.Y / 2 - (at.Y - (low.Y + high.Y) / 2) * scale);

        var faces = new List<Face>();
        for (int i = 0; i < corners.Count; i += 3)
        {
            var normal = Normal(corners, i);
            if (Vector3.Dot(normal, look) > Hidden)
                continue;
            Edge FindEdge(int from, int to)
            {
                var list = normals[Key(corners[i + from], corners[i + to])];
                return list.Exists(other => Vector3.Dot(other, look) > Hidden) ? Edge.Rim
                    : list.Count == 1 || list.Exists(other => Vector3.Dot(other, normal) < Flat) ? Edge.Crease
                    : Edge.None;
            }
            faces.Add(new(ToDrawing(seen[i]), ToDrawing(seen[i + 1]), ToDrawing(seen[i + 2]), FindEdge(0, 1), FindEdge(1, 2), FindEdge(2, 0),
                (seen[i].Z + seen[i + 1].Z + seen[i + 2].Z) / 3, Math.Clamp(Vector3.Dot(normal, Vector3.Normalize(new(-.3f, 1, -.6f))), 0, 1)));
        }
        faces.Sort((a, b) => b.Depth.CompareTo(a.Depth));
        return faces;
    }

    static Vector3 Normal(List<Vector3> corners, int first) =>
        Vector3.Normalize(Vector3.Cross(corners[first + 1] - corners[first], corners[first + 2] - corners[first]));

    /// <summary>Returns a key for the edge between two points. It is the same in both directions.</summary>
    static (Vector3, Vector3) Key(Vector3 a, Vector3 b)
    {
        static Vector3 Round(Vector3 at) => new(MathF.Round(at.X, 3), MathF.Round(at.Y, 3), MathF.Round(at.Z, 3));
        (a, b) = (Round(a), Round(b));
        return (a.X, a.Y, a.Z).CompareTo((b.X, b.Y, b.Z)) < 0 ? (a, b) : (b, a);
    }

    /// <summary>Which line is drawn between two faces.</summary>
    enum Edge
    {
        None,

        /// <summary>A thin line where two visible faces meet.</summary>
        Crease,

        /// <summary>A thick line where a visible face meets a hidden one, at the outline of the model.</summary>
        Rim,
    }

    readonly record struct Face(SKPoint A, SKPoint B, SKPoint C, Edge AB, Edge BC, Edge CA, float Depth, float Light);
}
