using Corvane.Kit;

namespace Corvane;

/// <summary>A text of the game on a label: <c>new LText(Lettering.Plain("", 30)) { text = Orders }</c>.</summary>
public sealed class LText : LTextBase, ILkey
{
    /// <summary>What the label said at first tells translators what is meant.</summary>
    string? _placeholder;

    public LText(Label label) : base(label) => _placeholder = label.Text;

    public LText(ITextControl control) : base(control) => _placeholder = control.Text;

    /// <summary>The key of the text that it begins with. It may be missing where the code sets the text.</summary>
    public string? key { get; set; }

    public LString? text { get => locale; set => locale = value; }

    /// <summary>The key to go back to after something else was shown.</summary>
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
            // So that a forgotten key is seen.
            locale = (LString)$"!{_placeholder}!";
    }
}
