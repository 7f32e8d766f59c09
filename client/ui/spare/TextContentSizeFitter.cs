using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Makes a text that breaks into lines as narrow as the widest of them, so that the bubble around it fits closely.</summary>
public sealed class TextContentSizeFitter : UIComponent
{
    readonly Label _text;
    readonly float _maxWidth;

    /// <param name="text">Whose width it sets, also when it changes.</param>
    /// <param name="maxWidth">Where lines break.</param>
    public TextContentSizeFitter(Label text, float maxWidth)
    {
        (_text, _maxWidth) = (text, maxWidth);
        text.Wraps = true;
        text.Rebuilt += UpdateLayout;
        text.Object.Add(this);
    }

    public void UpdateLayout() => _text.FitWidth(_maxWidth);

    protected override void OnEnable() => UpdateLayout();
}
