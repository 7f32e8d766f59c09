namespace Corvane.World;

/// <summary>Reveals or hides objects gradually with a moving plane. Everything beyond the plane, in this object's forward direction, is hidden.</summary>
public sealed class ExpansionCropComponent : Component, IUpdate, IEditable
{
    static readonly ShaderValueName PlaneNormal = "_PlaneNormal", PlanePoint = "_PlanePoint", ClipThreshold = "_ClipThreshold";

    readonly ShaderValues _materialPropertyBlock = new();

    /// <summary>The position of the clipping plane, from 0 (<see cref="startPosition"/>) to 1 (<see cref="finishPosition"/>).</summary>
    public float progress { get; set; }

    /// <summary>The plane's offsets from this object when <see cref="progress"/> is 0 and when it is 1, in world space.</summary>
    public Vector3 startPosition { get; init; }
    public Vector3 finishPosition { get; init; }

    public Renderer[] renderers { get; init; } = [];

    void IUpdate.Update() => UpdateProgress(progress);
    void IEditable.EditorUpdate() => UpdateProgress(progress);

    /// <summary>Moves the plane for this frame only. To keep it at a position, set <see cref="progress"/> instead.</summary>
    public void UpdateProgress(float value)
    {
        _materialPropertyBlock.Set(PlaneNormal, new Vector4(-Object.Forward, 0));
        _materialPropertyBlock.Set(PlanePoint, new Vector4(Object.WorldPosition + Vector3.Lerp(startPosition, finishPosition, Math.Clamp(value, 0, 1)), 0));
        // The visible part ends exactly at the plane.
        _materialPropertyBlock.Set(ClipThreshold, 0);
        foreach (var renderer in renderers)
            renderer.Values = _materialPropertyBlock;
    }
}
