namespace Corvane.World;

/// <summary>Lets things appear or vanish as behind an edge that moves over them.</summary>
public sealed class ExpansionCropComponent : Component, IUpdate, IEditable
{
    static readonly ShaderValueName PlaneNormal = "_PlaneNormal", PlanePoint = "_PlanePoint", ClipThreshold = "_ClipThreshold";

    readonly ShaderValues _materialPropertyBlock = new();

    /// <summary>Where the edge is, from 0 to 1.</summary>
    public float progress { get; set; }

    /// <summary>Where the edge begins, seen from this object. It looks where the object looks.</summary>
    public Vector3 startPosition { get; init; }

    public Vector3 finishPosition { get; init; }

    public Renderer[] renderers { get; init; } = [];

    void IUpdate.Update() => UpdateProgress(progress);

    void IEditable.EditorUpdate() => UpdateProgress(progress);

    public void UpdateProgress(float value)
    {
        _materialPropertyBlock.Set(PlaneNormal, new Vector4(-Object.Forward, 0));
        _materialPropertyBlock.Set(PlanePoint, new Vector4(Object.WorldPosition + Vector3.Lerp(startPosition, finishPosition, Math.Clamp(value, 0, 1)), 0));
        _materialPropertyBlock.Set(ClipThreshold, 0);
        foreach (var renderer in renderers)
            renderer.Values = _materialPropertyBlock;
    }
}
