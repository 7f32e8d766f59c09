namespace Corvane.Games;

/// <summary>The trail behind the plane of a race: a line with the flags that the plane has collected.</summary>
public sealed class TrailView : Component
{
    const int MostFlags = 14;

    /// <summary>The point where the trail is attached to the plane, relative to the plane's position, in UI units.</summary>
    static readonly Vector2 Tail = new(-98, 20);

    readonly RaceCourse _course;
    readonly TrailLine _line;
    readonly LineRenderer _trailRenderer = new() { Width = .055f, Colors = Palette.White, CastsShadow = true };

    /// <summary>The points that the renderer connects. The array is reused, because a race must not allocate memory.</summary>
    readonly Vector3[] _trailPositions = new Vector3[MostFlags + 1];
    readonly SceneObject[] _flags;

    /// <summary>How far each flag has moved from the plane to its position on the line, from 0 to 1.</summary>
    readonly float[] _arrivals = new float[MostFlags];

    public TrailView(RaceCourse course)
    {
        _course = course;
        _line = new(course, MostFlags);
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
        _line.Straighten(plane.Y + Tail.Y);
        Follow(plane, 0);
    }

    /// <summary>Adds a flag, which flies to the end of the trail. Does nothing if the trail is full.</summary>
    public void AddFlag()
    {
        if (Count == MostFlags)
            return;
        _arrivals[Count] = 0;
        _flags[Count].Active = true;
        Count++;
    }

    public void Follow(Vector2 plane, float seconds)
    {
        _line.Follow(plane + Tail, seconds);
        MoveFlags(seconds);
        DrawLine();
    }

    /// <summary>Detaches the trail from the plane and blows it away to the left. It can't be used again.</summary>
    public void Leave() => this.Animate(0, 1, 1.2f, progress => Object.Position = _course.At(new Vector2(-1700, -60) * progress), Ease.InQuad);

    /// <summary>Hangs the flags from the line. A new flag comes along the line, from the plane, and grows on its way.</summary>
    void MoveFlags(float seconds)
    {
        const float arrivalTime = .35f, newFlagScale = .35f;
        for (int i = 0; i < Count; i++)
        {
            _arrivals[i] = MathF.Min(1, _arrivals[i] + seconds / arrivalTime);
            float position = i * _arrivals[i];
            Vector3 right = _line.At(position), left = _line.At(position + 1);
            _flags[i].Position = left;
            _flags[i].Rotation = _course.Facing(right - left);
            _flags[i].Scale = new(float.Lerp(newFlagScale, 1, _arrivals[i]));
        }
    }

    /// <summary>Draws the line. It grows while a new flag arrives, so it can end between two flags. Without flags, a short piece remains.</summary>
    void DrawLine()
    {
        float length = Count == 0 ? .6f : 0;
        for (int i = 0; i < Count; i++)
            length += _arrivals[i];
        int last = Math.Min((int)length + 1, MostFlags);
        for (int i = 0; i <= last; i++)
            _trailPositions[i] = _line.At(MathF.Min(i, length));
        _trailRenderer.SetPoints(_trailPositions.AsSpan(0, last + 1));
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
