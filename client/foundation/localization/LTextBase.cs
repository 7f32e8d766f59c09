using System.Globalization;

namespace Corvane;

/// <summary>Shows a localized text on a label. While the label is visible, it is updated when the text or the language changes.</summary>
public abstract class LTextBase : UIComponent, ILStringListener
{
    /// <summary>The time in which one character appears with <see cref="typewriter"/>, in seconds.</summary>
    const float TypingTime = .01f;

    readonly Action<string> _setText;
    Tween? _typewriterTween;

    /// <summary>Whether this component is enabled. Unlike IsRunning, still false in OnCreate, where <see cref="LText"/> can set the first text.</summary>
    bool _isSetUp;

    /// <summary>Adds this component to the object of a label, or of the control to which the label belongs.</summary>
    /// <param name="control">The control, such as a button. It adapts its layout when it receives a text. Null if the label belongs to none.</param>
    protected LTextBase(Label label, ITextControl? control = null)
    {
        this.label = label;
        _setText = control == null ? text => label.Text = text : text => control.Text = text;
        label.Rebuilt += RaiseTextUpdate;
        ((Component?)control ?? label).Object.Add(this);
    }

    public Label label { get; }

    /// <summary>The text to show.</summary>
    public LString? locale
    {
        get;
        set
        {
            if (_isSetUp)
                Unsetup();
            field = value;
            if (_isSetUp)
                Setup();
        }
    }

    /// <summary>Whether the label keeps its own text while <see cref="locale"/> is null. Otherwise it becomes empty.</summary>
    public bool unlocalizeText { get; init; }

    public bool toUpperCase { get; init; }

    /// <summary>Whether new texts appear letter by letter.</summary>
    public bool typewriter { get; set; }

    /// <summary>Called when the last letter has appeared with <see cref="typewriter"/>.</summary>
    public Action? OnTypeEffectComplete { get; set; }

    /// <summary>Called when a text is set, and again whenever the label is redrawn, because only then its size and line breaks are up to date.</summary>
    public Action? OnTextUpdate { get; set; }

    /// <summary>Replaces the values that are inserted into the text.</summary>
    public void SetData<T>(T data) => locale?.SetData(data);

    /// <summary>Shows the current wording of <see cref="locale"/>. Called when the text or the language has changed.</summary>
    public void LstringChange()
    {
        if (locale?.ToString() is { } text)
            RawSetText(toUpperCase ? text.ToUpper(CultureInfo.CurrentCulture) : text);
    }

    /// <summary>Adds a detector that marks the text if it is too long for its label. Does nothing if there already is one.</summary>
    public void TryAddOverlapDetector()
    {
        if (label.Object.GetBelow<LTextOverlapDetector>(inactive: true) == null)
            label.Object.AddChild(new LTextOverlapDetector(this));
    }

    protected void RawSetText(string text)
    {
        _typewriterTween?.Kill();
        label.Typed = typewriter ? 0 : null;
        _setText(text);
        if (typewriter)
            Type();
        else
            RaiseTextUpdate();
    }

    protected override void OnEnable()
    {
        _isSetUp = true;
        Setup();
        if (TextOverlap.IsHighlighted)
            TryAddOverlapDetector();
    }

    protected override void OnDisable()
    {
        _isSetUp = false;
        Unsetup();
    }

    void Setup()
    {
        if (locale == null && !unlocalizeText)
            RawSetText("");
        LstringChange();
        locale?.Subscribe(this);
        Locale.Subscribe(this);
    }

    void Unsetup()
    {
        locale?.Unsubscribe(this);
        Locale.Unsubscribe(this);
    }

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

    void RaiseTextUpdate() => OnTextUpdate?.Invoke();
}
