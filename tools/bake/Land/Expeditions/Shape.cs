namespace Corvane.Bake.Land;

/// <summary>All squares with one kind of ground, as an area with rounded corners.</summary>
/// <remarks>The class stores distances to the border, in squares: positive inside, negative outside.</remarks>
sealed class Shape
{
    /// <summary>The number of points per square, along x and along y, at which distances to the border are stored.</summary>
    public const int Steps = 4;

    /// <summary>The largest distance to the border that is stored, in squares. Points farther away get this distance, too.</summary>
    const int Farthest = 3;

    /// <summary>Each stored distance is averaged with its neighbours, with these weights. This rounds the corners of the area.</summary>
    static readonly float[] Weights = [1 / 9f, 2 / 9f, 3 / 9f, 2 / 9f, 1 / 9f];

    readonly RectInt _area;
    readonly int _width, _height;
    readonly float[] _distances;

    /// <param name="area">The squares for which distances to the border are stored.</param>
    /// <param name="isInside">Whether a square belongs to the shape. It is also called for squares outside the area.</param>
    public Shape(RectInt area, Func<int, int, bool> isInside)
    {
        _area = area;
        (_width, _height) = (area.width * Steps + 1, area.height * Steps + 1);
        _distances = new float[_width * _height];
        Parallel.For(0, _distances.Length, i => _distances[i] = Measure(PointOf(i), isInside));
        _distances = Round(Round(_distances, 1), _width);
    }

    /// <summary>The distance between a point and the border, interpolated between the stored distances.</summary>
    public float this[Vector2 at]
    {
        get
        {
            var position = Vector2.Clamp((at - new Vector2(_area.x, _area.y)) * Steps, Vector2.Zero, new(_width - 1.001f, _height - 1.001f));
            int x = (int)position.X, y = (int)position.Y, first = x + y * _width;
            return float.Lerp(
                float.Lerp(_distances[first], _distances[first + 1], position.X - x),
                float.Lerp(_distances[first + _width], _distances[first + _width + 1], position.X - x),
                position.Y - y);
        }
    }

    /// <summary>Returns the direction towards the inside of the shape, as a vector with a length of 1.</summary>
    public Vector2 Inwards(Vector2 at)
    {
        const float near = .2f;
        var slope = new Vector2(
            this[at + new Vector2(near, 0)] - this[at - new Vector2(near, 0)],
            this[at + new Vector2(0, near)] - this[at - new Vector2(0, near)]);
        return slope.LengthSquared() > 1e-8f ? Vector2.Normalize(slope) : Vector2.UnitY;
    }

    /// <summary>Returns closed lines that run at a fixed distance from the border.</summary>
    /// <param name="distance">The distance from the border, in squares: positive inside the shape, negative outside.</param>
    /// <remarks>If the shape continues outside the area that was passed to the constructor, the lines follow the edge of this area.</remarks>
    public IEnumerable<Vector2[]> Lines(float distance)
    {
        var next = new Dictionary<int, int>();
        for (int y = 0; y + 1 < _height; y++)
            for (int x = 0; x + 1 < _width; x++)
                Connect(x, y);
        while (next.Count > 0)
        {
            var line = new List<Vector2>();
            int start = next.Keys.First();
            for (int at = start; next.Remove(at, out int following); at = following)
                line.Add(Crossing(at));
            yield return [.. line];
        }

        float Value(int x, int y) => x == 0 || y == 0 || x == _width - 1 || y == _height - 1 ? -1 : _distances[x + y * _width] - distance;

        // Marching squares: handles the small square between four neighbouring points.
        // For a side that a line crosses, "next" stores the side that the line crosses next.
        // Side 2 * i leads from point i to the right, side 2 * i + 1 leads down.
        void Connect(int x, int y)
        {
            ReadOnlySpan<(int X, int Y)> corners = [(x, y), (x + 1, y), (x + 1, y + 1), (x, y + 1)];
            ReadOnlySpan<int> sides = [2 * (x + y * _width), 2 * (x + 1 + y * _width) + 1, 2 * (x + (y + 1) * _width), 2 * (x + y * _width) + 1];
            for (int i = 0; i < 4; i++)
            {
                if (!Leaves(corners, i))
                    continue;
                int back = i + 1;
                while (!Enters(corners, back % 4))
                    back++;
                next[sides[i]] = sides[back % 4];
            }
        }

        bool Leaves(ReadOnlySpan<(int X, int Y)> corners, int side) =>
            Value(corners[side].X, corners[side].Y) >= 0 && Value(corners[(side + 1) % 4].X, corners[(side + 1) % 4].Y) < 0;
        bool Enters(ReadOnlySpan<(int X, int Y)> corners, int side) =>
            Value(corners[side].X, corners[side].Y) < 0 && Value(corners[(side + 1) % 4].X, corners[(side + 1) % 4].Y) >= 0;

        Vector2 Crossing(int side)
        {
            int x = side / 2 % _width, y = side / 2 / _width, isDown = side % 2;
            float from = Value(x, y), to = Value(x + 1 - isDown, y + isDown), share = from / (from - to);
            return new Vector2(_area.x, _area.y) + (new Vector2(x, y) + (isDown == 1 ? new Vector2(0, share) : new Vector2(share, 0))) / Steps;
        }
    }

    Vector2 PointOf(int index) => new Vector2(_area.x, _area.y) + new Vector2(index % _width, index / _width) / Steps;

    /// <summary>Returns the distance between a point and the nearest square on the other side of the border. It is negative outside the shape.</summary>
    static float Measure(Vector2 at, Func<int, int, bool> isInside)
    {
        int column = (int)MathF.Floor(at.X), row = (int)MathF.Floor(at.Y);
        bool isIn = isInside(column, row);
        float nearest = Farthest * Farthest;
        for (int x = column - Farthest; x <= column + Farthest; x++)
            for (int y = row - Farthest; y <= row + Farthest; y++)
                if (isInside(x, y) != isIn)
                    nearest = MathF.Min(nearest, Vector2.DistanceSquared(at, Vector2.Clamp(at, new(x, y), new(x + 1, y + 1))));
        return isIn ? MathF.Sqrt(nearest) : -MathF.Sqrt(nearest);
    }

    /// <summary>Averages all values with their neighbours in one direction.</summary>
    /// <param name="values">The values of all points, row by row.</param>
    /// <param name="step">1 to average along rows, or the width to average along columns.</param>
    float[] Round(float[] values, int step)
    {
        var rounded = new float[values.Length];
        Parallel.For(0, values.Length, i =>
        {
            int index = step == 1 ? i % _width : i / _width, last = (step == 1 ? _width : _height) - 1;
            for (int k = 0; k < Weights.Length; k++)
                rounded[i] += Weights[k] * values[i + (Math.Clamp(index + k - 2, 0, last) - index) * step];
        });
        return rounded;
    }
}
