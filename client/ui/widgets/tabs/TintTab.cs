/*
 * Paints one plate behind the text in a colour chosen from the tab's state, lightened while an
 * inactive tab is hovered. UpdateView runs when the tab is enabled, when its state changes and
 * when the button reports a change. Only the first of these sets the colour without a fade.
 */
namespace Corvane.Gui;

/// <summary>A tab with round ends that changes its colour when it is selected. Suitable for a few short texts side by side.</summary>
public sealed class TintTab : Tab
{
    const float TintTime = .1f;

    readonly ShapeImage _graphic = new() { Shape = new PlateShape(Color.White, 34), Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly Label _label = Lettering.Plain("", 28);
    readonly Button _button = new();

    public TintTab()
    {
        _label.MinFontSize = 20;
        text = new LText(_label);
        Rect.PreferredHeight = 68;
        Rect.MinWidth = 120;
        _button.StateChanged = _ => UpdateView(useAnimation: true);
        With = [_button, new Row { Padding = new(30, 0), Align = new(.5f) }];
        // Keeps the row from placing the plate beside the label, so that it can fill the tab
        // behind the text.
        _graphic.Rect.IgnoresLayout = true;
        Children = [_graphic, _label];
    }

    /// <summary>
    /// The setters don't repaint, so a new colour shows at the next UpdateView.
    /// </summary>
    public Color activeColor { get; set; } = Tone.Leaf.Face;
    public Color inactiveColor { get; set; } = Palette.Butter;
    public Color disabledColor { get; set; } = Tone.Off.Light;

    protected override void UpdateView(bool useAnimation)
    {
        var color = state switch
        {
            State.active => activeColor,
            State.inactive when _button.State == ControlState.Hovered => Color.Lerp(inactiveColor, Palette.White, .45f),
            State.inactive => inactiveColor,
            _ => disabledColor,
        };
        _graphic.ColorTo(color, useAnimation ? TintTime : 0).InRealTime();
        _label.Color = state switch
        {
            State.active => Palette.White,
            State.inactive => Palette.Cocoa,
            _ => Tone.Off.Ink,
        };
    }
}
