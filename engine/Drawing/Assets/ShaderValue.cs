namespace Engine;

enum ShaderValueKind { Number, Texture, Matrix, Numbers }

/// <summary>One entry of <see cref="ShaderValues"/>.</summary>
struct ShaderValue
{
    public ShaderValueName Name;
    public ShaderValueKind Kind;
    public Vector4 Number;
    public Texture? Texture;

    /// <summary>A list, or the four rows of a matrix.</summary>
    public Vector4[]? Numbers;
}
