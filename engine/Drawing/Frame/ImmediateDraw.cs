namespace Engine;

/// <summary>A call of <see cref="Graphics.Draw"/>, kept until the frame is drawn.</summary>
/// <param name="Values">A copy of what was given, or null.</param>
readonly record struct ImmediateDraw(Mesh Mesh, Matrix4x4 Place, Material Material, Layer Layer, Camera? Camera, ShaderValues? Values, int Submesh);
