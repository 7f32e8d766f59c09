using Engine.Formats;
using SkiaSharp;

namespace Corvane.Bake.Models;

/// <summary>Renders a picture of a model, with soft shadows. It doesn't need a graphics card, so the build can create the pictures for shops.</summary>
/// <remarks>Models have the axes of the game, where -z is the front. The viewer is so far away that there is no perspective.</remarks>
sealed class ModelPicture
{
    /// <summary>The number of samples along each side of a pixel.</summary>
    const int Fineness = 3;

    /// <summary>The directions from a model to the viewer, for single models, for the land, and for people.</summary>
    static readonly Vector3 ModelView = new(.62f, .62f, -1), LandView = new(1, .82f, -1), FigureView = FigureBaker.Viewer * new Vector3(1, 1, -1);

    readonly PictureSurface _surface;
    readonly PictureLight _light;
    readonly Vector3 _forward, _right, _up;

    ModelPicture(ModelData model, Vector3 viewer, LightStyle style = LightStyle.Game)
    {
        _surface = new(model);
        _forward = -Vector3.Normalize(viewer);
        _right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, _forward));
        _up = Vector3.Cross(_forward, _right);
        _light = new(_surface.Positions, _forward, style);
    }

    /// <summary>The square that a picture shows, on the plane that faces the viewer.</summary>
    /// <param name="Middle">The middle of the square, measured to the right and upwards.</param>
    /// <param name="Size">The width and the height, in world units.</param>
    readonly record struct Frame(Vector2 Middle, float Size);

    /// <summary>Renders a complete model, from above and from the front right.</summary>
    public static SKImage TakeWhole(ModelData model, int pixels)
    {
        var picture = new ModelPicture(model, ModelView);
        var (low, high) = picture.GetBounds();
        return picture.Take(pixels, new((low + high) / 2, MathF.Max(high.X - low.X, high.Y - low.Y) * 1.01f));
    }

    /// <summary>Renders a wild plant in the same perspective and colours as in the game. The plant stands a little above the lower edge.</summary>
    /// <param name="pixels">The width and the height of the picture.</param>
    /// <param name="cells">The width and the height that the picture covers, in farm cells.</param>
    public static SKImage TakePlant(ModelData model, int pixels, float cells) =>
        new ModelPicture(model, LandView, LightStyle.Plain).Take(pixels, new(new(0, cells * .36f), cells));

    /// <summary>Renders a piece of land with everything on it, in the perspective of the game. The land fills the picture.</summary>
    /// <param name="pixels">The width and the height of the picture.</param>
    /// <param name="cells">The width and the height that the picture covers, in farm cells.</param>
    /// <param name="points">The points in the world whose positions in the picture are needed.</param>
    /// <param name="seen">The positions of these points in the picture, in pixels from the top left.</param>
    public static SKImage TakeLand(ModelData model, int pixels, float cells, ReadOnlySpan<Vector3> points, out Vector2[] seen)
    {
        var picture = new ModelPicture(model, LandView);
        var frame = new Frame(new(0, .9f), cells);
        seen = new Vector2[points.Length];
        for (int i = 0; i < seen.Length; i++)
            seen[i] = picture.ToPicture(points[i], frame, pixels);
        return picture.Take(pixels, frame);
    }

    /// <summary>Renders a person from head to foot. All people have the same scale, except those who wouldn't fit. The feet are at the lower edge.</summary>
    public static SKImage TakeFigure(ModelData model, int pixels)
    {
        const float usualSize = 2.16f / ModelBaker.UnitsPerCell;
        var picture = new ModelPicture(model, FigureView, LightStyle.Figure);
        var (low, high) = picture.GetBounds();
        float size = MathF.Max(usualSize, MathF.Max(high.X - low.X, high.Y - low.Y) * 1.01f);
        return picture.Take(pixels, new(new((low.X + high.X) / 2, low.Y + size * .498f), size));
    }

    /// <summary>Renders a person's head and shoulders, including the hat. Long braids are cut off at the lower edge.</summary>
    public static SKImage TakeFace(ModelData model, int pixels)
    {
        const float shoulders = Figures.Shoulders / ModelBaker.UnitsPerCell;
        var picture = new ModelPicture(model, FigureView, LightStyle.Figure);
        var (low, high) = picture.GetBounds(above: shoulders);
        float size = MathF.Max((high.Y - shoulders) * 1.24f, (high.X - low.X) * 1.01f);
        return picture.Take(pixels, new(new((low.X + high.X) / 2, high.Y - size * .495f), size));
    }

    /// <summary>Returns the lowest and the highest coordinates that the model covers on the plane that faces the viewer.</summary>
    /// <param name="above">Only corners above this height count.</param>
    (Vector2 Low, Vector2 High) GetBounds(float above = float.MinValue)
    {
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var position in _surface.Positions)
        {
            if (position.Y < above)
                continue;
            var seen = OnPlane(position);
            (low, high) = (Vector2.Min(low, seen), Vector2.Max(high, seen));
        }
        return (low, high);
    }

    /// <summary>Returns the position of a point on the plane that faces the viewer, measured to the right and upwards.</summary>
    Vector2 OnPlane(Vector3 point) => new(Vector3.Dot(point, _right), Vector3.Dot(point, _up));

    /// <summary>Returns the position of a point in a picture, from the top left.</summary>
    /// <param name="side">The width and the height of the picture, in the unit of the result.</param>
    Vector2 ToPicture(Vector3 point, Frame frame, int side)
    {
        var position = (OnPlane(point) - frame.Middle) / frame.Size;
        return new Vector2(position.X + .5f, .5f - position.Y) * side;
    }

    /// <summary>Returns the point of the world that a sample shows.</summary>
    /// <param name="side">The width and the height of the picture, in samples.</param>
    Vector3 ToWorld(int x, int y, float depth, Frame frame, int side)
    {
        var plane = frame.Middle + new Vector2((x + .5f) / side - .5f, .5f - (y + .5f) / side) * frame.Size;
        return _right * plane.X + _up * plane.Y + _forward * depth;
    }

    /// <summary>Renders a square picture.</summary>
    /// <param name="pixels">The width and the height of the picture.</param>
    SKImage Take(int pixels, Frame frame)
    {
        var samples = new Samples(pixels * Fineness);
        for (int corner = 0; corner < _surface.Positions.Count; corner += 3)
            samples.Add(corner / 3, Seen(corner), Seen(corner + 1), Seen(corner + 2));

        using var bitmap = new SKBitmap(new SKImageInfo(pixels, pixels, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        for (int row = 0; row < pixels; row++)
            for (int column = 0; column < pixels; column++)
            {
                var sum = AddSamples(samples, column, row, frame);
                float count = sum.W;
                if (count == 0)
                    continue;
                var color = sum / count * 255;
                bitmap.SetPixel(column, row, new((byte)color.X, (byte)color.Y, (byte)color.Z, (byte)(count * 255 / (Fineness * Fineness))));
            }
        return SKImage.FromBitmap(bitmap);

        // Returns a corner's position in the picture as x and y, in samples, and its distance from the viewer as z.
        Vector3 Seen(int corner)
        {
            var point = _surface.Positions[corner];
            return new(ToPicture(point, frame, samples.Side), Vector3.Dot(point, _forward));
        }
    }

    /// <summary>Returns the sum of the colours that the samples of a pixel show. Its W is the number of samples that show the model.</summary>
    Vector4 AddSamples(Samples samples, int column, int row, Frame frame)
    {
        var sum = Vector4.Zero;
        // The light needs many rays, so the samples of a pixel share it where possible.
        var shared = new SharedLight(_surface, _light);
        for (int y = row * Fineness; y < (row + 1) * Fineness; y++)
            for (int x = column * Fineness; x < (column + 1) * Fineness; x++)
            {
                var (triangle, depth) = samples[x, y];
                if (triangle >= 0)
                    sum += new Vector4(shared.GetColor(triangle, ToWorld(x, y, depth, frame, samples.Side)), 1);
            }
        return sum;
    }
}
