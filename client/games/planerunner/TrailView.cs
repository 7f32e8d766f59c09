namespace Corvane.Games;

/// <summary>The trail of flags behind the plane. Each point of the trail follows the point in front of it.</summary>
public sealed class TrailView : Component
{
    const int MostFlags = 14;

    /// <summary>The distance between two flags on the trail, and how far each flag hangs below the previous one, in UI units.</summary>
    const float Gap = 62, Sag = 5;

    /// <summary>Where the trail is attached, relative to the position of the plane, in UI units.</summary>
    const float TailX = -98, TailY = 20;

    /// <summary>How fast each point follows the height of the one in front of it, as a rate per second.</summary>
    const float Rate = 9;

    /// <summary>How long a new flag takes to reach the end of the trail, in seconds, and its scale when it leaves the plane.</summary>
    const float ArrivalTime = .35f, NewFlagScale = .35f;

    static readonly Color[] Cloth = [Tone.Berry.Face, Tone.Honey.Face, Palette.White, Tone.Sky.Face, Tone.Leaf.Face];

    readonly RaceCourse _course;
    readonly LineRenderer _trailRenderer = new() { Width = .055f, Colors = Palette.White, CastsShadow = true };
    readonly SceneObject[] _flags;

    /// <summary>How far each flag has moved from the plane to its position on the trail, from 0 to 1.</summary>
    readonly float[] _arrivals = new float[MostFlags];

    /// <summary>The heights of the trail's points on the course: the point at the plane, then one for each flag.</summary>
    readonly float[] _heights = new float[MostFlags + 1];

    /// <summary>The same points in this object's own space, including the sway.</summary>
    readonly Vector3[] _trailPositions = new Vector3[MostFlags + 1];

    float _time;

    public TrailView(RaceCourse course)
    {
        _course = course;
        Children = [_trailRenderer];
        var meshes = Array.ConvertAll(Cloth, color => Own(CreateFlag(color)));
        var material = new Material(Shader.Model);
        _flags = [.. Enumerable.Range(0, MostFlags).Select(i =>
            Object.AddChild(new MeshRenderer { Mesh = meshes[i % meshes.Length], Material = material, Object = { Active = false } }).Object)];
    }

    public int Count { get; private set; }

    /// <summary>Adds a flag, which flies to the end of the trail. Does nothing if the trail is full.</summary>
    public void AddFlag()
    {
        if (Count == MostFlags)
            return;
        _arrivals[Count] = 0;
        _flags[Count++].Active = true;
    }

    /// <summary>Fills the trail with flags or removes them all, without animation.</summary>
    public void Fill(bool full)
    {
        Count = full ? MostFlags : 0;
        Array.Fill(_arrivals, 1);
        foreach (var flag in _flags)
            flag.Active = full;
    }

    /// <summary>Detaches the trail from the plane and blows it away. It can't be used again.</summary>
    public void Leave() =>
        this.Animate(0, 1, 1.2f, progress => Object.Position = _course.At(new(-1700 * progress, -60 * progress)) - _course.At(default), Ease.InQuad);

    /// <summary>Moves the trail behind the plane.</summary>
    /// <param name="seconds">The time since the last call. 0 places the trail directly behind the plane.</param>
    public void Follow(Vector2 plane, float seconds)
    {
        _time += seconds;
        MovePoints(plane, seconds);
        MoveFlags(seconds);
        ShowLine();
    }

    /// <summary>Each point follows the height of the one in front of it, so that a change of lanes runs through the trail.</summary>
    void MovePoints(Vector2 plane, float seconds)
    {
        _heights[0] = plane.Y + TailY;
        for (int i = 1; i <= MostFlags; i++)
            _heights[i] = seconds > 0 ? float.Lerp(_heights[i], _heights[i - 1], MathF.Min(1, seconds * Rate)) : _heights[0];
        for (int i = 0; i <= MostFlags; i++)
        {
            // The trail sways by up to 3 UI units, in waves that run to its end. Close to the plane, they are smaller.
            float sway = 3 * MathF.Sin(_time * 7 - i * .8f) * MathF.Min(1, i * .4f);
            _trailPositions[i] = _course.At(new(plane.X + TailX - i * Gap, _heights[i] - Sag * i + sway), RaceCourse.FlightHeight);
        }
    }

    /// <summary>Moves the flags to their points. A new flag comes along the trail, from the plane.</summary>
    void MoveFlags(float seconds)
    {
        for (int i = 0; i < Count; i++)
        {
            _arrivals[i] = MathF.Min(1, _arrivals[i] + seconds / ArrivalTime);
            float index = i * _arrivals[i];
            Vector3 right = At(index), left = At(index + 1);
            _flags[i].Position = left;
            _flags[i].Rotation = _course.Facing(right - left);
            _flags[i].Scale = new(float.Lerp(NewFlagScale, 1, _arrivals[i]));
        }
    }

    /// <summary>Draws the line to which the flags are attached. It grows while a new flag arrives.</summary>
    void ShowLine()
    {
        // Without flags, a short piece of the line remains.
        float end = Count == 0 ? .6f : 0;
        for (int i = 0; i < Count; i++)
            end += _arrivals[i];
        int last = Math.Min((int)end + 1, MostFlags);
        // The line may end between two points. All points are calculated anew before they are next needed.
        _trailPositions[last] = At(end);
        _trailRenderer.SetPoints(_trailPositions.AsSpan(0, last + 1));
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
