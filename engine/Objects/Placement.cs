namespace Engine;

/// <summary>The position, rotation and scale of an object relative to its parent, and the world matrix that results from them.</summary>
struct Placement()
{
    public Vector3 Position;
    public Quaternion Rotation = Quaternion.Identity;
    public Vector3 Scale = Vector3.One;

    public Matrix4x4 World = Matrix4x4.Identity;

    /// <summary>Whether <see cref="World"/> is up to date. False after the object or an ancestor has moved.</summary>
    public bool IsKnown = true;

    public readonly bool IsDefault => Position == default && Rotation.IsIdentity && Scale == Vector3.One;

    public void Update(in Matrix4x4 parent)
    {
        World = Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateFromQuaternion(Rotation) * Matrix4x4.CreateTranslation(Position) * parent;
        IsKnown = true;
    }
}
