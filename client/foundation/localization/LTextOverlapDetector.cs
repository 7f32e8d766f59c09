namespace Corvane;

/// <summary>Marks a text that is too long for its label. A click on the mark shows details. For developers.</summary>
public sealed class LTextOverlapDetector : UIComponent, IPointerClick, ILateUpdate
{
    /// <summary>How far a text may exceed its label because of rounding, in UI units.</summary>
    const float Tolerance = .5f;

    readonly LTextBase _textArea;
    readonly Image _highlight = new() { Color = new(1, 0, .3f, .35f), Rect = { Anchor = Anchor.Fill, Margins = 0 }, Object = { Active = false } };

    public LTextOverlapDetector(LTextBase textArea)
    {
        _textArea = textArea;
        this.In(Anchor.Fill);
        Rect.IgnoresLayout = true;
        Children = [_highlight];
    }

    public bool textDoesNotFit { get; private set; }

    /// <summary>Updates <see cref="textDoesNotFit"/>. If the label has reduced the font size, the smaller text is measured.</summary>
    public void CheckTextOverlap()
    {
        var label = _textArea.label;
        float scale = label.FittedFontSize / label.FontSize;
        var needs = label.Measure(label.Rect.Width / scale) * scale;
        textDoesNotFit = label.Text != "" && (needs.Y > label.Rect.Height + Tolerance || needs.X > label.Rect.Width + Tolerance);
    }

    /// <summary>Shows the mark if the text is too long, or hides it. <see cref="CheckTextOverlap"/> can't do this, because it runs during the layout.</summary>
    public void LateUpdate() => _highlight.Object.Active = textDoesNotFit;

    void IPointerClick.OnPointerClick(PointerEvent e) => LocalizationUtils.ShowNotFittingTextWindow(_textArea);

    protected override void OnEnable()
    {
        _textArea.OnTypeEffectComplete += CheckTextOverlap;
        _textArea.OnTextUpdate += CheckTextOverlap;
        CheckTextOverlap();
    }

    protected override void OnDisable()
    {
        _textArea.OnTypeEffectComplete -= CheckTextOverlap;
        _textArea.OnTextUpdate -= CheckTextOverlap;
    }
}
