using Corvane.Kit;

namespace Corvane.Games;

/// <summary>The line of flags behind the plane. Each point of it goes where the one before it was.</summary>
public sealed class TrailView : Component
{
    /// <summary>Flags that it has room for, and the distance between two.</summary>
    const int Most = 14;
    const float Gap = 62;

    /// <summary>Where it hangs on the plane.</summary>
    const float TailX = -98, TailY = 20;

    /// <summary>How fast a point follows the one before it, and how much each hangs lower.</summary>
    const float Rate = 9, Sag = 5;

    /// <summary>Seconds in which a new flag gets to the end of the line.</summary>
    const float ArrivalTime = .35f;

    static readonly Color[] Cloth = [Tone.Berry.Face, Tone.Honey.Face, Palette.White, Tone.Sky.Face, Tone.Leaf.Face];

    readonly RaceCourse _course;
    readonly LineRenderer _trailRenderer = new() { Width = .055f, Colors = Palette.White, CastsShadow = true };
    readonly SceneObject[] _flags;
    readonly float[] _heights = new float[Most + 1];
    readonly Vector3[] _trailPositions = new Vector3[Most + 1], _shownPositions = new Vector3[Most + 1];
    float _arrival = 1, _time;

    public TrailView(RaceCourse course)
    {
        _course = course;
        Children = [_trailRenderer];
        var meshes = Array.ConvertAll(Cloth, color => Own(CreateFlag(color)));
        var material = new Material(Shader.Model);
        _flags = [.. Enumerable.Range(0, Most).Select(i => Object.AddChild(new MeshRenderer { Mesh = meshes[i % meshes.Length], Material = material, Object = { Active = false } }).Object)];
    }

    /// <summary>Flags on it.</summary>
    public int Count { get; private set; }

    /// <summary>One more flies to its end. When there is no more room, nothing is seen of it.</summary>
    public void AddFlag()
    {
        if (Count == Most)
            return;
        _flags[Count++].Active = true;
        _arrival = 0;
    }

    /// <summary>As it is when all of it is seen, or when a race begins.</summary>
    public void Fill(bool full)
    {
        Count = full ? Most : 0;
        foreach (var flag in _flags)
            flag.Active = full;
    }

    /// <summary>The plane lets go of it, and the wind takes it away.</summary>
    public void Leave() => this.Animate(0, 1, 1.2f, way => Object.Position = _course.At(new(-1700 * way, -60 * way)) - _course.At(default), Ease.InQuad);

    /// <param name="plane">Where the plane is.</param>
    /// <param name="seconds">Since it was elsewhere; 0 begins anew behind it.</param>
    public void Follow(Vector2 plane, float seconds)
    {
        _time += seconds;
        _arrival = MathF.Min(1, _arrival + seconds / ArrivalTime);
        _heights[0] = plane.Y + TailY;
        for (int i = 1; i <= Most; i++)
            _heights[i] = seconds > 0 ? float.Lerp(_heights[i], _heights[i - 1], MathF.Min(1, seconds * Rate)) : _heights[0];
        for (int i = 0; i <= Most; i++)
        {
            // It hangs lower the farther it is from the plane, and the wind plays with it.
            float height = _heights[i] - Sag * i + 3 * MathF.Sin(_time * 7 - i * .8f) * MathF.Min(1, i * .4f);
            _trailPositions[i] = _course.At(new(plane.X + TailX - i * Gap, height), RaceCourse.Air);
        }
        for (int i = 0; i < Count; i++)
        {
            float arrived = i == Count - 1 ? _arrival : 1, place = i * arrived;
            Vector3 right = At(place), left = At(place + 1);
            _flags[i].Position = left;
            _flags[i].Rotation = _course.Facing(right - left);
            _flags[i].Scale = new(.35f + .65f * arrived);
        }
        ShowLine(Count == 0 ? .6f : Count - 1 + _arrival);
    }

    /// <param name="end">Where it ends, in flags.</param>
    void ShowLine(float end)
    {
        int whole = (int)end + 1;
        _trailPositions.AsSpan(0, whole).CopyTo(_shownPositions);
        if (whole <= Most)
            _shownPositions[whole++] = At(end);
        _trailRenderer.SetPoints(_shownPositions.AsSpan(0, whole));
    }

    Vector3 At(float place)
    {
        int before = Math.Min((int)place, Most - 1);
        return Vector3.Lerp(_trailPositions[before], _trailPositions[before + 1], place - before);
    }

    /// <summary>Hangs down from a line that runs along x, folded over it, and is blown to the left.</summary>
    static Mesh CreateFlag(Color color)
    {
        const float left = .05f, right = .58f, tip = .18f, length = .54f, fold = .12f;
        var light = Color.Lerp(color, Color.White, .45f);
        Vector3 leftFold = Vector3.Lerp(new(left, 0, 0), new(tip, -length, 0), fold), rightFold = Vector3.Lerp(new(right, 0, 0), new(tip, -length, 0), fold);
        var mesh = new Mesh("Trail flag");
        mesh.SetPositions([new(left, 0, 0), new(right, 0, 0), rightFold, leftFold, leftFold, rightFold, new(tip, -length, 0)]);
        mesh.SetColors([light, light, light, light, color, color, color]);
        mesh.SetTriangles([0, 1, 2, 0, 2, 3, 4, 5, 6]);
        mesh.ComputeNormals();
        return mesh;
    }
}
