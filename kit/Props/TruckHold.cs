using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Draws the cargo area of a <see cref="TruckShape"/>, with two shelves for crates or with a closed shutter.</summary>
static class TruckHold
{
    /// <summary>The cargo area, in UI units from the top left of the truck. All other positions here are in the same units.</summary>
    public static readonly SKRect Area = new(40, 40, 480, 540);

    /// <summary>The y positions of the upper edges of both shelves. Crates stand on them.</summary>
    public static readonly float UpperShelf = Area.MidY - Board / 2, LowerShelf = Area.Bottom - Board;

    /// <summary>The thickness of a shelf.</summary>
    const float Board = 20;

    const float Radius = 22;

    /// <param name="body">The colours of the truck.</param>
    public static void Draw(SKCanvas canvas, Tone body, bool isShut)
    {
        const float frame = 8;
        canvas.Fill(Area.Shrink(-frame), Radius + frame, body.Lip);
        if (isShut)
            DrawShutter(canvas, body);
        else
            DrawInside(canvas);
    }

    static void DrawShutter(SKCanvas canvas, Tone body)
    {
        const int slats = 8;
        float height = Area.Height / slats;
        var face = Color.Lerp(body.Face, body.Light, .25f);
        for (int i = 0; i < slats; i++)
        {
            float top = Area.Top + i * height;
            canvas.Face(new SKRect(Area.Left + 4, top + 2, Area.Right - 4, top + height - 4), 10, face, body.Light, edge: 4);
        }
    }

    /// <summary>Draws the side walls, the darker back wall, the shadow of the ceiling, and the shelves.</summary>
    static void DrawInside(SKCanvas canvas)
    {
        using var shape = new SKRoundRect(Area, Radius);
        canvas.Fill(Area, Radius, Color.Hex(0x6E4A30));
        canvas.Save();
        canvas.ClipRoundRect(shape, SKClipOperation.Intersect, antialias: true);
        canvas.Fill(new SKRect(Area.Left + 34, Area.Top + 26, Area.Right - 34, Area.Bottom), 12, Color.Hex(0x5A3A24));
        canvas.Fill(Area with { Bottom = Area.Top + 12 }, 0, Palette.Shadow.Fade(.35f));
        DrawShelf(canvas, UpperShelf);
        DrawShelf(canvas, LowerShelf);
        canvas.Restore();
    }

    /// <summary>Draws a board with its shadow.</summary>
    static void DrawShelf(SKCanvas canvas, float top)
    {
        const float lip = 7, edge = 4, shadow = 10;
        var board = Area with { Top = top, Bottom = top + Board };
        canvas.Fill(board with { Top = board.Bottom, Bottom = board.Bottom + shadow }, 0, Palette.Shadow.Fade(.3f));
        canvas.Fill(board, 0, Palette.Wood.Lip);
        canvas.Fill(board with { Bottom = board.Bottom - lip }, 0, Palette.Wood.Face);
        canvas.Fill(board with { Bottom = top + edge }, 0, Palette.Wood.Light);
    }
}
