using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Converts the colours of pixels. Each pixel has four bytes: red, green, blue and alpha.</summary>
static class Pixels
{
    /// <summary>Multiplies colours by their alpha. Without that, the edges of a scaled texture get wrong colours.</summary>
    public static void Multiply(ReadOnlySpan<byte> straight, Span<byte> multiplied)
    {
        var from = MemoryMarshal.Cast<byte, uint>(straight);
        var to = MemoryMarshal.Cast<byte, uint>(multiplied);
        for (int i = 0; i < from.Length; i++)
        {
            uint pixel = from[i], alpha = pixel >> 24;
            to[i] = alpha == 255 ? pixel : Scale(pixel, alpha) | Scale(pixel >> 8, alpha) << 8 | Scale(pixel >> 16, alpha) << 16 | alpha << 24;
        }
    }

    /// <summary>Divides colours by their alpha, which undoes <see cref="Multiply"/>. Fully transparent pixels stay black.</summary>
    public static void Divide(Span<byte> pixels)
    {
        foreach (ref uint pixel in MemoryMarshal.Cast<byte, uint>(pixels))
        {
            uint alpha = pixel >> 24;
            if (alpha is > 0 and < 255)
                pixel = Unscale(pixel, alpha) | Unscale(pixel >> 8, alpha) << 8 | Unscale(pixel >> 16, alpha) << 16 | alpha << 24;
        }
    }

    static uint Scale(uint channel, uint alpha) => ((channel & 255) * alpha + 127) / 255;

    static uint Unscale(uint channel, uint alpha) => Math.Min(255, ((channel & 255) * 255 + alpha / 2) / alpha);
}
