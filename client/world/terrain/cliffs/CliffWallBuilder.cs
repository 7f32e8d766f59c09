namespace Corvane.World;

/// <summary>Builds the walls of a <see cref="TerrainCliffGenerator"/>, one curve after another. They consist of vertical sections.</summary>
sealed class CliffWallBuilder(TerrainCliffGenerator cliffs)
{
    readonly MeshBuilder _mesh = new();

    /// <summary>The length of all walls so far, which determines the position on the texture.</summary>
    float _length;

    /// <summary>The last section of the wall, with which the next curve begins. Null after a gap.</summary>
    (Vector3[] Points, Vector4[] Coordinates)? _last;

    /// <summary>The number of curves that the next mesh contains.</summary>
    public int CurveCount { get; private set; }

    /// <summary>Ends the wall. The next curve isn't connected to the previous one.</summary>
    public void LeaveGap()
    {
        _mesh.StartPair();
        _last = null;
    }

    /// <summary>Adds a part of the wall between its upper edge and its foot. It can bulge differently at its start and at its end.</summary>
    /// <remarks>The curves must begin where the previous ones ended, unless there is a gap in between.</remarks>
    public void Add(BezierCurve top, BezierCurve foot, (float From, float To) bumps)
    {
        CurveCount++;
        var before = top[0];
        foreach (float t in top.IterateT(cliffs.stoneStep, 0, 1))
        {
            _length += Vector3.Distance(before, top[t]);
            before = top[t];
            // The last section of the previous curve is added again, because it may be in another mesh.
            var section = t == 0 && _last is { } shared ? shared : GetSection(top, foot, t, bumps);
            _mesh.AddPairPoints(section.Points, section.Coordinates, Vector3.UnitY, Color.White);
            _last = section;
        }
    }

    /// <summary>Returns a mesh with everything that was added since the last call. The next curve still continues the wall.</summary>
    public Mesh TakeMesh()
    {
        Mesh? mesh = null;
        _mesh.FillMesh(ref mesh);
        _mesh.StartPair();
        CurveCount = 0;
        return mesh!;
    }

    /// <summary>Returns the points and texture coordinates of a vertical section, from the upper edge down to the foot.</summary>
    /// <param name="t">The position on both curves, from 0 to 1.</param>
    (Vector3[] Points, Vector4[] Coordinates) GetSection(BezierCurve top, BezierCurve foot, float t, (float From, float To) bumps)
    {
        var direction = top.Direction(t);
        var outwards = new Vector3(direction.Z, 0, -direction.X).Normalized();
        float swell = cliffs.bumpCoef * float.Lerp(bumps.From, bumps.To, t);
        var points = new Vector3[cliffs.segments + 1];
        var coordinates = new Vector4[cliffs.segments + 1];
        for (int i = 0; i <= cliffs.segments; i++)
        {
            float share = i / (float)cliffs.segments;
            points[i] = Vector3.Lerp(top[t], foot[t], share) + outwards * (swell * MathF.Sin(MathF.PI * share));
            coordinates[i] = new(_length, 1 - share, 0, 0);
        }
        return (points, coordinates);
    }
}
