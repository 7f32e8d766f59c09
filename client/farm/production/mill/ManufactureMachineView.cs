namespace Corvane.Gui.Farm;

/// <summary>The tray of a mill, with a hole for each grain that a sack of feed needs. When all holes are filled, the mill produces a sack.</summary>
public sealed class ManufactureMachineView : UIComponent
{
    /// <summary>The time in which new grains fill the holes of the tray, in seconds.</summary>
    public const float FillTime = .4f;

    /// <summary>The size of the tray, and the height of its front edge below the holes, in UI units.</summary>
    const float Width = 276, Height = 212, Lip = 8;
    const float SackSize = 136;

    static readonly PlateShape Empty = new(Palette.Wood.Lip, 27);
    static readonly PlateShape Grain = new(Tone.Honey.Face, 27) { Line = (Tone.Honey.Lip, 4), HasShadow = true };
    static readonly PlateShape ExpectedGrain = new(Color.Hex(0xFFE9AE), 27) { Line = (Tone.Leaf.Face, 6) };

    readonly Panel _tray = new() { With = [new BlockShape(Palette.Wood, 24, Lip).Drawn()] };
    readonly List<ShapeImage> _holes = [];
    readonly Image _sack = Icons.Image("feed", SackSize);
    readonly Label _count = Lettering.Plain("", 30, Palette.Mocha);
    readonly Badge _predictTooltip = new("", Tone.Leaf, 24);

    /// <summary>The number of grains in the mill.</summary>
    int _fill;

    /// <summary>The number of grains that are visible. During an animation, it differs from <see cref="_fill"/>.</summary>
    int _shown;

    /// <summary>The number of grains that the player would add with the crop under the pointer.</summary>
    int _expected;

    public ManufactureMachineView()
    {
        var output = new Panel { Children = [_sack, _predictTooltip.On(Anchor.TopRight, 24, 2), _count.On(Anchor.Bottom, y: -20)] };
        With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 30 } }];
        Children =
        [
            _tray.Sized(Width, Height).In(Anchor.Left, new(20, 0, 0, 10)),
            new Glyph("next", 44) { Color = Palette.Crust }.On(Anchor.Left, 320, 5),
            output.Sized(SackSize, SackSize).In(Anchor.Right, new(0, 0, 0, 34))
        ];
    }

    /// <summary>The picture of the sack, from which finished feed flies to the shelf.</summary>
    public UIComponent DropPoint => _sack;

    /// <summary>The tray itself, which shows how many grains are still missing.</summary>
    public UIComponent Tray => _tray;

    /// <summary>Adapts the tray to a mill. Until the next call of <see cref="OnRefresh"/>, the tray still shows the grains of the previous one.</summary>
    public void Setup(ManufactureData.Manufacture settings)
    {
        _sack.Sprite = settings.RewardItem?.icon.GetSprite();
        if (_holes.Count != settings.capacity)
            CreateHoles(settings.capacity);
        ClearPredictions();
    }

    /// <summary>Shows the current number of grains.</summary>
    /// <param name="isDone">Whether a sack was finished since the last call. The animation then fills the whole tray before it shows the new number.</param>
    public void OnRefresh(int fill, bool isDone, bool animate)
    {
        Object.KillTweens();
        _fill = fill;
        _count.Text = $"{fill}/{_holes.Count}";
        if (animate && isDone)
            FinishSack();
        else if (animate && fill != _shown)
            Roll(fill);
        else
            Show(fill);
    }

    /// <summary>Marks the holes of the tray that a crop would fill if the player added it.</summary>
    public void PredictBars(int grains, int sacks)
    {
        _expected = grains;
        _predictTooltip.Text = $"+{sacks}";
        _predictTooltip.Object.Active = sacks > 0;
        Paint();
    }

    public void ClearPredictions() => PredictBars(0, 0);

    /// <summary>Creates the holes in rows that fill the tray. The first ones are in the bottom row, because the tray is filled upwards.</summary>
    void CreateHoles(int count)
    {
        const float Gap = 10;
        _holes.Clear();
        // The holes should be as large as possible. One mill has 12 of them, the other one 28.
        int rows = count > 16 ? 4 : 3, columns = (count + rows - 1) / rows;
        var cell = new Vector2(Width - Gap, Height - Gap - Lip) / new Vector2(columns, rows);
        float size = MathF.Min(cell.X, cell.Y) - MathF.Min(Gap, cell.X * .16f);
        for (int i = 0; i < count; i++)
        {
            var (row, column) = Math.DivRem(i, columns);
            var fromCentre = cell * new Vector2(column + .5f - columns / 2f, row + .5f - rows / 2f);
            _holes.Add(new ShapeImage { TakesPointers = false }.Sized(size, size).On(Anchor.Center, fromCentre.X, fromCentre.Y));
        }
        _tray.Refill(_holes);
    }

    /// <summary>Fills the whole tray, then empties it and adds the grains that the mill already has for the next sack.</summary>
    void FinishSack() => Roll(_holes.Count).OnEnd(finished =>
    {
        if (!finished)
            return;
        _sack.Pulse();
        Show(0);
        Roll(_fill);
    });

    /// <summary>Adds grains to the tray, one after the other, until it contains the given number.</summary>
    Tween Roll(int to) => this.Animate(_shown, to, FillTime, grains => Show((int)grains), Ease.Linear).InRealTime();

    void Show(int grains)
    {
        for (int i = _shown; i < grains; i++)
            _holes[i].Pop();
        _shown = grains;
        Paint();
    }

    void Paint()
    {
        for (int i = 0; i < _holes.Count; i++)
        {
            bool isExpected = i >= _fill && i < _fill + _expected;
            _holes[i].Shape = i < _shown ? Grain : isExpected ? ExpectedGrain : Empty;
        }
    }
}
