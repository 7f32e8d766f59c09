namespace Corvane.Kit;

/// <summary>A wooden crate for one kind of good. An open crate shows the good and a number. A closed one has a label with the picture of the good.</summary>
public sealed class Crate : UIComponent
{
    readonly string _icon;
    readonly Button _button = new();
    readonly Image _good;
    readonly ShapeImage _ring = new PlateShape(Tone.Leaf.Light.Fade(.45f), 26) { Line = (Tone.Leaf.Face, 7) }.Drawn();
    readonly ShapeImage _back = new CrateBackShape().Drawn();
    readonly ShapeImage _lid = new CrateLidShape().Drawn();
    readonly ShapeImage _label = new PlateShape(Palette.White, 32) { Line = (Palette.Biscuit, 3) }.Drawn();
    readonly CountPill _count;
    readonly UIComponent _check = Badge.Check(20);

    /// <param name="icon">The name of the good's picture.</param>
    /// <param name="width">The width in UI units. The heights of the label and the lid are fixed. They fit crates from 110 to 180.</param>
    public Crate(string icon, float width = 136)
    {
        // The front covers the lower part of the height. Above it, the goods and the back of the open crate are visible. The label and the number are
        // in the middle of the front.
        float height = width * 1.02f, front = height * .62f;
        _icon = icon;
        _good = Icons.Image(icon, width * .88f);
        _count = new(width * .32f, width * .62f);
        _label.Add(Icons.Image(icon, 54));
        _ring.Object.Active = false;
        Rect.Size = new(width, height);
        With = [_button, new TouchArea()];
        Children =
        [
            _ring.In(Anchor.Fill, new(-10, -16, -10, -10)),
            _back.Sized(height: height * .2f).In(Anchor.FillBottom, new(0, 0, 0, front - 2)),
            _good.On(Anchor.Bottom, y: height * .78f),
            new CrateFrontShape().Drawn().Sized(height: front).In(Anchor.FillBottom),
            _lid.Sized(height: 30).In(Anchor.FillBottom, new(-5, 0, -5, front - 8)),
            _label.Sized(64, 64).On(Anchor.Bottom, y: front * .54f),
            _count.On(Anchor.Bottom, y: front * .5f),
            _check.On(Anchor.TopRight, 6, height * .3f),
        ];
        ShowAmount(1);
    }

    public Action? Clicked { get => _button.Clicked; set => _button.Clicked = value; }

    /// <summary>Whether there is a green frame around the crate.</summary>
    public bool IsChosen { get => _ring.Object.Active; set => _ring.Object.Active = value; }

    /// <summary>Shows up to three different goods instead of one, for a crate that accepts any of them.</summary>
    /// <remarks>The label of the closed crate and <see cref="Fill"/> still show the single good.</remarks>
    public void ShowMix(IEnumerable<string> icons)
    {
        Vector2[] heap = [new(0, .2f), new(-.27f, 0), new(.27f, .04f)];
        float width = Rect.Size.X;
        _good.Enabled = false;
        _good.Refill(icons.Zip(heap, (icon, position) => Icons.Image(icon, width * .54f).On(Anchor.Center, position.X * width, position.Y * width)));
    }

    /// <summary>Opens the crate and shows how many goods the player has and how many the crate needs.</summary>
    public void ShowNeed(int have, int need)
    {
        Show(isClosed: false, hasGood: true, hasCount: true);
        _count.Show(have, need);
    }

    /// <summary>Opens the crate and shows how many goods are in it. With 0, the crate is empty.</summary>
    public void ShowAmount(int amount)
    {
        Show(isClosed: false, hasGood: amount > 0, hasCount: amount > 0);
        _count.Show($"{amount}");
    }

    /// <summary>Opens the crate and shows the good without a number, because the number isn't known yet.</summary>
    public void ShowGood() => Show(isClosed: false, hasGood: true);

    /// <summary>Closes the crate without an animation. It then shows a label and a check mark.</summary>
    public void Close() => Show(isClosed: true, hasGood: false);

    /// <summary>Drops goods into the crate one after another, and then the lid (<see cref="Shut"/>). The crate must be open.</summary>
    /// <param name="pieces">The number of goods that fall.</param>
    /// <param name="shut">Called when the lid is closed.</param>
    public void Fill(int pieces, Action shut)
    {
        // Each piece falls from above the crate to a point behind its front, in UI units from the usual position of the good.
        const float from = 320, to = -40, seconds = .35f, interval = .12f;
        _good.Object.Active = false;
        for (int i = 0; i < pieces; i++)
        {
            var piece = Icons.Image(_icon, Rect.Size.X * .72f);
            piece.Rect.Anchor = _good.Rect.Anchor;
            piece.Rect.Position = _good.Rect.Position;
            piece.Rect.Shift = new(0, from);
            Object.AddChild(piece);
            piece.Object.SiblingIndex = _good.Object.SiblingIndex;
            piece.Animate(from, to, seconds, y => piece.Rect.Shift = new(0, y), Ease.InQuad)
                .InRealTime()
                .After(i * interval)
                .OnEnd(_ => piece.DestroyObject());
        }
        Shut().After(seconds + pieces * interval).OnEnd(_ => shut());
    }

    /// <summary>Drops the lid onto the crate in an animation.</summary>
    public Tween Shut() => _lid.Animate(70, 0, .16f, y => _lid.Rect.Shift = new(0, y), Ease.InQuad).InRealTime().OnStart(Close);

    void Show(bool isClosed, bool hasGood, bool hasCount = false)
    {
        _good.Object.Active = hasGood;
        _lid.Object.Active = isClosed;
        _label.Object.Active = isClosed;
        _check.Object.Active = isClosed;
        _count.Object.Active = hasCount;
        _back.Object.Active = !isClosed;
    }
}
