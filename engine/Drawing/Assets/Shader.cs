using System.Reflection;

namespace Engine;

/// <summary>One way of drawing. Effects of several passes take a material for each.</summary>
/// <remarks>
/// <para>The source is GLSL that ends with a function <c>vec4 Paint(Point p)</c>, which gives the colour of a point, multiplied by its opacity.
/// Before it may stand <c>void Move(inout Point p)</c>, which moves a vertex in the world. <c>Common.glsl</c> tells what they can read.
/// <see cref="ShaderValues"/> arrive as uniforms of the same name.</para>
/// <para>Lines on top say how the result is drawn; what isn't named stays as it is for solid models:
/// <c>#pragma blend alpha</c> (none, alpha, add, multiply), <c>#pragma depth read</c> (on, read, off), <c>#pragma cull off</c> (back, front, off),
/// <c>#pragma light on</c>, <c>#pragma keyword SNOW</c> for a variant that materials switch on,
/// and <c>#pragma keyword SNOW when _SnowHeight</c> for one that is on wherever that value is set.</para>
/// </remarks>
public sealed class Shader : Asset
{
    readonly ShaderSource _source;
    readonly Dictionary<(uint Keywords, ShaderVariant Variant), GpuProgram?> _programs = [];
    GpuDevice? _device;

    public Shader(string name, string source)
    {
        Name = name;
        _source = new(name, source);
    }

    /// <summary>For solid things: colours from vertices and an optional texture, in the light of <see cref="Graphics.Sun"/>.</summary>
    public static Shader Model { get; } = BuiltIn("Model");

    /// <summary>For flat pictures without light.</summary>
    public static Shader Sprite { get; } = BuiltIn("Sprite");

    /// <summary>For seas, lakes and rivers. The keyword FOAM draws a white edge where the first texture coordinate, the distance to the shore, is small.</summary>
    public static Shader Water { get; } = BuiltIn("Water");

    internal static Shader? BuiltInNamed(string name) => name switch
    {
        "Model" => Model,
        "Sprite" => Sprite,
        "Water" => Water,
        _ => null,
    };

    internal DrawState State => _source.State;

    /// <summary>Drawn back to front, after all that is solid.</summary>
    internal bool IsTransparent => _source.State.Blend != Blend.None;

    internal uint KeywordBit(string keyword) =>
        _source.KeywordBit(keyword) is > 0 and var bit ? bit : throw new ArgumentException($"Shader '{Name}' has no keyword '{keyword}'.", nameof(keyword));

    /// <summary>The program for these values. Null when it can't be compiled; the log says why, once.</summary>
    internal GpuProgram? Program(GpuDevice device, Material material, in ShaderValueChain values, ShaderVariant variant)
    {
        if (_device != device)
        {
            _programs.Clear();
            _device = device;
        }
        // Keywords go by name when a camera draws with another shader than the material's.
        uint keywords = material.Shader == this ? material.Keywords : 0;
        foreach (var (bit, value) in _source.KeywordsByValue)
            if (values.Has(value))
                keywords |= bit;
        if (!_programs.TryGetValue((keywords, variant), out var program))
            _programs[(keywords, variant)] = program = Compile(device, keywords, variant);
        return program;
    }

    protected override void OnDispose()
    {
        foreach (var program in _programs.Values)
            program?.Dispose();
    }

    internal static Shader BuiltIn(string name) => new(name, ReadBuiltIn(name));

    internal static string ReadBuiltIn(string name)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream($"Shaders/{name}.glsl")
            ?? throw new ArgumentException($"The engine has no shader '{name}'.", nameof(name));
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }

    GpuProgram? Compile(GpuDevice device, uint keywords, ShaderVariant variant)
    {
        try
        {
            return new GpuProgram(device, _source.Text(keywords, variant, vertex: true), _source.Text(keywords, variant, vertex: false));
        }
        catch (ShaderException error)
        {
            Log.Error($"Shader '{Name}' can't be compiled.\n{error.Message}", this);
            return null;
        }
    }
}
