namespace Corvane.Gui.Shell;

/// <summary>The gift for a new level. It looks like a chest until it is opened, and then shows its contents.</summary>
sealed class LevelUpGift : UIComponent
{
    readonly Panel _wrapping = new();
    readonly Image _chest = Icons.Image("chapter8Chest", 150);
    readonly Grid _grid = new() { Align = new(.5f), AlignsLastRow = true };
    readonly Panel _contents;
    ItemStack[] _stacks = [];

    /// <summary>Keeps the contents out of the counters until <see cref="Drop"/>, which the screen always calls when it closes. Null at other times.</summary>
    FakeStack? _held;

    public LevelUpGift(LString title)
    {
        _contents = new() { With = [_grid] };
        With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 24 } }];
        _wrapping.Add(Lettering.Plain("", 27, Palette.Mocha).Localized(title).In(Anchor.Top, new(0, 10, 0, 0)), _chest.On(Anchor.Center, y: -16));
        Children = [_wrapping.In(Anchor.Fill), _contents.In(Anchor.Fill)];
    }

    public bool IsEmpty => _stacks.Length == 0;

    /// <summary>Wraps new contents, and adapts the width to them. The counters leave them out until <see cref="Drop"/> is called.</summary>
    /// <param name="isNarrow">Whether the items are always small, so that more cards fit beside the gift.</param>
    public void SetData(ItemStack[] stacks, bool isNarrow)
    {
        _stacks = stacks;
        _held?.Dispose();
        _held = new FakeStack(stacks).Fly();
        Object.Active = !IsEmpty;
        _wrapping.Object.Active = true;
        // At most four large items fit into the gift, side by side. Small ones form up to two rows.
        bool isSmall = isNarrow || stacks.Length > 4;
        var (cell, iconSize, margin) = isSmall ? (new Vector2(98, 104), 72, 10) : (new(122, 150), 104, 26);
        // The closed chest needs the width of one large item or of two small ones.
        int columns = isSmall ? Math.Max(2, (stacks.Length + 1) / 2) : Math.Max(1, stacks.Length);
        _grid.Columns = columns;
        _grid.CellSize = cell;
        _contents.Object.DestroyChildren();
        foreach (var stack in stacks)
            _contents.Object.AddChild(new ItemStackView(iconSize, below: true) { Object = { Active = false } }).SetData(stack);
        Rect.Size = new(columns * cell.X + 2 * margin, UnlockedView.Height);
    }

    public async Task Open()
    {
        SoundConfig.C.dropItem.PlayOnceInUI();
        await _chest.Object.ScaleTo(1.25f, .12f, Ease.OutQuad).InRealTime().Ended;
        _wrapping.Object.Active = false;
        _chest.Object.Scale = Vector3.One;
        foreach (var thing in _contents.Object.Children)
        {
            thing.Active = true;
            thing.Scale = Vector3.Zero;
            thing.ScaleTo(1, .35f, Ease.OutBack).InRealTime();
        }
        await Wait.RealSeconds(.2f);
    }

    /// <summary>Shows the contents flying to the counters. Further calls do nothing.</summary>
    public void Drop()
    {
        if (_held == null)
            return;
        DropSystem.DropFrom(Rect, _stacks, waitDelay: .4f);
        Utils.Take(ref _held)?.Dispose();
    }
}
