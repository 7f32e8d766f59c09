using Corvane.Kit;

namespace Corvane.Gui.Farm;

/// <summary>One kind of upgrade: what it has brought so far, and what the next step adds.</summary>
public sealed class UpgradeView : UIComponent, ISelectableListElement, IDataView<UpgradeViewData>, IPointerDown, IPointerUp
{
    static readonly Lkey<int> LockedValue = "Unlock by upgrading factory to level [0]";

    readonly ShapeImage _card = new();
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(104), Position = new(0, 34) } };
    readonly Label _value = Lettering.Plain("", 32), _level = Lettering.Plain("", 25, Tone.Off.Ink);
    readonly Badge _profit = new("", Tone.Leaf) { Rect = { Anchor = Anchor.TopRight with { Pivot = new(.5f) }, Position = new(-18, -12) } };
    readonly UIComponent _ready = Badge.Check(24);
    Bubble? _tooltip;

    public UpgradeView()
    {
        _value.Rect.Anchor = _level.Rect.Anchor = Anchor.Bottom;
        _value.Rect.Position = new(0, 22);
        _level.Rect.Position = new(0, 62);
        _ready.Rect.Anchor = Anchor.TopRight with { Pivot = new(.5f) };
        _ready.Rect.Position = new(-14, -12);
        Rect.Size = new(170, 208);
        With = [_card, new TouchArea()];
        Children = [_icon, _value, _level, _profit, _ready];
    }

    public enum State
    {
        Default = 0,
        Selected = 1,
        Locked = 2,

        /// <summary>There are no more steps.</summary>
        Ready = 3,
    }

    /// <summary>It was given some.</summary>
    public UpgradeViewData Data { get; private set; } = null!;

    public void SetData(UpgradeViewData data)
    {
        Data = data;
        _icon.Sprite = data.UpgradeData.icon.GetSprite();
        _value.Localized(data.FormatValue);
        _profit.Localized(data.FormatStep);
        _level.Localized(GlobalKeys.LevelNumber[data.NeedLevel]);
        SetState(data.MaxSteps ? State.Ready : data.Locked ? State.Locked : State.Default);
    }

    public void SetSelected(bool selected)
    {
        if (Data is { CanUpgrade: true })
            SetState(selected ? State.Selected : State.Default);
    }

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (!Data.Locked)
            return;
        _tooltip = Bubble.Tooltip(LockedValue[Data.NeedLevel].ToString());
        _tooltip.Rect.Anchor = Anchor.Top with { Pivot = new(.5f, 0) };
        _tooltip.Rect.Position = new(0, 20);
        Object.AddChild(_tooltip);
    }

    void IPointerUp.OnPointerUp(PointerEvent e) => _tooltip.DestroyObject();

    void SetState(State state)
    {
        _card.Shape = new BlockShape(
            state == State.Locked ? Tone.Off : new(Palette.White, Palette.White, state == State.Selected ? Tone.Leaf.Lip : Palette.Crust, Palette.Cocoa), 26, 7)
        {
            Ring = state == State.Selected ? Tone.Leaf.Face : null,
        };
        _icon.Material = state == State.Locked ? Grey.Material : null;
        _level.Object.Active = state == State.Locked;
        _profit.Object.Active = state is State.Default or State.Selected;
        _ready.Object.Active = state == State.Ready;
    }
}
