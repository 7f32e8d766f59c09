namespace Corvane.World;

/// <summary>Shifts the texture of meshes from one offset to another.</summary>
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

    /// <summary>The material for meshes whose texture is shifted. The texture must be set as <c>_MainTex</c> in the values of the renderer.</summary>
    public static readonly Material Material = new(Shifted) { Name = "Shifted" };

    /// <summary>The state of the shift, from 0 (<see cref="startValue"/>) to 1 (<see cref="finishValue"/>).</summary>
    public float progress { get; set; }

    /// <summary>Whether values of <see cref="progress"/> outside 0 to 1 are limited to that range.</summary>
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
