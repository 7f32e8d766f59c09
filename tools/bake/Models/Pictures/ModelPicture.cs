using Engine.Formats;
using SkiaSharp;

namespace Corvane.Bake.Models;

/// <summary>Takes a picture of a model ray by ray, with soft shadows. It needs no graphics card, so that shop pictures can be made by the build.</summary>
sealed class ModelPicture
{
    /// <summary>Rays for each side of a pixel.</summary>
    const int Fineness = 2;

    static readonly Vector3 Sun = Vector3.Normalize(new(-.42f, 1, -.95f));

    readonly List<Vector3> _positions = [], _normals = [], _colors = [];
    readonly RayTree _tree;
    readonly Vector3 _forward, _right, _up;

    /// <param name="from">Where the viewer stands, seen from the model.</param>
    ModelPicture(ModelData model, Vector3 from)
    {
        var places = new Vector3[model.Parts.Count];
        for (int i = 0; i < places.Length; i++)
        {
            places[i] = model.Parts[i].Position + (i > 0 ? places[model.Parts[i].Parent] : default);
            if (model.Parts[i].Mesh is not { } mesh) continue;
            foreach (int corner in mesh.Triangles)
            {
                var color = mesh.Colors[corner];
                _positions.Add(mesh.Positions[corner] + places[i]);
                _normals.Add(mesh.Normals[corner]);
                _colors.Add(new(color.R, color.G, color.B));
            }
        }
        _tree = new(_positions);
        _forward = -Vector3.Normalize(from);
        _right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, _forward));
        _up = Vector3.Cross(_forward, _right);
    }

    /// <summary>The whole model from the front right and above, as the game sees it.</summary>
    public static SKImage TakeWhole(ModelData model, int pixels)
    {
        var picture = new ModelPicture(model, new(.62f, .62f, -1));
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var position in picture._positions)
        {
            var seen = new Vector2(Vector3.Dot(position, picture._right), Vector3.Dot(position, picture._up));
            (low, high) = (Vector2.Min(low, seen), Vector2.Max(high, seen));
        }
        return picture.Take(pixels, (low + high) / 2, MathF.Max(high.X - low.X, high.Y - low.Y) * 1.01f);
    }

    /// <summary>Head and shoulders of a person, with room for the hat.</summary>
    public static SKImage TakePortrait(ModelData model, int pixels)
    {
        var picture = new ModelPicture(model, new(.3f, .14f, -1));
        float top = model.Bounds.Max.Y, size = top * .66f;
        return picture.Take(pixels, new(0, top - size * .5f + .01f), size);
    }

    /// <param name="middle">On the plane that the viewer faces.</param>
    SKImage Take(int pixels, Vector2 middle, float size)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(pixels, pixels, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        Parallel.For(0, pixels, row =>
        {
            var random = new Random(row);
            for (int column = 0; column < pixels; column++)
            {
                var (sum, hits) = (Vector3.Zero, 0);
                for (int ray = 0; ray < Fineness * Fineness; ray++)
                {
                    var at = new Vector2(column + (ray % Fineness + .5f) / Fineness, pixels - row - (ray / Fineness + .5f) / Fineness);
                    var plane = middle + (at / pixels - new Vector2(.5f)) * size;
                    if (Look(_right * plane.X + _up * plane.Y - _forward * 50, random) is not { } color) continue;
                    sum += color;
                    hits++;
                }
                if (hits == 0) continue;
                sum *= 255f / hits;
                bitmap.SetPixel(column, row, new((byte)sum.X, (byte)sum.Y, (byte)sum.Z, (byte)(hits * 255 / (Fineness * Fineness))));
            }
        });
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>The same light as the game's: warm sun from the front left, blue sky above, warm ground below. Null beside the model.</summary>
    Vector3? Look(Vector3 eye, Random random)
    {
        var direction = _forward + new Vector3(1e-6f);
        float distance = _tree.Hit(eye, direction, 200, out int triangle, seesBacks: false);
        if (triangle < 0) return null;
        var at = eye + direction * distance;
        var (color, normal) = Surface(triangle, at);

        float facing = Math.Clamp(Vector3.Dot(normal, Sun) + .05f, 0, 1);
        facing *= facing * (3 - 2 * facing);
        if (facing > 0)
        {
            // The sun is wide, so the edges of shadows are soft.
            var spread = new Vector3(random.NextSingle() - .5f, random.NextSingle() - .5f, random.NextSingle() - .5f) * .06f;
            _tree.Hit(at + normal * .02f, Sun + spread, 20, out int hidden);
            if (hidden >= 0) facing = 0;
        }
        var fill = Vector3.Lerp(new(.74f, .58f, .50f), new(.68f, .75f, .94f), normal.Y * .5f + .5f);
        var albedo = new Vector3(MathF.Pow(color.X, 2.2f), MathF.Pow(color.Y, 2.2f), MathF.Pow(color.Z, 2.2f));
        var light = albedo * (fill * .92f + new Vector3(1.22f, 1.02f, .74f) * facing);
        light /= 1 + MathF.Max(light.X, MathF.Max(light.Y, light.Z)) * .18f;
        light = Vector3.Lerp(new(Vector3.Dot(light, new(.3f, .6f, .1f))), light, 1.08f);
        static float Screen(float value) => MathF.Pow(Math.Clamp(value, 0, 1), 1 / 2.2f);
        return new(Screen(light.X), Screen(light.Y), Screen(light.Z));
    }

    /// <summary>Colour and direction between the triangle's corners.</summary>
    (Vector3 Color, Vector3 Normal) Surface(int triangle, Vector3 at)
    {
        int a = triangle * 3, b = a + 1, c = a + 2;
        Vector3 sideB = _positions[b] - _positions[a], sideC = _positions[c] - _positions[a], place = at - _positions[a];
        var area = Vector3.Cross(sideB, sideC);
        float whole = Vector3.Dot(area, area);
        float weightB = Vector3.Dot(Vector3.Cross(place, sideC), area) / whole, weightC = Vector3.Dot(Vector3.Cross(sideB, place), area) / whole;
        Vector3 Mix(List<Vector3> values) => values[a] * (1 - weightB - weightC) + values[b] * weightB + values[c] * weightC;
        return (Mix(_colors), Vector3.Normalize(Mix(_normals)));
    }
}
