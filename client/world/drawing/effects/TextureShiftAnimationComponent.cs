namespace Corvane.World;

/// <summary>Moves the texture of some things from one place to another.</summary>
public sealed class TextureShiftAnimationComponent : Component, IUpdate
{
    static readonly ShaderValueName TexOffset = "_TexOffset";

    /// <summary>From 0 to 1.</summary>
    public float progress { get; set; }

    /// <summary>Stays between start and finish.</summary>
    public bool clamp { get; init; }

    public Vector4 startValue { get; init; }

    public Vector4 finishValue { get; init; }

    public Renderer[] meshRenderers { get; init; } = [];

    void IUpdate.Update() => UpdateProgress(progress);

    public void UpdateProgress(float value)
    {
        if (clamp)
            value = Math.Clamp(value, 0, 1);
        var shift = (startValue + (finishValue - startValue) * value) with { W = 0 };
        foreach (var renderer in meshRenderers)
            for (int slot = 0; slot < Math.Max(1, renderer.Materials.Count); slot++)
                renderer.SlotValues(slot).Set(TexOffset, shift);
    }
}
