using System.Runtime.Intrinsics;
using Engine.Formats;
using SkiaSharp;

namespace Corvane.Bake.Models;

/// <summary>Renders a picture of a model, with soft shadows. It doesn't need a graphics card, so the build can create the pictures for shops.</summary>
sealed class ModelPicture
{
    /// <summary>The number of samples along each side of a pixel.</summary>
    const int Fineness = 3;

    static readonly Vector3 Sun = Vector3.Normalize(new(-.42f, 1, -.95f));

    readonly List<Vector3> _positions = [], _normals = [], _colors = [];
    readonly RayTree _tree;
    readonly Vector3 _forward, _right, _up;
    readonly bool _isFigure;
    bool _isPlain;

    /// <summary>Prepares a model for pictures from one direction.</summary>
    /// <param name="from">The direction from the model to the viewer.</param>
    /// <param name="isFigure">Whether to use the light for people, with softer shadows and brighter edges.</param>
    ModelPicture(ModelData model, Vector3 from, bool isFigure = false)
    {
        _isFigure = isFigure;
        var positions = new Vector3[model.Parts.Count];
        var isGuest = new bool[positions.Length];
        for (int i = 0; i < positions.Length; i++)
        {
            positions[i] = model.Parts[i].Position + (i > 0 ? positions[model.Parts[i].Parent] : default);
            // The eyes behind a window are part of the model, but not of its picture.
            isGuest[i] = model.Parts[i].Name == Mechanics.WatcherPart || i > 0 && isGuest[model.Parts[i].Parent];
            if (isGuest[i] || model.Parts[i].Mesh is not { } mesh)
                continue;
            foreach (int corner in mesh.Triangles)
            {
                var color = mesh.Colors[corner];
                _positions.Add(mesh.Positions[corner] + positions[i]);
                _normals.Add(mesh.Normals[corner]);
                _colors.Add(new(color.R, color.G, color.B));
            }
        }
        _tree = new(_positions);
        _forward = -Vector3.Normalize(from);
        _right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, _forward));
        _up = Vector3.Cross(_forward, _right);
    }

    /// <summary>Renders a complete model, from above and from the front right.</summary>
    public static SKImage TakeWhole(ModelData model, int pixels)
    {
        var picture = new ModelPicture(model, new(.62f, .62f, -1));
        var (low, high) = picture.Edges();
        return picture.Take(pixels, (low + high) / 2, MathF.Max(high.X - low.X, high.Y - low.Y) * 1.01f);
    }

    /// <summary>Renders a wild plant in the same perspective and colours as in the game. The plant stands a little above the lower edge.</summary>
    /// <param name="pixels">The width and the height of the picture.</param>
    /// <param name="cells">The width and the height that the picture covers, in farm cells.</param>
    public static SKImage TakePlant(ModelData model, int pixels, float cells)
    {
        var picture = new ModelPicture(model, new(1, .82f, -1)) { _isPlain = true };
        return picture.Take(pixels, new(0, cells * .36f), cells);
    }

    /// <summary>Renders a piece of land with everything on it, in the perspective of the game. The land fills the picture.</summary>
    /// <param name="pixels">The width and the height of the picture.</param>
    /// <param name="cells">The width and the height that the picture covers, in farm cells.</param>
    /// <param name="points">The points in the world whose positions in the picture are needed.</param>
    /// <param name="seen">The positions of these points in the picture, in pixels from the top left.</param>
    public static SKImage TakeLand(ModelData model, int pixels, float cells, ReadOnlySpan<Vector3> points, out Vector2[] seen)
    {
        var picture = new ModelPicture(model, new(1, .82f, -1));
        var middle = new Vector2(0, .9f);
        seen = new Vector2[points.Length];
        for (int i = 0; i < seen.Length; i++)
        {
            var position = (new Vector2(Vector3.Dot(points[i], picture._right), Vector3.Dot(points[i], picture._up)) - middle) / cells;
            seen[i] = new Vector2(position.X + .5f, .5f - position.Y) * pixels;
        }
        return picture.Take(pixels, middle, cells);
    }

    (Vector2 Low, Vector2 High) Edges(float above = float.MinValue)
    {
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var position in _positions)
        {
            if (position.Y < above)
                continue;
            var seen = new Vector2(Vector3.Dot(position, _right), Vector3.Dot(position, _up));
            (low, high) = (Vector2.Min(low, seen), Vector2.Max(high, seen));
        }
        return (low, high);
    }

    /// <summary>Renders a person from head to foot. All people have the same scale, except those who wouldn't fit. The feet are at the lower edge.</summary>
    public static SKImage TakeFigure(ModelData model, int pixels)
    {
        var picture = new ModelPicture(model, FigureView, isFigure: true);
        var (low, high) = picture.Edges();
        float size = MathF.Max(2.16f / ModelBaker.UnitsPerCell, MathF.Max(high.X - low.X, high.Y - low.Y) * 1.01f);
        return picture.Take(pixels, new((low.X + high.X) / 2, low.Y + size * .498f), size);
    }

    /// <summary>Renders a person's head and shoulders, including the hat. Long braids are cut off at the lower edge.</summary>
    public static SKImage TakeFace(ModelData model, int pixels)
    {
        var picture = new ModelPicture(model, FigureView, isFigure: true);
        const float shoulders = Figures.Shoulders / ModelBaker.UnitsPerCell;
        var (low, high) = picture.Edges(above: shoulders);
        float size = MathF.Max((high.Y - shoulders) * 1.24f, (high.X - low.X) * 1.01f);
        return picture.Take(pixels, new((low.X + high.X) / 2, high.Y - size * .495f), size);
    }

    static readonly Vector3 FigureView = FigureBaker.Viewer * new Vector3(1, 1, -1);

    /// <summary>Renders a square picture.</summary>
    /// <param name="pixels">The width and the height of the picture.</param>
    /// <param name="middle">The middle of the picture, on the plane that faces the viewer.</param>
    /// <param name="size">The width and the height that the picture covers, in world units.</param>
    SKImage Take(int pixels, Vector2 middle, float size)
    {
        var samples = new Samples(pixels * Fineness);
        for (int corner = 0; corner < _positions.Count; corner += 3)
            samples.Add(corner / 3, Seen(_positions[corner]), Seen(_positions[corner + 1]), Seen(_positions[corner + 2]));

        using var bitmap = new SKBitmap(new SKImageInfo(pixels, pixels, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        Span<(int Triangle, Vector3 Color, Vector3 Normal, Vector4 Light)> lit = stackalloc (int, Vector3, Vector3, Vector4)[Fineness * Fineness];
        for (int row = 0; row < pixels; row++)
            for (int column = 0; column < pixels; column++)
            {
                var color = Vector4.Zero;
                int count = 0;
                for (int sample = 0; sample < Fineness * Fineness; sample++)
                {
                    var (x, y) = (column * Fineness + sample % Fineness, row * Fineness + sample / Fineness);
                    var (triangle, depth) = samples[x, y];
                    if (triangle < 0)
                        continue;
                    // The light needs many rays, so a pixel's samples share it if they hit the same triangle, or have the same colour and a similar normal.
                    int known = 0;
                    while (known < count && lit[known].Triangle != triangle)
                        known++;
                    if (known == count)
                    {
                        var at = ToWorld(x, y, depth);
                        var (paint, normal) = Surface(triangle, at);
                        known = 0;
                        while (known < count && (lit[known].Color != paint || Vector3.Dot(lit[known].Normal, normal) < .99f))
                            known++;
                        if (known == count)
                            lit[count++] = (triangle, paint, normal, new(Light(paint, normal, at), 1));
                    }
                    color += lit[known].Light;
                }
                if (color.W == 0)
                    continue;
                var solid = color / color.W * 255;
                bitmap.SetPixel(column, row, new((byte)solid.X, (byte)solid.Y, (byte)solid.Z, (byte)(color.W * 255 / (Fineness * Fineness))));
            }
        return SKImage.FromBitmap(bitmap);

        // Returns the point's position in the picture as x and y, in samples from the top left, and its distance from the viewer as z.
        Vector3 Seen(Vector3 point)
        {
            var plane = (new Vector2(Vector3.Dot(point, _right), Vector3.Dot(point, _up)) - middle) / size;
            return new((plane.X + .5f) * samples.Side, (.5f - plane.Y) * samples.Side, Vector3.Dot(point, _forward));
        }
        Vector3 ToWorld(int x, int y, float depth)
        {
            var plane = middle + new Vector2((x + .5f) / samples.Side - .5f, .5f - (y + .5f) / samples.Side) * size;
            return _right * plane.X + _up * plane.Y + _forward * depth;
        }
    }

    /// <summary>Returns the lit colour of a point, with the game's light: a warm sun from the front left, blue sky above, and warm ground below.</summary>
    Vector3 Light(Vector3 color, Vector3 normal, Vector3 at)
    {
        if (_isPlain)
            return Vector3.Clamp(color * (.86f + .22f * Vector3.Dot(normal, Sun)), default, Vector3.One);
        float facing = Math.Clamp(Vector3.Dot(normal, Sun) + .05f, 0, 1);
        facing *= facing * (3 - 2 * facing);
        if (facing > 0)
            facing *= SunSeen(at + normal * .02f);

        var fill = Vector3.Lerp(new(.74f, .58f, .50f), new(.68f, .75f, .94f), normal.Y * .5f + .5f);
        var albedo = new Vector3(MathF.Pow(color.X, 2.2f), MathF.Pow(color.Y, 2.2f), MathF.Pow(color.Z, 2.2f));
        var light = albedo * (fill * .92f + new Vector3(1.22f, 1.02f, .74f) * facing);
        if (_isFigure)
        {
            // On skin and cloth, the edge of a shadow is warmer. The sky brightens the edges that face away from the sun.
            light = albedo * (fill * .84f + new Vector3(1.16f, 1.0f * MathF.Pow(facing + .001f, .12f), .8f * MathF.Pow(facing + .001f, .2f)) * facing);
            float edge = MathF.Pow(1 - MathF.Abs(Vector3.Dot(normal, _forward)), 2.6f) * Math.Clamp(Vector3.Dot(normal, new(.75f, .5f, .1f)), 0, 1);
            light += (albedo * .6f + new Vector3(.12f)) * new Vector3(.95f, .97f, 1.05f) * edge * 1.5f;
        }
        light /= 1 + MathF.Max(light.X, MathF.Max(light.Y, light.Z)) * .18f;
        light = Vector3.Lerp(new(Vector3.Dot(light, new(.3f, .6f, .1f))), light, 1.08f);
        static float Screen(float value) => MathF.Pow(Math.Clamp(value, 0, 1), 1 / 2.2f);
        return new(Screen(light.X), Screen(light.Y), Screen(light.Z));
    }

    /// <summary>Returns the share of the sun that is visible from a point, from 0 to 1.</summary>
    float SunSeen(Vector3 at)
    {
        const float far = 20;
        float seen = 0;
        var suns = _isFigure ? WideSun : NarrowSun;
        foreach (var rays in suns)
        {
            var distances = Vector256.Create(far);
            _tree.Hit(at, rays, ref distances);
            seen += Vector256.Sum(Vector256.ConditionalSelect(Vector256.Equals(distances, Vector256.Create(far)), Vector256<float>.One, default));
        }
        return seen / (8 * suns.Length);
    }

    static readonly EightRays[] NarrowSun = MakeSun(1, .05f), WideSun = MakeSun(3, .34f);

    /// <summary>Returns rays towards different points of the sun.</summary>
    /// <param name="count">The number of groups of eight rays.</param>
    /// <param name="width">The size of the sun. A larger one makes the edges of shadows softer.</param>
    static EightRays[] MakeSun(int count, float width) => [.. Enumerable.Range(0, count * 8).Select(ray =>
    {
        var (sin, cos) = MathF.SinCos(ray * 2.4f);
        return Sun + new Vector3(cos, 0, sin) * width * MathF.Sqrt((ray + .5f) / (count * 8));
    }).Chunk(8).Select(rays => new EightRays(rays))];

    /// <summary>Returns the colour and the normal at a point of a triangle, interpolated between its corners.</summary>
    (Vector3 Color, Vector3 Normal) Surface(int triangle, Vector3 at)
    {
        int a = triangle * 3, b = a + 1, c = a + 2;
        Vector3 sideB = _positions[b] - _positions[a], sideC = _positions[c] - _positions[a], position = at - _positions[a];
        var area = Vector3.Cross(sideB, sideC);
        float whole = Vector3.Dot(area, area);
        float weightB = Vector3.Dot(Vector3.Cross(position, sideC), area) / whole, weightC = Vector3.Dot(Vector3.Cross(sideB, position), area) / whole;
        Vector3 Mix(List<Vector3> values) => values[a] * (1 - weightB - weightC) + values[b] * weightB + values[c] * weightC;
        return (Mix(_colors), Vector3.Normalize(Mix(_normals)));
    }
}
