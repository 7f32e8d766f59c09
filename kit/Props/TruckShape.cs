using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A truck seen from behind. Its cargo area (<see cref="TruckHold"/>) is open or closed with a shutter.</summary>
/// <param name="IsShut">Whether the shutter is closed.</param>
public sealed record TruckShape(bool IsShut = false) : DrawnShape
{
    /// <summary>The centre of the number plate, in UI units from the top left. The plate isn't part of this shape, because it contains a text.</summary>
    public static readonly Vector2 Plate = new(Width / 2, LightsTop + 44);

    const float Width = 520;

    /// <summary>The upper edge of the tail lights, the lower edge of the truck's body, and the height of the dark strip below the body.</summary>
    const float LightsTop = 590, Floor = 742, Lip = 14;

    static readonly Tone Body = Tone.Of(face: 0x58AB5E, light: 0x8BD18A, lip: 0x36763F), Steel = Tone.Of(face: 0xB9C3CC, light: 0xE6EDF2, lip: 0x7D8A96);
    static readonly Color Tyre = Color.Hex(0x3D3A48), Tread = Color.Hex(0x5A566A);

    public override Vector2 Size => new(Width, 824);

    // Space for the shadow.
    public override Edges Overhang => new(50, 20, 50, 40);

    public override void Draw(SKCanvas canvas)
    {
        canvas.Shadow(new SKRect(-24, Size.Y - 54, Width + 24, Size.Y - 6), 24, drop: 6, blur: 10, strength: .5f);
        DrawWheels(canvas);
        canvas.Block(new SKRect(0, 0, Width, Floor + Lip), 44, Body, Lip, edge: 6);
        TruckHold.Draw(canvas, Body, IsShut);

        // A groove between the cargo area and the tail lights.
        canvas.Fill(SKRect.Create(30, TruckHold.Area.Bottom + 16, Width - 60, 6), 3, Body.Lip);
        DrawTailLights(canvas);
        var bumper = new SKRect(14, Floor - 36, Width - 14, Floor + 10);
        canvas.Block(bumper, 16, Steel, lip: 8, edge: 6);
    }

    void DrawWheels(SKCanvas canvas)
    {
        const float width = 90, inset = 50;
        // The body covers the upper parts of the wheels.
        var left = new SKRect(inset, Floor - 52, inset + width, Size.Y);
        DrawWheel(canvas, left);
        DrawWheel(canvas, left with { Left = Width - inset - width, Right = Width - inset });
    }

    static void DrawWheel(SKCanvas canvas, SKRect wheel)
    {
        const float treadTop = Floor + Lip + 8, treadDistance = 14;
        canvas.Fill(wheel, 24, Tyre);
        for (int i = 0; i < 4; i++)
            canvas.Fill(SKRect.Create(wheel.Left + 10, treadTop + i * treadDistance, wheel.Width - 20, 6), 3, Tread);
    }

    static void DrawTailLights(SKCanvas canvas)
    {
        const float width = 60, inset = 34;
        DrawTailLight(canvas, inset, width);
        DrawTailLight(canvas, Width - inset - width, width);
    }

    /// <summary>Draws a red light, and an orange one below it, in a common frame.</summary>
    static void DrawTailLight(SKCanvas canvas, float left, float width)
    {
        var red = SKRect.Create(left, LightsTop, width, 44);
        var orange = SKRect.Create(left, red.Bottom + 4, width, 32);
        canvas.Fill(SKRect.Union(red, orange).Shrink(-5), 18, Body.Lip);
        canvas.Face(red, 13, Tone.Berry.Face, Tone.Berry.Light, edge: 6);
        canvas.Face(orange, 12, Tone.Honey.Face, Tone.Honey.Light, edge: 5);
    }
}
