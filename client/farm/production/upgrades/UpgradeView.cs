namespace Corvane.Gui.Farm;

/// <summary>One kind of upgrade for a factory. Shows its steps as a stack of blocks, with the first step at the bottom.</summary>
public sealed class UpgradeView : UIComponent, ISelectableListElement, IDataView<UpgradeViewData>, IPointerDown, IPointerUp
{
    public const float Width = 206, Height = 454;

    /// <summary>How far the card rises while it is selected, in UI units.</summary>
    const float Lift = 14;

    /// <summary>The height of a block, the height of a step including the gap above its block, and the margins of the stack, in UI units.</summary>
    const float Block = 62, Step = 68, Floor = 30, Side = 22;

    static readonly Lkey<int> LockedValue = "Opens when the factory reaches level [0]";

    readonly ShapeImage _card = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly Panel _steps = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(132) } };
    readonly Label _value = Lettering.Plain("", 34);
    Bubble? _tooltip;
    Tween? _move;

    public UpgradeView()
    {
        _card.Add(_steps, _icon, _value);
        Rect.Size = new(Width, Height);
        With = [new TouchArea()];
        Children = [_card];
    }

    public enum State
    {
        Default = 0,
        Selected = 1,
        Locked = 2,

        /// <summary>All steps have been bought.</summary>
        Ready = 3,
    }

    /// <summary>The upgrade and its state, as last passed to <see cref="SetData"/>.</summary>
    public UpgradeViewData Data { get; private set; } = null!;

    public void SetData(UpgradeViewData data)
    {
        Data = data;
        _icon.Sprite = data.UpgradeData.icon.GetSprite();
        _value.Localized(data.FormatValue);
        _steps.Object.DestroyChildren();
        int most = data.UpgradeData.MaxSteps;
        for (int step = 0; step < most; step++)
            Stack(CreateStep(step), step);
        _icon.Around(Width / 2, TopOf(most) - 62);
        _value.Around(Width / 2, TopOf(most) - 148);
        SetState(data.MaxSteps ? State.Ready : data.Locked ? State.Locked : State.Default);
    }

    public void SetSelected(bool selected)
    {
        if (Data is { CanUpgrade: true })
            SetState(selected ? State.Selected : State.Default);
    }

    /// <summary>Shows that a step was just bought: its block falls onto those of the earlier steps.</summary>
    /// <remarks>Call it before <see cref="SetData"/>, while <see cref="Data"/> still has the number of steps before the purchase.</remarks>
    public Tween DropIn()
    {
        var block = CreateBoughtBlock();
        Stack(block, Data.Steps);
        return block.Animate(260, 0, .3f, y => block.Rect.Shift = new(0, y), Ease.InQuad).InRealTime();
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

    /// <summary>Creates the block of a step: a check mark if bought, the effect or required level of the next step, or an empty frame for later ones.</summary>
    UIComponent CreateStep(int step)
    {
        if (step < Data.Steps)
            return CreateBoughtBlock();
        if (step > Data.Steps)
            return (new PlateShape(Color.Clear, 16) { Line = (Palette.Biscuit, 4), IsDashed = true }).Drawn();
        return Data.Locked
            ? CreateBlock(Tone.Off, Lettering.Plain("", 26, Tone.Off.Ink).Localized(GlobalKeys.LevelNumber[Data.NeedLevel]))
            : CreateBlock(Tone.Honey, Lettering.Outlined("", 34, Tone.Honey.Ink).Localized(Data.FormatStep));
    }

    static Panel CreateBoughtBlock() => CreateBlock(Tone.Leaf, new Glyph("check", 34) { Drop = Tone.Leaf.Ink });

    static Panel CreateBlock(Tone tone, UIComponent sign) => new()
    {
        With =
        [
            new ShapeImage { Shape = new BlockShape(tone, 16, 8) { HasShadow = false }, TakesPointers = false },
            new Row { Align = new(.5f), Padding = new(0, 0, 0, 8) }
        ],
        Children = [sign],
    };

    /// <summary>Adds the block of a step on top of the earlier steps.</summary>
    void Stack(UIComponent block, int step) => _steps.Add(block.At(Side, TopOf(step + 1), Width - 2 * Side, Block));

    /// <summary>Returns the distance between the upper edges of the card and of a stack of blocks.</summary>
    static float TopOf(int steps) => Height - Floor - steps * Step;

    void SetState(State state)
    {
        bool isSelected = state == State.Selected;
        var tone = isSelected ? Palette.Card with { Lip = Tone.Leaf.Lip } : Palette.Card;
        _card.Shape = new BlockShape(tone, 30, 8) { Ring = isSelected ? Tone.Leaf.Face : null };
        _icon.Material = state == State.Locked ? Grey.Material : null;
        _move?.Kill();
        _move = this.Animate(_card.Rect.Shift.Y, isSelected ? Lift : 0, .12f, y => _card.Rect.Shift = new(0, y), Ease.OutCubic).InRealTime();
    }
}
