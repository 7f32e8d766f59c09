using SkiaSharp;

namespace Corvane.Bake.Models;

/// <summary>Takes a picture of a model ray by ray, with soft shadows. It needs no graphics card, so that shop pictures can be made by the build.</summary>
static class ModelPicture
{
    /// <summary>Rays for each side of a pixel.</summary>
    const int Fineness = 3;

    static readonly Vector3 Sun = Vector3.Normalize(new(-.42f, 1, .95f));

    /// <param name="soup">With its shade baked in.</param>
    /// <param name="from">Where the viewer stands, seen from the model.</param>
    /// <param name="units">How much the picture shows; null fits the model in.</param>
    public static SKImage Take(Soup soup, int pixels, Vector3 from, float? units = null)
    {
        var tree = new RayTree(soup.Positions);
        var view = Vector3.Normalize(from);
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, view));
        var up = Vector3.Cross(view, right);
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var position in soup.Positions)
        {
            var seen = new Vector2(Vector3.Dot(position, right), Vector3.Dot(position, up));
            (low, high) = (Vector2.Min(low, seen), Vector2.Max(high, seen));
        }
        float size = units ?? MathF.Max(high.X - low.X, high.Y - low.Y) * 1.02f;
        var middle = (low + high) / 2;

        using var bitmap = new SKBitmap(new SKImageInfo(pixels, pixels, SKColorType.Rgba8888, SKAlphaType.Premul));
        Parallel.For(0, pixels, row =>
        {
            var random = new Random(row);
            for (int column = 0; column < pixels; column++)
            {
                var sum = Vector4.Zero;
                for (int ray = 0; ray < Fineness * Fineness; ray++)
                {
                    var at = new Vector2(column + (ray % Fineness + .5f) / Fineness, pixels - row - (ray / Fineness + .5f) / Fineness);
                    var plane = middle + (at / pixels - new Vector2(.5f)) * size;
                    sum += Look(soup, tree, right * plane.X + up * plane.Y + view * 50, -view, random);
                }
                sum *= 255f / (Fineness * Fineness);
                bitmap.SetPixel(column, row, new SKColor((byte)(sum.X / MathF.Max(sum.W, 1) * 255), (byte)(sum.Y / MathF.Max(sum.W, 1) * 255), (byte)(sum.Z / MathF.Max(sum.W, 1) * 255), (byte)sum.W));
            }
        });
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>The same light as the game's: warm sun from the front left, blue sky above, warm ground below.</summary>
    static Vector4 Look(Soup soup, RayTree tree, Vector3 eye, Vector3 direction, Random random)
    {
        direction += new Vector3(1e-6f);
        float distance = tree.Hit(eye, direction, 200, out int triangle, seesBacks: false);
        if (triangle < 0) return Vector4.Zero;
        var at = eye + direction * distance;
        var (paint, normal) = Surface(soup, triangle, at);
        if (Vector3.Dot(normal, direction) > 0) normal = -normal;

        float facing = Math.Clamp((Vector3.Dot(normal, Sun) + .05f) / 1, 0, 1);
        facing *= facing * (3 - 2 * facing);
        if (facing > 0)
        {
            Vector3 Spread() => new(random.NextSingle() - .5f, random.NextSingle() - .5f, random.NextSingle() - .5f);
            tree.Hit(at + normal * .03f, Sun + Spread() * .06f, 30, out int hidden);
            if (hidden >= 0) facing = 0;
        }
        var fill = Vector3.Lerp(new(.74f, .58f, .50f), new(.68f, .75f, .94f), normal.Y * .5f + .5f);
        var albedo = new Vector3(MathF.Pow(paint.R, 2.2f), MathF.Pow(paint.G, 2.2f), MathF.Pow(paint.B, 2.2f));
        var light = albedo * (fill * .92f + new Vector3(1.22f, 1.02f, .74f) * facing);
        light /= 1 + MathF.Max(light.X, MathF.Max(light.Y, light.Z)) * .18f;
        light = Vector3.Lerp(new(Vector3.Dot(light, new(.3f, .6f, .1f))), light, 1.08f);
        static float Screen(float value) => MathF.Pow(Math.Clamp(value, 0, 1), 1 / 2.2f);
        return new(Screen(light.X), Screen(light.Y), Screen(light.Z), 1);
    }

    /// <summary>Colour and direction between the triangle's corners.</summary>
    static (Paint, Vector3) Surface(Soup soup, int triangle, Vector3 at)
    {
        int first = triangle * 3;
        Vector3 a = soup.Positions[first], b = soup.Positions[first + 1], c = soup.Positions[first + 2];
        var area = Vector3.Cross(b - a, c - a);
        float whole = Vector3.Dot(area, area);
        float weightC = Vector3.Dot(Vector3.Cross(b - a, at - a), area) / whole, weightB = Vector3.Dot(Vector3.Cross(at - a, c - a), area) / whole;
        float weightA = 1 - weightB - weightC;
        var (pa, pb, pc) = (soup.Paints[first], soup.Paints[first + 1], soup.Paints[first + 2]);
        return (
            new(pa.R * weightA + pb.R * weightB + pc.R * weightC, pa.G * weightA + pb.G * weightB + pc.G * weightC, pa.B * weightA + pb.B * weightB + pc.B * weightC),
            Vector3.Normalize(soup.Normals[first] * weightA + soup.Normals[first + 1] * weightB + soup.Normals[first + 2] * weightC));
    }
}
