using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>The source of a <see cref="Shader"/>, and what its <c>#pragma</c> directives set.</summary>
sealed class ShaderSource
{
    static readonly string Common = Shader.ReadBuiltIn("Common"), Main = Shader.ReadBuiltIn("Main");

    readonly string _text;
    readonly List<string> _keywords = [];
    readonly List<(uint Bit, ShaderValueName Value)> _byValue = [];
    readonly bool _hasLight, _moves;
    readonly int _paint;

    public ShaderSource(string name, string text)
    {
        _text = text;
        _paint = text.IndexOf("vec4 Paint(", StringComparison.Ordinal);
        if (_paint < 0)
            throw new ArgumentException($"Shader '{name}' has no function 'vec4 Paint(Point p)'.");
        _moves = text.Contains("void Move(", StringComparison.Ordinal);
        var state = DrawState.Solid;
        foreach (string line in text.Split('\n'))
        {
            string[] words = line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words is not ["#pragma", var what, var value, .. var rest])
                continue;
            switch (what, value)
            {
                case ("blend", "none"): state = state with { Blend = Blend.None }; break;
                case ("blend", "alpha"): state = state with { Blend = Blend.Alpha, WritesDepth = false }; break;
                case ("blend", "add"): state = state with { Blend = Blend.Add, WritesDepth = false }; break;
                case ("blend", "multiply"): state = state with { Blend = Blend.Multiply, WritesDepth = false }; break;
                case ("depth", "on"): state = state with { TestsDepth = true, WritesDepth = true }; break;
                case ("depth", "read"): state = state with { TestsDepth = true, WritesDepth = false }; break;
                case ("depth", "off"): state = state with { TestsDepth = false, WritesDepth = false }; break;
                case ("cull", "back"): state = state with { Cull = Cull.Back }; break;
                case ("cull", "front"): state = state with { Cull = Cull.Front }; break;
                case ("cull", "off"): state = state with { Cull = Cull.None }; break;
                case ("light", "on"): _hasLight = true; break;
                case ("light", "off"): _hasLight = false; break;
                case ("keyword", _):
                    _keywords.Add(value);
                    if (rest is ["when", var trigger])
                        _byValue.Add((1u << _keywords.Count - 1, trigger));
                    break;
                default: throw new ArgumentException($"Shader '{name}' has the unknown directive '{line.Trim()}'.");
            }
        }
        State = state;
    }

    public DrawState State { get; }

    /// <summary>The keywords that are on whenever a certain shader value is set, with the name of that value.</summary>
    public ReadOnlySpan<(uint Bit, ShaderValueName Value)> KeywordsByValue => CollectionsMarshal.AsSpan(_byValue);

    /// <summary>Returns the bit of a keyword, or 0 if the shader has no such keyword.</summary>
    public uint KeywordBit(string keyword) => _keywords.IndexOf(keyword) is >= 0 and var index ? 1u << index : 0;

    public string Text(uint keywords, ShaderVariant variant, bool vertex)
    {
        var text = new StringBuilder("#version 330 core\n");
        Define(vertex, "VERTEX");
        Define(_moves && vertex, "MOVES");
        Define(_hasLight && !variant.HasFlag(ShaderVariant.ShapeOnly), "LIT");
        Define(variant.HasFlag(ShaderVariant.ShapeOnly), "SHAPE_ONLY");
        Define(State.Blend != Blend.None, "BLENDS");
        Define(variant.HasFlag(ShaderVariant.OnCanvas), "ON_CANVAS");
        Define(variant.HasFlag(ShaderVariant.Shadows), "SHADOWS");
        Define(variant >= ShaderVariant.MiddleDetail, "MIDDLE_DETAIL");
        Define(variant >= ShaderVariant.HighDetail, "HIGH_DETAIL");
        for (int i = 0; i < _keywords.Count; i++)
            Define((keywords & 1u << i) != 0, _keywords[i]);
        // The shader's function Paint may contain code that only fragment shaders support, such as discard. So the vertex shader gets only the code before it.
        string own = vertex ? _text[.._paint] : _text;
        // With these line numbers, the driver's error messages refer to the lines of the shader's own source.
        return text.Append(Common).Append("\n#line 1\n").Append(own).Append("\n#line 10001\n").Append(Main).ToString();

        void Define(bool on, string name)
        {
            if (on)
                text.Append("#define ").Append(name).Append('\n');
        }
    }
}
