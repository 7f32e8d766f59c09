using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Draws the warm glow around lamps, lanterns and light bulbs.</summary>
static class LampGlow
{
    static readonly Color Light = Color.Hex(0xFFD56B);

    /// <param name="strength">The opacity in the middle, from 0 to 1. Towards the radius, the glow fades out.</param>
    public static void DrawGlow(this SKCanvas canvas, SKPoint middle, float radius, float strength)
    {
        SKColor[] colors = [Light.Fade(strength).ToSkia(), Light.Fade(strength * .3f).ToSkia(), Light.Fade(0).ToSkia()];
        using var shade = SKShader.CreateRadialGradient(middle, radius, colors, [0, .45f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shade };
        canvas.DrawCircle(middle, radius, paint);
    }
}
