namespace Corvane;

/// <summary>Lies over a text while that doesn't fit its place. A click on it tells more.</summary>
public sealed class LTextOverlapDetector : UIComponent, IPointerClick, ILateUpdate
{
    /// <summary>Rounding may cost that much.</summary>
    const float Tolerance = .5f;

    readonly LTextBase _textArea;
    readonly Image _highlight = new() { Color = new(1, 0, .3f, .35f), Rect = { Anchor = Anchor.Fill, Margins = 0 }, Object = { Active = false } };

    public LTextOverlapDetector(LTextBase textArea)
    {
        _textArea = textArea;
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        Rect.IgnoresLayout = true;
        Children = [_highlight];
    }

    public bool textDoesNotFit { get; private set; }

    /// <summary>Measures the text as it is shown, after it was shrunk.</summary>
    public void CheckTextOverlap()
    {
        var label = _textArea.label;
        float scale = label.FittedFontSize / label.FontSize;
        var needs = label.Measure(label.Rect.Width / scale) * scale;
        textDoesNotFit = label.Text != "" && (needs.Y > label.Rect.Height + Tolerance || needs.X > label.Rect.Width + Tolerance);
    }

    /// <summary>Not in the middle of drawing, when texts are measured.</summary>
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
