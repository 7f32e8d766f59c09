using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>The tab of a folder above its page: one picture while it is chosen, another while it isn't.</summary>
public sealed class StateTab : Tab
{
    const float Radius = 26;

    readonly ShapeImage _activeState = Back(new(Palette.Butter, Palette.Biscuit, Radius), top: 0);
    readonly ShapeImage _inactiveState = Back(new(Palette.Paper, Palette.Biscuit, Radius), top: 10);
    readonly Panel _content = new() { With = [new Row { Gap = 8, Align = new(.5f) }], Rect = { Anchor = Anchor.Fill, Margins = new(18, 4, 18, 0) } };
    readonly Label _label = Lettering.Plain("", 28);

    public StateTab()
    {
        _label.MinFontSize = 18;
        text = new LText(_label);
        icon = new Image { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(56) }, Object = { Active = false } };
        Rect.Size = new(240, 84);
        With = [new TouchArea()];
        _content.Object.AddChild(icon);
        _content.Object.AddChild(_label);
        Children = [_activeState, _inactiveState, _content];
    }

    public override void SetData(LString caption, Sprite? picture = null)
    {
        base.SetData(caption, picture);
        icon!.Object.Active = icon.Sprite != null;
    }

    protected override void OnEnable()
    {
        OnStateChanged += UpdateView;
        OwnWhileEnabled(() => OnStateChanged -= UpdateView);
        UpdateView();
    }

    protected override void UpdateView()
    {
        bool isActive = state == State.active;
        _activeState.Object.Active = isActive;
        _inactiveState.Object.Active = !isActive;
        _content.Rect.Shift = new(0, isActive ? 0 : -4);
        _label.Color = state switch
        {
            State.active => Palette.Cocoa,
            State.inactive => Palette.Mocha,
            _ => Tone.Off.Lip,
        };
        icon!.Color = Color.White.Fade(state == State.disabled ? .5f : 1);
    }

    static ShapeImage Back(TabShape shape, float top) =>
        new() { Shape = shape, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = new(0, top, 0, 0) } };
}
