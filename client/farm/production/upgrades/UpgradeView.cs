namespace Corvane.Gui.Farm;

/// <summary>A card for one kind of upgrade of a factory. It shows the upgrade's steps as a stack of blocks, with the first step at the bottom.</summary>
public sealed class UpgradeView : UIComponent, ISelectableListElement, IDataView<UpgradeViewData>, IPointerDown, IPointerUp
{
    public const float Width = 206, Height = 454;

    /// <summary>How far the card rises while it is selected, in UI units.</summary>
    const float Lift = 14;

    /// <summary>The size of a block, and the gap between two blocks, in UI units.</summary>
    const float BlockWidth = 162, BlockHeight = 62, BlockGap = 6;

    /// <summary>The distance of the lowest block from the lower edge of the card, in UI units.</summary>
    const float Floor = 36;

    static readonly Lkey<int> LockedValue = "Opens when the factory reaches level [0]";

    readonly ShapeImage _card = new();
    readonly Panel _steps = new();
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _value = Lettering.Plain("", 34);

    /// <summary>The explanation above a locked card, which is visible while the player presses the card.</summary>
    Bubble? _tooltip;

    /// <summary>The latest animation that raises or lowers the card.</summary>
    Tween? _move;

    public UpgradeView()
    {
        _card.Add(_steps.In(Anchor.Fill), _icon.Sized(132, 132), _value);
        With = [new TouchArea()];
        Children = [_card.In(Anchor.Fill)];
        this.Sized(Width, Height);
    }

    public enum State
    {
        Default = 0,
        Selected = 1,

        /// <summary>The factory's level is too low for the next step.</summary>
        Locked = 2,

        /// <summary>All steps have been bought.</summary>
        Ready = 3,
    }

    public UpgradeViewData Data { get; private set; } = null!;

    public void SetData(UpgradeViewData data)
    {
        Data = data;
        _icon.Sprite = data.UpgradeData.icon.GetSprite();
        _value.Localized(data.FormatValue);
        _steps.Object.DestroyChildren();
        int steps = data.UpgradeData.MaxSteps;
        for (int step = 0; step < steps; step++)
            AddBlock(step, CreateBlock(step));
        // The icon and the current value are above the stack.
        _icon.On(Anchor.Bottom, y: GetBottom(steps) + 56);
        _value.On(Anchor.Bottom, y: GetBottom(steps) + 142);
        SetState(data.MaxSteps ? State.Ready : data.Locked ? State.Locked : State.Default);
    }

    /// <summary>Raises the card while it is selected. The list can also call this before the card has data.</summary>
    public void SetSelected(bool selected)
    {
        if (Data is { CanUpgrade: true })
            SetState(selected ? State.Selected : State.Default);
    }

    /// <summary>Shows that the player has just bought a step: its block falls onto the stack and covers the one that showed the step's effect.</summary>
    public Tween DropIn(int step)
    {
        var block = CreateBoughtBlock();
        AddBlock(step, block);
        return block.Animate(260, 0, .3f, y => block.Rect.Shift = new(0, y), Ease.InQuad).InRealTime();
    }

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (!Data.Locked)
            return;
        _tooltip = Object.AddChild(Bubble.Tooltip(LockedValue[Data.NeedLevel].ToString()).Over(Width / 2, 6));
    }

    void IPointerUp.OnPointerUp(PointerEvent e) => _tooltip.DestroyObject();

    /// <summary>Creates the block of a step: a check mark if bought, the effect or required level of the next step, or an empty frame for later ones.</summary>
    UIComponent CreateBlock(int step)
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

    void AddBlock(int step, UIComponent block) =>
        _steps.Add(block.Sized(BlockWidth, BlockHeight).In(Anchor.Bottom, new(0, 0, 0, GetBottom(step))));

    /// <summary>Returns the distance between the lower edges of the card and of a step's block.</summary>
    static float GetBottom(int step) => Floor + step * (BlockHeight + BlockGap);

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
