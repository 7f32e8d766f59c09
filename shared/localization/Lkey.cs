namespace Corvane;

/// <summary>A localized text into which no values are inserted. In the code, it is declared like this: <c>static readonly Lkey Ok = "Ok";</c></summary>
/// <remarks>
/// <para>Players see the text that the content files contain for the <see cref="key"/>. The wording in the code is only a hint for translators.</para>
/// <para>For static fields, the start-up scan (<see cref="StaticLocalization"/>) generates the key from the names of the class and the field. To choose
/// another key, declare it together with the wording: <c>Ok = ("UI.Ok", "Ok")</c>.</para>
/// <para>Texts in records of the configuration get their keys from the content files or from a <see cref="KeyGenerationAttribute"/>. Those without a key
/// are empty.</para>
/// </remarks>
public class Lkey : LString, ILkey
{
    /// <summary>Whether the start-up scan replaces the <see cref="key"/> even if there is one. A missing key is always generated.</summary>
    public bool generate;

    /// <summary>The wording in the code, as a hint for translators. In <see cref="ILkey"/>, its name is <c>debugValue</c>.</summary>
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

    /// <summary>Whether the text has a key. Also true if <see cref="generate"/> is set, because the start-up scan then provides one.</summary>
    public bool hasNonEmptyKey => generate || !string.IsNullOrEmpty(key);

    public bool EmptyKey => !hasNonEmptyKey;

    /// <summary>Whether the text is empty in the current language.</summary>
    public bool IsEmptyValue => EmptyKey || string.IsNullOrEmpty(ToString());

    string? ILkey.debugValue
    {
        get => placeholder;
        set => placeholder = value;
    }

    // The start-up scan asks this instead of the field, because most texts in static fields are declared without a key.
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
