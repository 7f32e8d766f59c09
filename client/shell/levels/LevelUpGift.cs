namespace Corvane.Gui.Shell;

/// <summary>The gift for a new level. It looks like a chest until it is opened, and then shows its contents.</summary>
sealed class LevelUpGift : UIComponent
{
    /// <summary>The highest number of items in a single row. More items need two rows.</summary>
    const int MostInLine = 4;

    /// <summary>The size of one item including its number, in UI units: in two rows, and in a single row.</summary>
    static readonly Vector2 NarrowCell = new(98, 104), WideCell = new(122, 150);

    readonly Panel _wrapped = new();
    readonly Image _chest = Icons.Image("chapter8Chest", 150);
    Panel? _things;
    ItemStack[] _stacks = [];
    FakeStack? _held;

    public LevelUpGift(LString title)
    {
        With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 24 } }];
        _wrapped.Add(Lettering.Plain("", 27, Palette.Mocha).Localized(title).In(Anchor.Top, new(0, 10, 0, 0)), _chest.On(Anchor.Center, y: -16));
        Children = [_wrapped.In(Anchor.Fill)];
    }

    public bool IsEmpty => _stacks.Length == 0;

    /// <param name="isNarrow">Whether to use two rows, so that more cards fit beside the gift.</param>
    public void SetData(ItemStack[] stacks, bool isNarrow)
    {
        _stacks = stacks;
        Object.Active = !IsEmpty;
        _things?.DestroyObject();
        isNarrow |= stacks.Length > MostInLine;
        int columns = isNarrow ? Math.Max(2, (stacks.Length + 1) / 2) : Math.Max(1, stacks.Length);
        var cell = isNarrow ? NarrowCell : WideCell;
        _things = new Panel { With = [new Grid { Columns = columns, CellSize = cell, Align = new(.5f), AlignsLastRow = true }] };
        this.Add(_things.In(Anchor.Fill));
        foreach (var stack in stacks)
            _things.Object.AddChild(new ItemStackView(isNarrow ? 72 : 104, below: true) { Object = { Active = false } }).SetData(stack);
        _wrapped.Object.Active = true;
        Rect.Size = new(columns * cell.X + (isNarrow ? 20 : 52), 214);
    }

    /// <summary>Makes the counters leave out the contents of the gift until <see cref="Drop"/> is called.</summary>
    public void Hold()
    {
        _held?.Dispose();
        _held = new FakeStack(_stacks).Fly();
    }

    public async Task Open()
    {
        SoundConfig.C.dropItem.PlayOnceInUI();
        await _chest.Object.ScaleTo(1.25f, .12f, Ease.OutQuad).InRealTime().Ended;
        _wrapped.Object.Active = false;
        _chest.Object.Scale = Vector3.One;
        foreach (var thing in _things!.Object.Children)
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
        _held.Dispose();
        _held = null;
    }
}
