namespace Corvane;

/// <summary>Reduces the font size of a label in Asian languages, whose characters are denser. Can also change the line spacing.</summary>
public sealed class LTextAsianScaler : UIComponent, ILStringListener
{
    readonly Label _label;

    /// <param name="text">The text to scale. Its current font size is used for all languages that aren't Asian.</param>
    public LTextAsianScaler(LText text)
    {
        _label = text.label;
        normalSize = (int)MathF.Round(_label.FontSize);
        asianSize = (int)MathF.Ceiling(_label.FontSize * .8f);
        normalLineSpacing = _label.LineSpacing;
        asianLineSpacing = MathF.Max(_label.LineSpacing, .8f);
        text.Object.Add(this);
    }

    public int normalSize { get; init; }
    public int asianSize { get; init; }
    public float normalLineSpacing { get; init; }
    public float asianLineSpacing { get; init; }

    public void LstringChange() => UpdateParameters();

    public void UpdateParameters()
    {
        bool isAsian = Locale.current is { isAsian: true };
        _label.FontSize = isAsian ? asianSize : normalSize;
        _label.LineSpacing = isAsian ? asianLineSpacing : normalLineSpacing;
    }

    protected override void OnEnable()
    {
        UpdateParameters();
        Locale.Subscribe(this);
    }

    protected override void OnDisable() => Locale.Unsubscribe(this);
}
