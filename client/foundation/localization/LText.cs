namespace Corvane;

/// <summary>Shows a localized text on a label: <c>new LText(Lettering.Plain("", 30)) { text = Orders }</c>.</summary>
/// <remarks>
/// When it first appears, the label shows the first of these that exists: its <see cref="text"/>, its old text if <see cref="LTextBase.unlocalizeText"/>
/// is true, the text for its <see cref="key"/>, or its old text in exclamation marks.
/// </remarks>
public sealed class LText : LTextBase, ILkey
{
    /// <summary>The text that the label had before it was localized. As the key's <see cref="ILkey.debugValue"/>, it is a hint for translators.</summary>
    string? _placeholder;

    public LText(Label label) : base(label) => _placeholder = label.Text;
    public LText(ITextControl control) : base(control.Label, control) => _placeholder = control.Text;

    /// <summary>The key of the text to show if no <see cref="text"/> is set when the label first appears.</summary>
    public string? key { get; set; }

    /// <inheritdoc cref="LTextBase.locale"/>
    public LString? text { get => locale; set => locale = value; }

    /// <summary>The text for the <see cref="key"/>. Without a key, the current text, which must then be null or an <see cref="Lkey"/>.</summary>
    public Lkey defaultKey => string.IsNullOrEmpty(key) ? (Lkey)locale! : new Lkey(key, _placeholder);

    string? ILkey.debugValue { get => _placeholder; set => _placeholder = value; }
    // The start-up scan only generates keys for texts in static fields.
    bool ILkey.generate => false;

    protected override void OnCreate()
    {
        // With unlocalizeText, the label keeps its old text.
        if (text != null || unlocalizeText)
            return;
        if (!string.IsNullOrEmpty(key))
            text = defaultKey;
        else if (!string.IsNullOrEmpty(_placeholder))
            text = (LString)$"!{_placeholder}!"; // The exclamation marks make a forgotten key visible.
    }
}
