using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A truck seen from behind. Its cargo area, the <see cref="Hold"/>, has two shelves for crates.</summary>
/// <param name="IsShut">Whether the shutter of the cargo area is closed.</param>
public sealed record TruckShape(bool IsShut = false) : DrawnShape
{
    /// <summary>The rectangle of the cargo area, in UI units from the top left.</summary>
    public static readonly RectF Hold = new(40, 40, 440, 500);

    /// <summary>The thickness of a shelf, in UI units.</summary>
    public const float Board = 20;

    /// <summary>The centre of the number plate, in UI units from the top left.</summary>
    public static readonly Vector2 Plate = new(260, 634);

    const float Floor = 742;

    static readonly Tone Body = new(Color.Hex(0x58AB5E), Color.Hex(0x8BD18A), Color.Hex(0x36763F), Color.Hex(0x255A2E));
    static readonly Color Dark = Color.Hex(0x5A3A24),
        DarkWall = Color.Hex(0x6E4A30),
        Tyre = Color.Hex(0x3D3A48),
        TyreLight = Color.Hex(0x5A566A),
        Iron = Color.Hex(0xB9C3CC);

    public override Vector2 Size => new(520, 824);
    public override Edges Overhang => new(50, 20, 50, 40);

    public override void Draw(SKCanvas canvas)
    {
        canvas.Shadow(new SKRect(-24, 770, Size.X + 24, 818), 24, 6, 10, .5f);
        foreach (float x in (float[])[50, Size.X - 140])
        {
            canvas.Fill(new SKRect(x, 690, x + 90, Size.Y), 24, Tyre);
            for (int i = 0; i < 4; i++)
                canvas.Fill(new SKRect(x + 10, 764 + i * 14, x + 80, 770 + i * 14), 3, TyreLight);
        }
        var whole = new SKRect(0, 0, Size.X, Floor + 14);
        canvas.Fill(whole, 44, Body.Lip);
        canvas.Face(whole with { Bottom = Floor }, 44, Body.Face, Body.Light, 6);
        if (IsShut)
            DrawShutter(canvas);
        else
            DrawHold(canvas);
        DrawGate(canvas);
    }

    void DrawHold(SKCanvas canvas)
    {
        var hold = new SKRect(Hold.X, Hold.Y, Hold.Right, Hold.Y + Hold.Height);
        canvas.Fill(hold.Shrink(-8), 30, Body.Lip);
        canvas.Fill(hold, 22, DarkWall);
        canvas.Save();
        using var shape = new SKRoundRect(hold, 22);
        canvas.ClipRoundRect(shape, SKClipOperation.Intersect, antialias: true);
        canvas.Fill(new SKRect(hold.Left + 34, hold.Top + 26, hold.Right - 34, hold.Bottom), 12, Dark);
        canvas.Fill(new SKRect(hold.Left, hold.Top, hold.Right, hold.Top + 12), 0, Palette.Shadow.Fade(.35f));
        float middle = hold.MidY;
        foreach (float y in (float[])[middle - Board / 2, hold.Bottom - Board])
        {
            canvas.Fill(new SKRect(hold.Left, y + Board, hold.Right, y + Board + 10), 0, Palette.Shadow.Fade(.3f));
            canvas.Fill(new SKRect(hold.Left, y, hold.Right, y + Board), 0, Palette.Wood.Lip);
            canvas.Fill(new SKRect(hold.Left, y, hold.Right, y + Board - 7), 0, Palette.Wood.Face);
            canvas.Fill(new SKRect(hold.Left, y, hold.Right, y + 4), 0, Palette.Wood.Light);
        }
        canvas.Restore();
    }

    static void DrawShutter(SKCanvas canvas)
    {
        var hold = new SKRect(Hold.X, Hold.Y, Hold.Right, Hold.Y + Hold.Height);
        canvas.Fill(hold.Shrink(-8), 30, Body.Lip);
        canvas.Fill(hold, 22, Body.Lip);
        const int slats = 8;
        float height = hold.Height / slats;
        for (int i = 0; i < slats; i++)
            canvas.Face(new SKRect(hold.Left + 4, hold.Top + i * height + 2, hold.Right - 4, hold.Top + (i + 1) * height - 4),
                10, Color.Lerp(Body.Face, Body.Light, .25f), Body.Light, 4);
    }

    /// <summary>Draws the part of the truck below the cargo area, with the rear lights.</summary>
    void DrawGate(SKCanvas canvas)
    {
        canvas.Fill(new SKRect(30, 556, Size.X - 30, 562), 3, Body.Lip);
        foreach (float x in (float[])[34, Size.X - 94])
        {
            canvas.Fill(new SKRect(x - 5, 585, x + 65, 675), 18, Body.Lip);
            canvas.Face(new SKRect(x, 590, x + 60, 634), 13, Tone.Berry.Face, Tone.Berry.Light, 6);
            canvas.Face(new SKRect(x, 638, x + 60, 670), 12, Tone.Honey.Face, Tone.Honey.Light, 5);
        }
        canvas.Fill(new SKRect(14, 706, Size.X - 14, 752), 16, Color.Hex(0x7D8A96));
        canvas.Face(new SKRect(14, 706, Size.X - 14, 744), 16, Iron, Color.Hex(0xE6EDF2), 6);
    }
}
