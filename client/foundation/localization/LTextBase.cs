using System.Globalization;
using Corvane.Kit;

namespace Corvane;

/// <summary>Keeps a text on a label. While it is seen, it follows the text and the player's language, and is written anew only when one of them tells of a change.</summary>
public abstract class LTextBase : UIComponent, ILStringListener
{
    /// <summary>Seconds for each character.</summary>
    const float TypingTime = .01f;

    readonly ITextControl? _control;
    LString? _locale;
    Tween? _typewriterTween;
    bool _isSetUp;

    protected LTextBase(Label label) : this(label, label) { }

    /// <param name="control">Arranges itself when its text changes.</param>
    protected LTextBase(ITextControl control) : this(control.Label, (Component)control) => _control = control;

    LTextBase(Label label, Component shown)
    {
        this.label = label;
        label.Rebuilt += RaiseTextUpdate;
        shown.Object.Add(this);
    }

    public Label label { get; }

    /// <summary>What it shows.</summary>
    public LString? locale
    {
        get => _locale;
        set
        {
            bool isSetUp = _isSetUp;
            Unsetup();
            _locale = value;
            if (isSetUp)
                Setup();
        }
    }

    /// <summary>Keeps what the label says while there is no text for it.</summary>
    public bool unlocalizeText { get; init; }

    public bool toUpperCase { get; init; }

    /// <summary>New texts come letter by letter.</summary>
    public bool typewriter { get; set; }

    /// <summary>All letters have come.</summary>
    public Action? OnTypeEffectComplete { get; set; }

    /// <summary>The text, or how it is laid out, has changed.</summary>
    public Action? OnTextUpdate { get; set; }

    /// <summary>Changes the values in the text.</summary>
    public void SetData<T>(T data) => _locale?.SetData(data);

    public void LstringChange()
    {
        // What people have written is in no language.
        if (_locale?.ToString() is { } text)
            RawSetText(toUpperCase ? text.ToUpper(CultureInfo.CurrentCulture) : text);
    }

    /// <summary>Watches whether the text fits, if nobody does so yet.</summary>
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
        if (_locale == null)
        {
            if (!unlocalizeText)
                RawSetText("");
            return;
        }
        LstringChange();
        _locale.Subscribe(this);
        Locale.Subscribe(this);
    }

    void Unsetup()
    {
        _isSetUp = false;
        _locale?.Unsubscribe(this);
        Locale.Unsubscribe(this);
    }

    /// <summary>The label keeps its size meanwhile, and its tags stay whole.</summary>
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
