using System.Reflection;

namespace Engine;

/// <summary>A program for the GPU that draws surfaces in a certain way. An effect with several passes needs one material for each pass.</summary>
/// <remarks>
/// <para>The source is GLSL. Its function <c>vec4 Paint(Point p)</c> returns the colour of a point, multiplied by the colour's opacity.
/// An optional function <c>void Move(inout Point p)</c> moves a vertex in the world. It must come before <c>Paint</c>.
/// <c>Common.glsl</c> declares what both functions can read.
/// The <see cref="ShaderValues"/> arrive as uniforms of the same name, which must contain an underscore.</para>
/// <para>Directives control how the result is drawn. The first value in each list is the default:
/// <c>#pragma blend</c> (none, alpha, add, multiply), <c>#pragma depth</c> (on, read, off),
/// <c>#pragma cull</c> (back, front, off), <c>#pragma light</c> (off, on).
/// If the shader blends, the default for <c>#pragma depth</c> is read.
/// <c>#pragma keyword SNOW</c> declares a variant that materials switch on.
/// <c>#pragma keyword SNOW when _SnowHeight</c> declares a variant that is used whenever the value <c>_SnowHeight</c> is set.</para>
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

    /// <summary>The shader for solid models: colours from the vertices and an optional texture, lit by <see cref="Graphics.Sun"/>.</summary>
    public static Shader Model { get; } = BuiltIn("Model");

    /// <summary>The shader for flat pictures, which need no light.</summary>
    public static Shader Sprite { get; } = BuiltIn("Sprite");

    /// <summary>The shader for seas, lakes and rivers.</summary>
    /// <remarks>The keyword FOAM draws white foam at the shore. The first texture coordinate must then be the distance to the shore.</remarks>
    public static Shader Water { get; } = BuiltIn("Water");

    internal static Shader? BuiltInNamed(string name) => name switch
    {
        "Model" => Model,
        "Sprite" => Sprite,
        "Water" => Water,
        _ => null,
    };

    internal DrawState State => _source.State;

    /// <summary>Whether surfaces with this shader can be transparent. Within a sorting order, they are drawn after solid ones, from back to front.</summary>
    internal bool IsTransparent => _source.State.Blend != Blend.None;

    internal uint KeywordBit(string keyword) =>
        _source.KeywordBit(keyword) is > 0 and var bit ? bit : throw new ArgumentException($"Shader '{Name}' has no keyword '{keyword}'.", nameof(keyword));

    /// <summary>Returns the compiled program for the given values. Returns null if it can't be compiled; the log then gives the reason once.</summary>
    internal GpuProgram? Program(GpuDevice device, Material material, in ShaderValueChain values, ShaderVariant variant)
    {
        if (_device != device)
        {
            _programs.Clear();
            _device = device;
        }
        // The bits of the keywords only have a meaning for the material's own shader, and a camera may draw the material with another shader.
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
