namespace Engine;

/// <summary>Describes how a surface is drawn: a shader and the values for it.</summary>
public sealed class Material : Asset
{
    static int s_lastNumber;

    public Material(Shader shader) => Shader = shader;

    public Shader Shader { get; }
    public ShaderValues Values { get; } = new();

    /// <summary>A number that only this material has. Solid draws are sorted by it, so that those with the same material follow one another.</summary>
    internal int Number { get; } = Interlocked.Increment(ref s_lastNumber);

    /// <summary>The keywords that are switched on, one bit for each, as returned by the shader's <c>KeywordBit</c>.</summary>
    internal uint Keywords { get; private set; }

    /// <summary>Switches a keyword of the shader on or off. Keywords select variants of the shader, such as water with foam.</summary>
    public void SetKeyword(string keyword, bool on)
    {
        uint bit = Shader.KeywordBit(keyword);
        Keywords = on ? Keywords | bit : Keywords & ~bit;
    }

    /// <summary>Returns a new material with the same shader, keywords and values. Changes to the copy don't affect this material.</summary>
    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name, Keywords = Keywords };
        copy.Values.CopyFrom(Values);
        return copy;
    }
}
