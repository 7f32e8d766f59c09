namespace Engine;

/// <summary>How a surface is drawn: a shader with its values.</summary>
public sealed class Material : Asset
{
    static int s_lastNumber;

    public Material(Shader shader) => Shader = shader;

    public Shader Shader { get; }
    public ShaderValues Values { get; } = new();

    /// <summary>Brings draws with the same material together.</summary>
    internal int Number { get; } = Interlocked.Increment(ref s_lastNumber);

    /// <summary>The keywords that are on, as <see cref="Shader"/> counts them.</summary>
    internal uint Keywords { get; private set; }

    /// <summary>Switches a variant of the shader.</summary>
    public void SetKeyword(string keyword, bool on)
    {
        uint bit = Shader.KeywordBit(keyword);
        Keywords = on ? Keywords | bit : Keywords & ~bit;
    }

    /// <summary>The copy belongs to the caller.</summary>
    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name, Keywords = Keywords };
        copy.Values.CopyFrom(Values);
        return copy;
    }
}
