using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A truck seen from behind. Its cargo area, the <see cref="Hold"/>, has two shelves for crates.</summary>
/// <param name="IsShut">Whether the shutter of the cargo area is closed.</param>
public sealed record TruckShape(bool IsShut = false) : DrawnShape
{
    /// <summary>The rectangle of the cargo area, in UI units from the top left.</summary>
    public static readonly RectF Hold = new(40, 40, 440, 500);

    /// <summary>The upper edges of the two shelves, in UI units from the top. Crates stand on them.</summary>
    public static readonly float UpperShelf = Hold.Center.Y - Board / 2, LowerShelf = Hold.Y + Hold.Height - Board;

    /// <summary>The centre of the number plate, in UI units from the top left.</summary>
    public static readonly Vector2 Plate = new(260, 634);

    /// <summary>The thickness of a shelf, in UI units.</summary>
    const float Board = 20;

    /// <summary>The lower edge of the truck's body, and the height of the dark strip below it.</summary>
    const float Floor = 742, Lip = 14;

    /// <summary>The width of each wheel, and its distance from the side of the truck.</summary>
    const float WheelWidth = 90, WheelInset = 50;

    /// <summary>The width of each pair of lights, and its distance from the side of the truck.</summary>
    const float LightWidth = 60, LightInset = 34;

    static readonly Tone Body = new(Color.Hex(0x58AB5E), Color.Hex(0x8BD18A), Color.Hex(0x36763F), Color.Hex(0x255A2E));
    static readonly SKRect HoldRect = new(Hold.X, Hold.Y, Hold.Right, Hold.Y + Hold.Height);

    public override Vector2 Size => new(520, 824);
    public override Edges Overhang => new(50, 20, 50, 40);

    public override void Draw(SKCanvas canvas)
    {
        canvas.Shadow(new SKRect(-24, 770, Size.X + 24, 818), 24, 6, 10, .5f);
        DrawWheel(canvas, WheelInset);
        DrawWheel(canvas, Size.X - WheelInset - WheelWidth);
        var body = new SKRect(0, 0, Size.X, Floor);
        canvas.Fill(body with { Bottom = Floor + Lip }, 44, Body.Lip);
        canvas.Face(body, 44, Body.Face, Body.Light, 6);

        canvas.Fill(HoldRect.Shrink(-8), 30, Body.Lip);
        if (IsShut)
            DrawShutter(canvas);
        else
            DrawShelves(canvas);

        // A groove between the cargo area and the lights.
        float groove = HoldRect.Bottom + 16;
        canvas.Fill(new SKRect(30, groove, Size.X - 30, groove + 6), 3, Body.Lip);
        DrawLights(canvas, LightInset);
        DrawLights(canvas, Size.X - LightInset - LightWidth);
        DrawBumper(canvas);
    }

    /// <summary>Draws a tyre with its tread. The body covers its upper part.</summary>
    void DrawWheel(SKCanvas canvas, float left)
    {
        canvas.Fill(new SKRect(left, Floor - 52, left + WheelWidth, Size.Y), 24, Color.Hex(0x3D3A48));
        float tread = Floor + Lip + 8;
        for (int i = 0; i < 4; i++)
            canvas.Fill(SKRect.Create(left + 10, tread + i * 14, WheelWidth - 20, 6), 3, Color.Hex(0x5A566A));
    }

    static void DrawShutter(SKCanvas canvas)
    {
        const int slats = 8;
        float height = HoldRect.Height / slats;
        canvas.Fill(HoldRect, 22, Body.Lip);
        for (int i = 0; i < slats; i++)
        {
            float top = HoldRect.Top + i * height;
            canvas.Face(new SKRect(HoldRect.Left + 4, top + 2, HoldRect.Right - 4, top + height - 4),
                10, Color.Lerp(Body.Face, Body.Light, .25f), Body.Light, 4);
        }
    }

    /// <summary>Draws the inside of the cargo area. Its back wall is darker than its sides.</summary>
    static void DrawShelves(SKCanvas canvas)
    {
        var hold = HoldRect;
        canvas.Fill(hold, 22, Color.Hex(0x6E4A30));
        canvas.Save();
        using var shape = new SKRoundRect(hold, 22);
        canvas.ClipRoundRect(shape, SKClipOperation.Intersect, antialias: true);
        canvas.Fill(new SKRect(hold.Left + 34, hold.Top + 26, hold.Right - 34, hold.Bottom), 12, Color.Hex(0x5A3A24));
        canvas.Fill(hold with { Bottom = hold.Top + 12 }, 0, Palette.Shadow.Fade(.35f));
        DrawShelf(canvas, UpperShelf);
        DrawShelf(canvas, LowerShelf);
        canvas.Restore();
    }

    /// <summary>Draws a board with its shadow.</summary>
    static void DrawShelf(SKCanvas canvas, float top)
    {
        var shelf = HoldRect with { Top = top, Bottom = top + Board };
        canvas.Fill(shelf with { Top = shelf.Bottom, Bottom = shelf.Bottom + 10 }, 0, Palette.Shadow.Fade(.3f));
        canvas.Fill(shelf, 0, Palette.Wood.Lip);
        canvas.Fill(shelf with { Bottom = shelf.Bottom - 7 }, 0, Palette.Wood.Face);
        canvas.Fill(shelf with { Bottom = top + 4 }, 0, Palette.Wood.Light);
    }

    /// <summary>Draws a red light, and an orange one below it, in a common frame.</summary>
    static void DrawLights(SKCanvas canvas, float left)
    {
        var red = SKRect.Create(left, 590, LightWidth, 44);
        var orange = SKRect.Create(left, red.Bottom + 4, LightWidth, 32);
        canvas.Fill(SKRect.Union(red, orange).Shrink(-5), 18, Body.Lip);
        canvas.Face(red, 13, Tone.Berry.Face, Tone.Berry.Light, 6);
        canvas.Face(orange, 12, Tone.Honey.Face, Tone.Honey.Light, 5);
    }

    void DrawBumper(SKCanvas canvas)
    {
        var bumper = new SKRect(14, Floor - 36, Size.X - 14, Floor + 10);
        canvas.Fill(bumper, 16, Color.Hex(0x7D8A96));
        canvas.Face(bumper with { Bottom = bumper.Bottom - 8 }, 16, Color.Hex(0xB9C3CC), Color.Hex(0xE6EDF2), 6);
    }
}
