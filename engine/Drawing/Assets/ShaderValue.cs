namespace Engine;

enum ShaderValueKind { Number, Texture, Matrix, Numbers }

/// <summary>One value in a set of <see cref="ShaderValues"/>, with its name.</summary>
struct ShaderValue
{
    public ShaderValueName Name;
    public ShaderValueKind Kind;
    public Vector4 Number;
    public Texture? Texture;

    /// <summary>The values of a list, or the four rows of a matrix. Null for other kinds of values.</summary>
    public Vector4[]? Numbers;
}
