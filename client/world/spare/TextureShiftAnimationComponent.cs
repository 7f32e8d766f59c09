namespace Corvane.World;

/// <summary>Moves the texture of some things from one place to another.</summary>
public sealed class TextureShiftAnimationComponent : Component, IUpdate, IEditable
{
    static readonly ShaderValueName TexOffset = "_TexOffset";

    static readonly Shader Shifted = new("Shifted", """
        #pragma light on
        uniform sampler2D _MainTex;
        uniform vec3 _TexOffset;

        vec4 Paint(Point p)
        {
            return p.color * texture(_MainTex, p.uv0.xy + _TexOffset.xy);
        }
        """);

    /// <summary>Draws a texture that this component moves. Its <c>_MainTex</c> belongs into the renderer's values.</summary>
    public static readonly Material Material = new(Shifted) { Name = "Shifted" };

    /// <summary>From 0 to 1.</summary>
    public float progress { get; set; }

    /// <summary>Stays between start and finish.</summary>
    public bool clamp { get; init; }

    public Vector4 startValue { get; init; }

    public Vector4 finishValue { get; init; }

    public Renderer[] meshRenderers { get; init; } = [];

    void IUpdate.Update() => UpdateProgress(progress);

    void IEditable.EditorUpdate() => UpdateProgress(progress);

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
