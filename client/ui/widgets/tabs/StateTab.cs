/*
 * Shows a tab's state by switching between two stacked backgrounds, and by shifting and
 * recolouring the content in front of them. UpdateView derives the whole look from the tab's state
 * and the button's hover state, so it doesn't depend on what was shown before. It runs when the
 * tab is enabled, when its state changes while enabled, and when the button reports a change.
 */
namespace Corvane.Gui;

/// <summary>A tab like that of a folder, above its page. It looks different while it is selected.</summary>
public sealed class StateTab : Tab
{
    const float Radius = 26;

    /// <summary>
    /// Must stay first, because static fields are initialised in textual order and the other two
    /// shapes copy this one, changing only the face.
    /// </summary>
    static readonly TabShape ActiveShape = new(Palette.Butter, Palette.Biscuit, Radius),
        InactiveShape = ActiveShape with { Face = Palette.Paper },
        HoveredShape = ActiveShape with { Face = Palette.White };

    // The two backgrounds, of which one is visible. While the tab isn't selected, it is lower, and so is its content.
    readonly ShapeImage _activeState = CreateBack(ActiveShape, top: 0), _inactiveState = CreateBack(InactiveShape, top: 10);
    readonly Panel _content;
    readonly Label _label = Lettering.Plain("", 28);
    readonly Button _button = new();

    public StateTab()
    {
        _label.MinFontSize = 18;
        text = new LText(_label);
        icon = new Image { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(56) }, Object = { Active = false } };
        _content = new()
        {
            With = [new Row { Gap = 8, Align = new(.5f) }],
            Rect = { Anchor = Anchor.Fill, Margins = new(28, 4, 28, 0) },
            Children = [icon, _label]
        };
        Rect.Size = new(264, 84);
        _button.StateChanged = _ => UpdateView(useAnimation: true);
        With = [_button, new TouchArea()];
        Children = [_activeState, _inactiveState, _content];
    }

    public override void SetData(LString caption, Sprite? picture = null)
    {
        base.SetData(caption, picture);
        // Checks the sprite instead of the picture, because a null picture keeps an earlier icon,
        // which must stay visible.
        icon!.Object.Active = icon.Sprite != null;
    }

    protected override void UpdateView(bool useAnimation)
    {
        // Hovering counts only while the tab is inactive, so a selected or disabled tab keeps its
        // look under the pointer.
        bool isActive = state == State.active, isHovered = state == State.inactive && _button.State == ControlState.Hovered;
        _activeState.Object.Active = isActive;
        _inactiveState.Object.Active = !isActive;
        _inactiveState.Shape = isHovered ? HoveredShape : InactiveShape;
        _content.Rect.Shift = new(0, isActive ? 0 : -4);
        (_label.Color, icon!.Color) = state switch
        {
            State.active => (Palette.Cocoa, Color.White),
            State.inactive => (Palette.Mocha, Color.White),
            _ => (Palette.Mocha.Fade(.55f), Color.White.Fade(.5f)),
        };
    }

    static ShapeImage CreateBack(TabShape shape, float top) =>
        new() { Shape = shape, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = new(0, top, 0, 0) } };
}
