namespace Corvane.Gui;

/// <summary>A tab like that of a folder, above its page. It looks different while it is selected.</summary>
public sealed class StateTab : Tab
{
    const float Radius = 26;

    static readonly TabShape Open = new(Palette.Butter, Palette.Biscuit, Radius),
        Closed = Open with { Face = Palette.Paper },
        Hovered = Open with { Face = Palette.White };

    readonly ShapeImage _activeState = Back(Open, top: 0), _inactiveState = Back(Closed, top: 10);
    readonly Button _button = new();
    readonly Panel _content = new() { With = [new Row { Gap = 8, Align = new(.5f) }], Rect = { Anchor = Anchor.Fill, Margins = new(28, 4, 28, 0) } };
    readonly Label _label = Lettering.Plain("", 28);

    public StateTab()
    {
        _label.MinFontSize = 18;
        text = new LText(_label);
        icon = new Image { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(56) }, Object = { Active = false } };
        Rect.Size = new(264, 84);
        _button.StateChanged = _ => UpdateView(useAnimation: true);
        With = [_button, new TouchArea()];
        _content.Object.AddChild(icon);
        _content.Object.AddChild(_label);
        Children = [_activeState, _inactiveState, _content];
    }

    public override void SetData(LString caption, Sprite? picture = null)
    {
        base.SetData(caption, picture);
        icon!.Object.Active = icon.Sprite != null;
    }

    protected override void UpdateView(bool useAnimation)
    {
        bool isActive = state == State.active;
        _activeState.Object.Active = isActive;
        _inactiveState.Object.Active = !isActive;
        _inactiveState.Shape = state == State.inactive && _button.State == ControlState.Hovered ? Hovered : Closed;
        _content.Rect.Shift = new(0, isActive ? 0 : -4);
        _label.Color = state switch
        {
            State.active => Palette.Cocoa,
            State.inactive => Palette.Mocha,
            _ => Palette.Mocha.Fade(.55f),
        };
        icon!.Color = Color.White.Fade(state == State.disabled ? .5f : 1);
    }

    static ShapeImage Back(TabShape shape, float top) =>
        new() { Shape = shape, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = new(0, top, 0, 0) } };
}
