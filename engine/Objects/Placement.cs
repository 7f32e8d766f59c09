namespace Engine;

/// <summary>Where an object is in its parent, and what follows from that in the world.</summary>
struct Placement()
{
    public Vector3 Position;
    public Quaternion Rotation = Quaternion.Identity;
    public Vector3 Scale = Vector3.One;

    public Matrix4x4 World = Matrix4x4.Identity;

    /// <summary><see cref="World"/> is right: nothing above or here changed since it was computed.</summary>
    public bool IsKnown = true;

    public readonly bool IsDefault => Position == default && Rotation.IsIdentity && Scale == Vector3.One;

    public void Update(in Matrix4x4 parent)
    {
        World = Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateFromQuaternion(Rotation) * Matrix4x4.CreateTranslation(Position) * parent;
        IsKnown = true;
    }
}
