namespace Corvane;

/// <summary>A localized text without placeholders. In the code, it is declared like this: <c>static readonly Lkey Ok = "Ok";</c></summary>
/// <remarks>
/// The start-up scan then generates the key from the names of the class and the field. The wording in the code is only a hint for translators.
/// Texts in records of the configuration get their keys from the content files or from a <see cref="KeyGenerationAttribute"/>.
/// </remarks>
public class Lkey : LString, ILkey
{
    /// <summary>Whether the text gets a generated key at start-up even if it already has a <see cref="key"/>.</summary>
    public bool generate;

    public string? placeholder;

    public Lkey()
    {
    }

    public Lkey(bool generate) => this.generate = generate;

    public Lkey(string? key, string? placeholder)
    {
        this.key = key;
        this.placeholder = placeholder;
    }

    public string? key { get; set; }

    public override ILkey keySource => this;

    /// <summary>Whether the text has a key. Also true if <see cref="generate"/> is set, because the text then gets a key at start-up.</summary>
    public bool hasNonEmptyKey => generate || !string.IsNullOrEmpty(key);

    public bool EmptyKey => !hasNonEmptyKey;

    /// <summary>Whether the text is empty in the current language.</summary>
    public bool IsEmptyValue => EmptyKey || string.IsNullOrEmpty(ToString());

    string? ILkey.debugValue
    {
        get => placeholder;
        set => placeholder = value;
    }

    bool ILkey.generate => generate || key == null;

    public static implicit operator Lkey(string placeholder) => new(null, placeholder);

    public static implicit operator Lkey((string key, string placeholder) pair) => new(pair.key, pair.placeholder);

    public Lkey OrDefault(Lkey other) => EmptyKey ? other : this;

    public override string ToString() => Locale.GetRawLocalization(key, placeholder);
}

/// <summary>A text that a season shows instead of one of the tutorial's usual texts.</summary>
public sealed class LKeyOverride : Lkey
{
    /// <summary>The key of the usual text, which this text replaces.</summary>
    public string? overrideKey;
}
