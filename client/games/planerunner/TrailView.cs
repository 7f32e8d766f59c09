namespace Corvane.Games;

/// <summary>The trail behind the plane of a race: a line with the flags that the plane has collected. A change of lanes runs through it like a wave.</summary>
public sealed class TrailView : Component
{
    const int MostFlags = 14;

    /// <summary>The point where the trail is attached to the plane, relative to the plane's position, in UI units.</summary>
    static readonly Vector2 Tail = new(-98, 20);

    readonly RaceCourse _course;
    readonly LineRenderer _trailRenderer = new() { Width = .055f, Colors = Palette.White, CastsShadow = true };
    readonly SceneObject[] _flags;

    /// <summary>How far each flag has moved from the plane to its position on the trail, from 0 to 1.</summary>
    readonly float[] _arrivals = new float[MostFlags];

    /// <summary>The heights on the course of the trail's points: the one at the plane, then one for each flag. As if the trail didn't sag and sway.</summary>
    readonly float[] _heights = new float[MostFlags + 1];

    /// <summary>The actual positions of the same points, in this object's own space.</summary>
    readonly Vector3[] _trailPositions = new Vector3[MostFlags + 1];

    float _time;

    public TrailView(RaceCourse course)
    {
        _course = course;
        Children = [_trailRenderer];
        Color[] colors = [Tone.Berry.Face, Tone.Honey.Face, Palette.White, Tone.Sky.Face, Tone.Leaf.Face];
        var meshes = Array.ConvertAll(colors, color => Own(CreateFlag(color)));
        var material = new Material(Shader.Model);
        _flags = [.. Enumerable.Range(0, MostFlags).Select(i =>
            Object.AddChild(new MeshRenderer { Mesh = meshes[i % meshes.Length], Material = material, Object = { Active = false } }).Object)];
    }

    public int Count { get; private set; }

    /// <summary>Places the trail directly behind the plane, with all flags or without any.</summary>
    public void Place(Vector2 plane, bool isFull)
    {
        Count = isFull ? MostFlags : 0;
        foreach (var flag in _flags)
            flag.Active = isFull;
        Array.Fill(_arrivals, 1);
        Array.Fill(_heights, plane.Y + Tail.Y);
        Follow(plane, 0);
    }

    /// <summary>Adds a flag, which flies to the end of the trail. Does nothing if the trail is full.</summary>
    public void AddFlag()
    {
        if (Count == MostFlags)
            return;
        _arrivals[Count] = 0;
        _flags[Count++].Active = true;
    }

    /// <summary>Moves the trail behind the plane.</summary>
    public void Follow(Vector2 plane, float seconds)
    {
        _time += seconds;
        MovePoints(plane + Tail, seconds);
        MoveFlags(seconds);
        ShowLine();
    }

    /// <summary>Detaches the trail from the plane and blows it away to the left. It can't be used again.</summary>
    public void Leave() =>
        this.Animate(0, 1, 1.2f, progress => Object.Position = _course.At(new Vector2(-1700, -60) * progress), Ease.InQuad);

    /// <summary>Moves the points of the trail. Each point follows the height of the one in front of it.</summary>
    void MovePoints(Vector2 start, float seconds)
    {
        // A rate per second, and distances in UI units.
        const float followRate = 9, flagDistance = 62, sagPerFlag = 5;
        float share = MathF.Min(1, seconds * followRate);
        _heights[0] = start.Y;
        for (int i = 1; i <= MostFlags; i++)
            _heights[i] = float.Lerp(_heights[i], _heights[i - 1], share);
        for (int i = 0; i <= MostFlags; i++)
        {
            // The trail sways by up to 3 UI units, in waves that run to its end. Close to the plane, they are smaller.
            float sway = 3 * MathF.Sin(_time * 7 - i * .8f) * MathF.Min(1, i * .4f);
            _trailPositions[i] = _course.At(new(start.X - i * flagDistance, _heights[i] - sagPerFlag * i + sway), RaceCourse.FlightHeight);
        }
    }

    /// <summary>Moves the flags to their points. A new flag comes along the trail, from the plane, and grows on its way.</summary>
    void MoveFlags(float seconds)
    {
        const float arrivalTime = .35f, newFlagScale = .35f;
        for (int i = 0; i < Count; i++)
        {
            _arrivals[i] = MathF.Min(1, _arrivals[i] + seconds / arrivalTime);
            float index = i * _arrivals[i];
            Vector3 right = At(index), left = At(index + 1);
            _flags[i].Position = left;
            _flags[i].Rotation = _course.Facing(right - left);
            _flags[i].Scale = new(float.Lerp(newFlagScale, 1, _arrivals[i]));
        }
    }

    /// <summary>Draws the line to which the flags are attached. It grows while a new flag arrives, so it can end between two points.</summary>
    void ShowLine()
    {
        // Without flags, a short piece of the line remains.
        float end = Count == 0 ? .6f : 0;
        for (int i = 0; i < Count; i++)
            end += _arrivals[i];
        int last = Math.Min((int)end + 1, MostFlags);
        Span<Vector3> line = stackalloc Vector3[last + 1];
        _trailPositions.AsSpan(0, last).CopyTo(line);
        line[last] = At(end);
        _trailRenderer.SetPoints(line);
    }

    /// <summary>Returns a position on the trail. 0 is at the plane, 1 at the first flag. Values between them are on the line from one to the other.</summary>
    Vector3 At(float index)
    {
        int before = Math.Min((int)index, MostFlags - 1);
        return Vector3.Lerp(_trailPositions[before], _trailPositions[before + 1], index - before);
    }

    /// <summary>Creates the mesh of a triangular flag, which hangs from a horizontal line and is blown to the left. Its upper edge has a light hem.</summary>
    static Mesh CreateFlag(Color color)
    {
        const float hem = .12f;
        Vector3 left = new(.05f, 0, 0), right = new(.58f, 0, 0), tip = new(.18f, -.54f, 0);
        Vector3 leftFold = Vector3.Lerp(left, tip, hem), rightFold = Vector3.Lerp(right, tip, hem);
        var light = Color.Lerp(color, Color.White, .45f);
        var mesh = new Mesh("Trail flag");
        // The corners between the hem and the rest occur twice, once in each colour.
        mesh.SetPositions([left, right, rightFold, leftFold, leftFold, rightFold, tip]);
        mesh.SetColors([light, light, light, light, color, color, color]);
        mesh.SetTriangles([0, 1, 2, 0, 2, 3, 4, 5, 6]);
        mesh.ComputeNormals();
        return mesh;
    }
}
