using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>The source of a <see cref="Shader"/>, and the settings from its <c>#pragma</c> directives. The remarks of that class describe both.</summary>
sealed class ShaderSource
{
    /// <summary>The code that is inserted before and after the source of every shader.</summary>
    static readonly string Common = Shader.ReadBuiltIn("Common"), Main = Shader.ReadBuiltIn("Main");

    readonly string _vertexCode, _fragmentCode;

    /// <summary>Whether the shader has the optional function Move.</summary>
    readonly bool _moves;

    readonly bool _hasLight;

    /// <summary>The names of the keywords. The bit of a keyword is 1, shifted left by its index.</summary>
    readonly List<string> _keywords = [];

    readonly List<(uint Bit, ShaderValueName Value)> _keywordsByValue = [];

    public ShaderSource(string name, string code)
    {
        int paint = code.IndexOf("vec4 Paint(", StringComparison.Ordinal);
        if (paint < 0)
            throw new ArgumentException($"Shader '{name}' has no function 'vec4 Paint(Point p)'.");
        _fragmentCode = code;
        // Paint may contain code that only fragment shaders support, such as discard. So the vertex shader gets only the code before it, which must include Move.
        _vertexCode = code[..paint];
        _moves = code.Contains("void Move(", StringComparison.Ordinal);

        foreach (string line in code.Split('\n'))
        {
            string[] words = line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words is not ["#pragma", var setting, var value, .. var rest])
                continue;
            if (setting == "keyword")
                AddKeyword(value, rest is ["when", var shaderValue] ? shaderValue : null);
            else if ((setting, value) is ("light", "on" or "off"))
                _hasLight = value == "on";
            else
                State = Change(State, setting, value) ?? throw new ArgumentException($"Shader '{name}' has the unknown directive '{line.Trim()}'.");
        }
    }

    public DrawState State { get; } = DrawState.Solid;

    /// <summary>The keywords that are on whenever a certain shader value is set, with the name of that value.</summary>
    public ReadOnlySpan<(uint Bit, ShaderValueName Value)> KeywordsByValue => CollectionsMarshal.AsSpan(_keywordsByValue);

    /// <summary>Returns the bit of a keyword, or 0 if the shader has no such keyword.</summary>
    public uint KeywordBit(string keyword) => _keywords.IndexOf(keyword) is >= 0 and var index ? 1u << index : 0;

    /// <summary>Returns the complete code of the vertex shader or the fragment shader.</summary>
    /// <param name="keywords">The bits of the keywords that are on.</param>
    /// <param name="variant">What the shader must do in addition, or leave out.</param>
    /// <param name="vertex">Whether to return the vertex shader.</param>
    public string Text(uint keywords, ShaderVariant variant, bool vertex)
    {
        bool onlyShape = variant.HasFlag(ShaderVariant.ShapeOnly), highDetail = variant.HasFlag(ShaderVariant.HighDetail);
        var text = new StringBuilder("#version 330 core\n");
        Define("VERTEX", vertex);
        Define("MOVES", vertex && _moves);
        Define("LIT", _hasLight && !onlyShape);
        Define("SHAPE_ONLY", onlyShape);
        Define("BLENDS", State.Blend != Blend.None);
        Define("ON_CANVAS", variant.HasFlag(ShaderVariant.OnCanvas));
        Define("SHADOWS", variant.HasFlag(ShaderVariant.Shadows));
        // High detail includes everything that middle detail draws.
        Define("MIDDLE_DETAIL", highDetail || variant.HasFlag(ShaderVariant.MiddleDetail));
        Define("HIGH_DETAIL", highDetail);
        for (int i = 0; i < _keywords.Count; i++)
            Define(_keywords[i], (keywords & 1u << i) != 0);
        // With these line numbers, the driver's error messages refer to the lines of the shader's own source.
        return text.Append(Common).Append("\n#line 1\n").Append(vertex ? _vertexCode : _fragmentCode).Append("\n#line 10001\n").Append(Main).ToString();

        void Define(string name, bool isOn)
        {
            if (isOn)
                text.Append("#define ").Append(name).Append('\n');
        }
    }

    /// <param name="keyword">The name of the keyword.</param>
    /// <param name="shaderValue">The shader value that switches the keyword on, or null if materials do that.</param>
    void AddKeyword(string keyword, string? shaderValue)
    {
        _keywords.Add(keyword);
        if (shaderValue != null)
            _keywordsByValue.Add((1u << _keywords.Count - 1, shaderValue));
    }

    /// <summary>Returns the state after a directive, or null if the directive is unknown.</summary>
    static DrawState? Change(DrawState state, string setting, string value) => (setting, value) switch
    {
        ("blend", "none") => state with { Blend = Blend.None },
        ("blend", "alpha") => state with { Blend = Blend.Alpha, WritesDepth = false },
        ("blend", "add") => state with { Blend = Blend.Add, WritesDepth = false },
        ("blend", "multiply") => state with { Blend = Blend.Multiply, WritesDepth = false },
        ("depth", "on") => state with { TestsDepth = true, WritesDepth = true },
        ("depth", "read") => state with { TestsDepth = true, WritesDepth = false },
        ("depth", "off") => state with { TestsDepth = false, WritesDepth = false },
        ("cull", "back") => state with { Cull = Cull.Back },
        ("cull", "front") => state with { Cull = Cull.Front },
        ("cull", "off") => state with { Cull = Cull.None },
        _ => null,
    };
}
