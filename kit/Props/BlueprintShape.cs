using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A blueprint: blue paper with a white rim and fine squares. It can show a model, which is drawn in white lines from the bottom up.</summary>
/// <param name="Model">The name of the model, which must be loaded. Empty for a sheet without a model.</param>
/// <param name="Progress">The share of the model that is finished, from 0 to 1. The rest is drawn as a faint sketch.</param>
public sealed record BlueprintShape(string Model = "", float Progress = 1) : FittedShape(640, 700)
{
    static readonly Color Paper = Color.Hex(0x3B7DB4), PaperLight = Color.Hex(0x4F94CB), Shade = Color.Hex(0x2F6A9E);

    /// <summary>The width of an area for dimension lines on the left, as a share of the sheet's width. 0 for no dimension lines.</summary>
    public float Measured { get; init; }

    public override Edges Overhang => new(20, 14, 20, 34);

    /// <summary>The size of the sheet relative to a sheet of 640 units. On smaller sheets, the model has thinner lines.</summary>
    float Unit => MathF.Min(Size.X, Size.Y) / 640;

    public override void Draw(SKCanvas canvas)
    {
        var sheet = DrawSheet(canvas);
        DrawSquares(canvas, sheet);
        if (Measured > 0)
            DrawDimensionLines(canvas, new(sheet.Left + 26, sheet.Top + 30, sheet.Left + sheet.Width * Measured - 20, sheet.Bottom - 26));
        if (Model != "")
            DrawModel(canvas);
    }

    /// <summary>Draws the sheet and returns its blue area, which has a white rim.</summary>
    SKRect DrawSheet(SKCanvas canvas)
    {
        const float radius = 22, rim = 7, lip = 6;
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        var face = whole with { Bottom = whole.Bottom - lip };
        var inside = face.Shrink(rim);
        canvas.Shadow(whole, radius, 8, 9, .36f);
        canvas.Fill(whole with { Top = 20 }, radius, Palette.Crust);
        canvas.Fill(face, radius, Palette.White);
        canvas.Fill(inside, radius - rim, Paper);
        return inside;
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

    /// <summary>Draws a line along the left and along the lower edge of a rectangle. Both lines have a short bar at each end.</summary>
    static void DrawDimensionLines(SKCanvas canvas, SKRect rect)
    {
        const float bar = 9;
        // The lower line begins farther to the right, so that the lines don't touch.
        float left = rect.Left + 26;
        using var line = Brush.Pen(Palette.White.Fade(.75f), 3);
        foreach (float y in (float[])[rect.Top, rect.Bottom])
            canvas.DrawLine(rect.Left - bar, y, rect.Left + bar, y, line);
        canvas.DrawLine(rect.Left, rect.Top, rect.Left, rect.Bottom, line);
        foreach (float x in (float[])[left, rect.Right])
            canvas.DrawLine(x, rect.Bottom - bar, x, rect.Bottom + bar, line);
        canvas.DrawLine(left, rect.Bottom, rect.Right, rect.Bottom, line);
    }

    void DrawModel(SKCanvas canvas)
    {
        float margin = 62 * Unit;
        var faces = ModelFaces.Project(App.Assets.Get<Model>(Model), Size, margin);
        // The y position at which the finished part ends and the sketch begins.
        float border = margin + (Size.Y - 2 * margin) * (1 - Progress);
        // Empty parts are left out. Drawing one would take as long as drawing the whole model, which has thousands of faces.
        if (Progress < 1)
            DrawFaces(canvas, faces, new(0, 0, Size.X, border), Paper, Color.Lerp(Paper, Palette.White, .62f), 2.8f * Unit);
        if (Progress > 0)
            DrawFaces(canvas, faces, new(0, border, Size.X, Size.Y), PaperLight, Palette.White, 3.4f * Unit);
    }

    /// <summary>Draws the part of the model that is inside a rectangle.</summary>
    static void DrawFaces(SKCanvas canvas, List<ModelFaces.Face> faces, SKRect part, Color paper, Color ink, float width)
    {
        canvas.Save();
        canvas.ClipRect(part);
        // The faces are sorted from back to front. Later ones can cover half of a rim line, so it must be twice as wide.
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

        void DrawEdge(ModelFaces.Edge edge, SKPoint from, SKPoint to)
        {
            if (edge != ModelFaces.Edge.None)
                canvas.DrawLine(from, to, edge == ModelFaces.Edge.Rim ? rim : crease);
        }
    }
}
