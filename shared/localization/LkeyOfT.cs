using System.Numerics;

namespace Corvane;

/// <summary>
/// A localized text with placeholders: <c>static readonly Lkey&lt;int&gt; Level = "Level [level]";</c> is shown with
/// <c>Level[5]</c>.
/// </summary>
public class Lkey<T> : ILkey
{
    /// <summary>The parsed text. Shared by all strings that the indexer returns.</summary>
    readonly LParamStringBuilder<T> _builder = new(markup: false);

    string? _key;
    string? _placeholder;

    public Lkey()
    {
    }

    public Lkey(string? placeholder) => _placeholder = placeholder;

    public Lkey(string? key, string? placeholder)
    {
        _key = key;
        _placeholder = placeholder;
    }

    /// <summary>The key of the text. When it is set, even to the same value, the next use looks up the text again.</summary>
    public string? key
    {
        get => _key;
        set
        {
            _key = value;
            _builder.ParseTemplate(null);
        }
    }

    string? ILkey.debugValue
    {
        get => _placeholder;
        set => _placeholder = value;
    }

    bool ILkey.generate => _key == null;

    public LString this[T data] => new LParamString<T>(this, data);

    public static implicit operator Lkey<T>(string placeholder) => new(placeholder);

    /// <summary>Creates a text with placeholders from the key of another text, such as a caption from the configuration.</summary>
    public static Lkey<T> FromILkey(ILkey key) => new(key.key, key.debugValue);

    public string GetLocalizedString(T data, bool markup, Vector4 valueColor)
    {
        if (_builder.TemplateOutOfDate)
            _builder.ParseTemplate(Locale.GetRawLocalization(_key, _placeholder));
        return _builder.Build(data, markup, valueColor);
    }
}

/// <summary>A text with two placeholders, "[0]" and "[1]".</summary>
public sealed class Lkey<T1, T2> : Lkey<(T1, T2)>
{
    public Lkey(string? placeholder) : base(placeholder)
    {
    }

    public Lkey(string? key, string? placeholder) : base(key, placeholder)
    {
    }

    public LString this[T1 first, T2 second] => this[(first, second)];

    public static implicit operator Lkey<T1, T2>(string placeholder) => new(placeholder);
}

/// <summary>A text with three placeholders, "[0]" to "[2]".</summary>
public sealed class Lkey<T1, T2, T3> : Lkey<(T1, T2, T3)>
{
    public Lkey(string? placeholder) : base(placeholder)
    {
    }

    public Lkey(string? key, string? placeholder) : base(key, placeholder)
    {
    }

    public LString this[T1 first, T2 second, T3 third] => this[(first, second, third)];

    public static implicit operator Lkey<T1, T2, T3>(string placeholder) => new(placeholder);
}

/// <summary>A text with four placeholders, "[0]" to "[3]".</summary>
public sealed class Lkey<T1, T2, T3, T4> : Lkey<(T1, T2, T3, T4)>
{
    public Lkey(string? placeholder) : base(placeholder)
    {
    }

    public Lkey(string? key, string? placeholder) : base(key, placeholder)
    {
    }

    public LString this[T1 first, T2 second, T3 third, T4 fourth] => this[(first, second, third, fourth)];

    public static implicit operator Lkey<T1, T2, T3, T4>(string placeholder) => new(placeholder);
}
