namespace Corvane;

/// <summary>Keeps a localized text on a label, in the language of the moment: <c>new LText(Lettering.Plain("", 30)) { text = Orders }</c>.</summary>
public sealed class LText : UIComponent, ILStringListener
{
    LString? _followed;

    public LText(Label label)
    {
        this.label = label;
        label.Object.Add(this);
    }

    public Label label { get; }

    public LString? text
    {
        get;
        set
        {
            if (ReferenceEquals(field, value))
                return;
            field = value;
            if (IsRunning)
                Follow(value);
        }
    }

    public void LstringChange() => label.Text = text?.ToString() ?? "";

    protected override void OnEnable()
    {
        Locale.Subscribe(this);
        Follow(text);
    }

    protected override void OnDisable()
    {
        Locale.Unsubscribe(this);
        _followed?.Unsubscribe(this);
        _followed = null;
    }

    void Follow(LString? shown)
    {
        _followed?.Unsubscribe(this);
        _followed = shown;
        shown?.Subscribe(this);
        LstringChange();
    }
}
