using System.Globalization;

namespace Corvane;

/// <summary>Shows a localized text on a label. While the label is visible, it is updated when the text or the language changes.</summary>
public abstract class LTextBase : UIComponent, ILStringListener
{
    /// <summary>The time in which one character appears with <see cref="typewriter"/>, in seconds.</summary>
    const float TypingTime = .01f;

    readonly Action<string> _setText;

    /// <summary>Whether the label is visible: from <see cref="OnEnable"/> to <see cref="OnDisable"/>. Before that, a text is only stored.</summary>
    bool _isVisible;

    Tween? _typewriterTween;

    /// <summary>Adds this component to the object of a label, or of the control to which the label belongs.</summary>
    /// <param name="control">The control, such as a button. It adapts its layout when it receives a text. Null if the label belongs to none.</param>
    protected LTextBase(Label label, ITextControl? control = null)
    {
        this.label = label;
        _setText = control == null ? text => label.Text = text : text => control.Text = text;
        label.Rebuilt += () => OnTextUpdate?.Invoke();
        ((Component?)control ?? label).Object.Add(this);
    }

    public Label label { get; }

    /// <summary>The text to show. Null shows none, unless <see cref="unlocalizeText"/> is true.</summary>
    public LString? locale
    {
        get;
        set
        {
            Unsetup();
            field = value;
            if (_isVisible)
                Setup();
        }
    }

    /// <summary>True if the label keeps the text that it already has while <see cref="locale"/> is null. Otherwise, it becomes empty.</summary>
    public bool unlocalizeText { get; init; }

    public bool toUpperCase { get; init; }

    /// <summary>Whether new texts appear letter by letter.</summary>
    public bool typewriter { get; set; }

    /// <summary>Called when the last letter has appeared with <see cref="typewriter"/>. Not called by <see cref="EndTyping"/>.</summary>
    public Action? OnTypeEffectComplete { get; set; }

    /// <summary>Called when a text is set, and again whenever the label is redrawn, because only then its size and line breaks are up to date.</summary>
    public Action? OnTextUpdate { get; set; }

    /// <summary>Replaces the values that are inserted into the text.</summary>
    public void SetData<T>(T data) => locale?.SetData(data);

    /// <summary>Shows the current wording of <see cref="locale"/>. Called when the text or the language has changed.</summary>
    public void LstringChange()
    {
        // A text that was converted from a null string has no wording. The label then keeps its previous one.
        if (locale?.ToString() is { } text)
            RawSetText(toUpperCase ? text.ToUpper(CultureInfo.CurrentCulture) : text);
    }

    /// <summary>Shows the whole text at once if it is still appearing letter by letter. <see cref="typewriter"/> is then off.</summary>
    public void EndTyping()
    {
        typewriter = false;
        LstringChange();
    }

    /// <summary>Adds a detector that marks the text if it is too long for its label. Does nothing if there already is one.</summary>
    public void TryAddOverlapDetector()
    {
        if (label.Object.GetBelow<LTextOverlapDetector>(inactive: true) == null)
            label.Object.AddChild(new LTextOverlapDetector(this));
    }

    protected override void OnEnable()
    {
        _isVisible = true;
        Setup();
        Locale.Subscribe(this);
        if (TextOverlap.IsHighlighted)
            TryAddOverlapDetector();
    }

    protected override void OnDisable()
    {
        _isVisible = false;
        Unsetup();
        Locale.Unsubscribe(this);
    }

    /// <summary>Shows a text without localizing it.</summary>
    protected void RawSetText(string text)
    {
        _typewriterTween?.Kill();
        // The typewriter begins without letters. Null shows all of them.
        label.Typed = typewriter ? 0 : null;
        _setText(text);
        if (typewriter)
            Type();
        else
            OnTextUpdate?.Invoke();
    }

    /// <summary>Shows <see cref="locale"/>, and begins to follow its changes.</summary>
    void Setup()
    {
        if (locale != null)
            LstringChange();
        else if (!unlocalizeText)
            RawSetText("");
        locale?.Subscribe(this);
    }

    void Unsetup() => locale?.Unsubscribe(this);

    /// <summary>Shows the letters one after another. The label already has its final size, and formatting tags stay intact.</summary>
    void Type()
    {
        int count = label.CharacterCount;
        _typewriterTween = this.Animate(0, count, count * TypingTime, typed => label.Typed = (int)typed).OnEnd(completed =>
        {
            if (completed)
                OnTypeEffectComplete?.Invoke();
        });
    }
}
