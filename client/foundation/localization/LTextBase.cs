using System.Globalization;

namespace Corvane;

/// <summary>Shows a localized text on a label. While the label is visible, it is updated when the text or the language changes.</summary>
public abstract class LTextBase : UIComponent, ILStringListener
{
    /// <summary>The time in which one character appears with <see cref="typewriter"/>, in seconds.</summary>
    const float TypingTime = .01f;

    readonly ITextControl? _control;
    Tween? _typewriterTween;
    bool _isSetUp;

    protected LTextBase(Label label) : this(label, label) { }

    /// <param name="control">A control with a label. It updates its layout when its text changes.</param>
    protected LTextBase(ITextControl control) : this(control.Label, (Component)control) => _control = control;

    LTextBase(Label label, Component shown)
    {
        this.label = label;
        label.Rebuilt += RaiseTextUpdate;
        shown.Object.Add(this);
    }

    public Label label { get; }

    /// <summary>The text to show.</summary>
    public LString? locale
    {
        get;
        set
        {
            bool isSetUp = _isSetUp;
            Unsetup();
            field = value;
            if (isSetUp)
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

    /// <summary>Called when the text or its layout has changed.</summary>
    public Action? OnTextUpdate { get; set; }

    /// <summary>Replaces the values that are inserted into the text.</summary>
    public void SetData<T>(T data) => locale?.SetData(data);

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
        if (_control != null)
            _control.Text = text;
        else
            label.Text = text;
        if (typewriter)
            Type();
        else
            RaiseTextUpdate();
    }

    protected override void OnEnable()
    {
        Setup();
        if (TextOverlap.IsHighlighted)
            TryAddOverlapDetector();
    }

    protected override void OnDisable() => Unsetup();

    void Setup()
    {
        _isSetUp = true;
        if (locale == null)
        {
            if (!unlocalizeText)
                RawSetText("");
            return;
        }
        LstringChange();
        locale.Subscribe(this);
        Locale.Subscribe(this);
    }

    void Unsetup()
    {
        _isSetUp = false;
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
