namespace Corvane.Bake.Models;

/// <summary>Builds a model from simple shapes. Models have no textures: each face has a single colour. The front of a model faces +z.</summary>
/// <remarks>
/// <para>Boxes stand on the current position, and balls have their middle there. <see cref="At"/> changes this position until its scope ends.
/// A farm cell is <see cref="ModelBaker.UnitsPerCell"/> units wide.</para>
/// <para>Every face is automatically turned away from the middle of its shape, so no face can look inwards and leave a hole.</para>
/// <para>The shapes are extension methods: <see cref="Solids"/>, <see cref="RoundShapes"/>, <see cref="Tubes"/>, <see cref="Outlines"/>,
/// <see cref="Roofs"/>, <see cref="Skins"/>.</para>
/// </remarks>
sealed class Kit
{
    const float Degree = MathF.PI / 180;
    readonly List<KitPart> _parts = [new("body", -1, default)];
    Matrix4x4 _transform = Matrix4x4.Identity;
    int _part;
    bool _keepsAll;
    uint _random;

    /// <param name="name">The name of the model. It is the seed of all random details, so that a model always looks the same.</param>
    /// <param name="isFar">
    /// Whether to build the simplified shape, which the game shows while the model is small on the screen.
    /// It has fewer facets, no small chamfers and no tiny details.
    /// </param>
    public Kit(string name, bool isFar = false)
    {
        IsFar = isFar;
        _random = 2166136261;
        foreach (char letter in name)
            _random = (_random ^ letter) * 16777619;
        _random |= 1;
    }

    public bool IsFar { get; }

    /// <summary>Whether round shapes get more facets, for a large picture of the model.</summary>
    public bool IsClose { get; init; }

    public Soup Soup { get; } = new();
    public IReadOnlyList<KitPart> Parts => _parts;

    public float Random(float from, float to)
    {
        _random ^= _random << 13;
        _random ^= _random >> 17;
        _random ^= _random << 5;
        return from + (to - from) * (_random & 0xFFFFFF) / 0x1000000;
    }

    /// <summary>Moves, rotates (in degrees) and scales everything that is built until the scope ends.</summary>
    public Scope At(float x, float y, float z, float yaw = 0, float pitch = 0, float roll = 0, float scale = 1) => Enter(
        Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationZ(roll * Degree) * Matrix4x4.CreateRotationX(pitch * Degree)
        * Matrix4x4.CreateRotationY(yaw * Degree) * Matrix4x4.CreateTranslation(x, y, z));

    public Scope Scaled(float x, float y, float z) => Enter(Matrix4x4.CreateScale(x, y, z));

    /// <summary>Moves and rotates everything that is built until the scope ends.</summary>
    /// <param name="at">The new position of the origin.</param>
    /// <param name="top">The direction in which the top points.</param>
    /// <param name="front">The direction in which the front points, as closely as possible if it isn't perpendicular to <paramref name="top"/>.</param>
    public Scope Turned(Vector3 at, Vector3 top, Vector3 front)
    {
        top = Vector3.Normalize(top);
        var right = Vector3.Normalize(Vector3.Cross(top, front));
        front = Vector3.Cross(right, top);
        return Enter(new(right.X, right.Y, right.Z, 0, top.X, top.Y, top.Z, 0, front.X, front.Y, front.Z, 0, at.X, at.Y, at.Z, 1));
    }

    /// <summary>Starts a rigid part that animations can move, with its joint at this position. Everything built until the scope ends belongs to it.</summary>
    public Scope Part(string name, float x, float y, float z)
    {
        var scope = At(x, y, z);
        _parts.Add(new(name, _part, _transform.Translation));
        _part = _parts.Count - 1;
        return scope;
    }

    /// <summary>Keeps small details, such as eyes, in the simplified shape of distant models. Applies to everything built until the scope ends.</summary>
    public Scope Always()
    {
        var scope = At(0, 0, 0);
        _keepsAll = true;
        return scope;
    }

    /// <summary>Makes everything that is built until the scope ends invisible. It still shades the rest of the model, as the soil shades a crop.</summary>
    public Scope Unseen()
    {
        var scope = At(0, 0, 0);
        _part = Soup.Unseen;
        return scope;
    }

    /// <summary>Whether to leave out something of this size. Only the simplified shape leaves out small details, which would hardly be visible.</summary>
    public bool IsTooSmall(float size) => IsFar && !_keepsAll && size * MathF.Cbrt(MathF.Abs(_transform.GetDeterminant())) < .11f;

    /// <summary>Adds a flat convex face.</summary>
    /// <param name="inside">A point inside the shape. It determines which side of the face is the back.</param>
    /// <param name="corners">The corners, in order along the edge.</param>
    public void Face(Vector3 inside, Paint paint, params ReadOnlySpan<Vector3> corners)
    {
        var middle = Vector3.Zero;
        foreach (var corner in corners)
            middle += corner / corners.Length;
        var normal = Vector3.Zero;
        for (int i = 1; i + 1 < corners.Length; i++)
            normal += Vector3.Cross(corners[i] - corners[0], corners[i + 1] - corners[0]);
        bool turned = Vector3.Dot(normal, middle - inside) < 0 != _transform.GetDeterminant() < 0;
        for (int i = 1; i + 1 < corners.Length; i++)
        {
            var (a, b, c) = (Placed(corners[0]), Placed(corners[i]), Placed(corners[i + 1]));
            if (turned)
                Soup.Add(a, c, b, paint, _part);
            else
                Soup.Add(a, b, c, paint, _part);
        }
    }

    /// <summary>Adds a thin flat sheet that is visible from both sides, such as a leaf or a cloth.</summary>
    public void Sheet(Paint paint, params ReadOnlySpan<Vector3> corners)
    {
        var normal = Vector3.Normalize(Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]));
        Face(corners[0] - normal, paint, corners);
        Face(corners[0] + normal, paint * .82f, corners);
    }

    Vector3 Placed(Vector3 point) => Vector3.Transform(point, _transform);

    Scope Enter(Matrix4x4 change)
    {
        var scope = new Scope(this, _transform, _part, _keepsAll);
        _transform = change * _transform;
        return scope;
    }

    public readonly struct Scope(Kit kit, Matrix4x4 transform, int part, bool keepsAll) : IDisposable
    {
        public void Dispose() => (kit._transform, kit._part, kit._keepsAll) = (transform, part, keepsAll);
    }
}

/// <summary>A part of a model that can move on its own.</summary>
/// <param name="Name">The name by which animations find the part.</param>
/// <param name="Parent">The index of the part that this one is attached to, or -1.</param>
/// <param name="Joint">The position of the joint, relative to the whole model.</param>
readonly record struct KitPart(string Name, int Parent, Vector3 Joint);
