namespace Corvane.Kit;

/// <summary>A wooden crate for one kind of good. An open crate shows the good and a number. A closed one has a label with the picture of the good.</summary>
public sealed class Crate : UIComponent
{
    const float Front = .62f;

    readonly string _icon;
    readonly Button _button = new();
    readonly Image _good, _label;
    readonly ShapeImage _ring = new()
    {
        TakesPointers = false,
        Rect = { Anchor = Anchor.Fill, Margins = new(-10, -16, -10, -10) },
        Object = { Active = false }
    };
    readonly ShapeImage _back = new() { Shape = new CrateShape(CrateShape.Layer.Back), TakesPointers = false };
    readonly ShapeImage _lid = new() { Shape = new CrateShape(CrateShape.Layer.Lid), TakesPointers = false };
    readonly ShapeImage _disc = new() { Shape = new PlateShape(Palette.White, 32) { Line = (Palette.Biscuit, 3) }, TakesPointers = false };
    readonly CountPill _count;
    readonly UIComponent _check = Badge.Check(20);

    public Crate(string icon, float width = 136)
    {
        _icon = icon;
        float height = width * 1.02f, front = height * Front;
        Rect.Size = new(width, height);
        _good = Icons.Image(icon, width * .88f);
        _good.Rect.Anchor = Anchor.Bottom with { Pivot = new(.5f) };
        _good.Rect.Position = new(0, height * .78f);
        _label = Icons.Image(icon, 54);
        _disc.Rect.Size = new(64);
        _disc.Rect.Anchor = Anchor.Bottom with { Pivot = new(.5f) };
        _disc.Rect.Position = new(0, front * .54f);
        _disc.Object.AddChild(_label);
        _lid.Rect.Anchor = Anchor.FillBottom;
        _lid.Rect.Size = new(10, 30);
        _lid.Rect.Position = new(0, front - 8);
        _back.Rect.Anchor = Anchor.FillBottom;
        _back.Rect.Size = new(0, height * .2f);
        _back.Rect.Position = new(0, front - 2);
        _count = new(width * .32f, width * .62f);
        _count.Rect.Anchor = Anchor.Bottom with { Pivot = new(.5f) };
        _count.Rect.Position = new(0, front * .5f);
        _check.Rect.Anchor = Anchor.TopRight with { Pivot = new(.5f) };
        _check.Rect.Position = new(-6, -height * .3f);
        With = [_button, new TouchArea()];
        Children =
        [
            _ring,
            _back,
            _good,
            new ShapeImage
            {
                Shape = new CrateShape(CrateShape.Layer.Front),
                TakesPointers = false,
                Rect = { Anchor = Anchor.FillBottom, Size = new(0, front) }
            },
            _lid, _disc, _count, _check,
        ];
        ShowAmount(1);
    }

    public Action? Clicked { get => _button.Clicked; set => _button.Clicked = value; }

    public bool IsChosen
    {
        get;
        set
        {
            field = value;
            _ring.Object.Active = value;
            _ring.Shape = new PlateShape(Tone.Leaf.Light.Fade(.45f), 26) { Line = (Tone.Leaf.Face, 7) };
        }
    }

    /// <summary>Shows up to three different goods, for a crate that accepts any of them.</summary>
    public void ShowMix(IEnumerable<string> icons)
    {
        (float X, float Y)[] heap = [(0, .2f), (-.27f, 0), (.27f, .04f)];
        float width = Rect.Size.X;
        _good.Enabled = false;
        foreach (var (icon, position) in icons.Zip(heap))
        {
            var thing = Icons.Image(icon, width * .54f);
            thing.Rect.Position = new Vector2(position.X, position.Y) * width;
            _good.Object.AddChild(thing);
        }
    }

    /// <summary>Opens the crate and shows how many goods the player has and how many the crate needs.</summary>
    public void ShowNeed(int have, int need)
    {
        Show(isClosed: false, hasGood: true);
        _count.Show(have, need);
    }

    /// <summary>Opens the crate and shows how many goods are in it. With 0, the crate is empty.</summary>
    public void ShowAmount(int amount)
    {
        Show(isClosed: false, hasGood: amount > 0);
        _count.Show($"{amount}");
        _count.Object.Active = amount > 0;
    }

    /// <summary>Opens the crate and shows the good without a number, because the number isn't known yet.</summary>
    public void ShowGood()
    {
        Show(isClosed: false, hasGood: true);
        _count.Object.Active = false;
    }

    /// <summary>Closes the crate. It then shows a label and a check mark.</summary>
    public void Close() => Show(isClosed: true, hasGood: false);

    /// <summary>Drops goods into the crate one after another, and then closes the lid.</summary>
    /// <param name="pieces">The number of goods that fall.</param>
    /// <param name="shut">Called when the lid is closed.</param>
    public void Fill(int pieces, Action shut)
    {
        const float height = 320, seconds = .35f, interval = .12f;
        _good.Object.Active = false;
        for (int i = 0; i < pieces; i++)
        {
            var piece = Icons.Image(_icon, Rect.Size.X * .72f);
            (piece.Rect.Anchor, piece.Rect.Position, piece.Rect.Shift) = (_good.Rect.Anchor, _good.Rect.Position, new(0, height));
            Object.AddChild(piece);
            // The goods fall behind the front of the crate.
            piece.Object.SiblingIndex = _good.Object.SiblingIndex;
            piece.Animate(height, -40, seconds, y => piece.Rect.Shift = new(0, y), Ease.InQuad)
                .InRealTime()
                .After(i * interval)
                .OnEnd(_ => piece.DestroyObject());
        }
        Shut().After(seconds + pieces * interval).OnEnd(_ => shut());
    }

    /// <summary>Drops the lid onto the crate.</summary>
    public Tween Shut() => _lid.Animate(70, 0, .16f, y => _lid.Rect.Shift = new(0, y), Ease.InQuad).InRealTime().OnStart(Close);

    void Show(bool isClosed, bool hasGood)
    {
        _good.Object.Active = hasGood;
        _lid.Object.Active = _disc.Object.Active = _check.Object.Active = isClosed;
        _count.Object.Active = _back.Object.Active = !isClosed;
    }
}
