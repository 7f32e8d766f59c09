namespace Corvane;

/// <summary>Shows a localized text on a label: <c>new LText(Lettering.Plain("", 30)) { text = Orders }</c>.</summary>
public sealed class LText : LTextBase, ILkey
{
    /// <summary>The text that the label had before it was localized. Translators see it as an explanation of the key.</summary>
    string? _placeholder;

    public LText(Label label) : base(label) => _placeholder = label.Text;

    public LText(ITextControl control) : base(control.Label, control) => _placeholder = control.Text;

    /// <summary>The key of the first text to show. Null if the code sets <see cref="text"/>.</summary>
    public string? key { get; set; }

    public LString? text { get => locale; set => locale = value; }

    /// <summary>The text for <see cref="key"/>, or the current text if there is no key.</summary>
    public Lkey defaultKey => string.IsNullOrEmpty(key) ? (Lkey)locale! : new Lkey(key, _placeholder);

    string? ILkey.debugValue { get => _placeholder; set => _placeholder = value; }

    bool ILkey.generate => false;

    protected override void OnCreate()
    {
        if (locale != null || unlocalizeText)
            return;
        if (!string.IsNullOrEmpty(key))
            locale = defaultKey;
        else if (!string.IsNullOrEmpty(_placeholder))
            // The exclamation marks make a forgotten key visible.
            locale = (LString)$"!{_placeholder}!";
    }
}
