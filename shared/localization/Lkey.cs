namespace Corvane;

/// <summary>
/// A text of the locale tables. <c>static readonly Lkey ok = "Ok";</c> is all it takes in the code: the start-up scan
/// makes the key from that place. The wording there only tells translators what is meant.
/// </summary>
public class Lkey : LString, ILkey
{
    /// <summary>The scan gives the key its text even if it has one.</summary>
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

    /// <summary>There is, or will be, a text behind it.</summary>
    public bool hasNonEmptyKey => generate || !string.IsNullOrEmpty(key);

    public bool EmptyKey => !hasNonEmptyKey;

    /// <summary>Nothing would be shown in the current language.</summary>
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

/// <summary>A text that takes the place of another one where the configuration says so.</summary>
public sealed class LKeyOverride : Lkey
{
    /// <summary>The key of the text that gives way.</summary>
    public string? overrideKey;
}
