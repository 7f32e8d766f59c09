namespace Corvane.Kit;

/// <summary>A wooden crate for one kind of good. An open crate shows the good and a number. A closed one has a label with the picture of the good.</summary>
/// <remarks>A new crate is open and shows the number 1.</remarks>
public sealed class Crate : UIComponent
{
    readonly string _icon;
    readonly Button _button = new();
    readonly ShapeImage _ring = new PlateShape(Tone.Leaf.Light.Fade(.45f), 26) { Line = (Tone.Leaf.Face, 7) }.Drawn();

    /// <summary>What is behind the front of an open crate: the crate's back and the goods.</summary>
    readonly Panel _inside = new(), _goods = new();
    readonly CountPill _count;

    /// <summary>What is in front of a closed crate: its lid, the label and a check mark.</summary>
    readonly Panel _cover = new();
    readonly ShapeImage _lid = new CrateLidShape().Drawn();

    /// <param name="icon">The name of the good's picture.</param>
    /// <param name="width">The width in UI units. The heights of the label and the lid are fixed. They fit crates from 110 to 180.</param>
    public Crate(string icon, float width = 136)
    {
        // Most measures are shares of the width or height, so that crates of all sizes look alike.
        // The front covers the lower part of the crate. Above it, the upper parts of the goods are visible.
        float height = width * 1.02f, frontHeight = height * .62f;
        _icon = icon;
        _count = new(height: width * .32f, minWidth: width * .62f);
        Rect.Size = new(width, height);
        BuildInside(frontHeight);
        BuildCover(frontHeight);
        With = [_button, new TouchArea()];
        // From back to front.
        Children =
        [
            _ring.In(Anchor.Fill, new(-10, -16, -10, -10)),
            _inside.In(Anchor.Fill),
            new CrateFrontShape().Drawn().Sized(height: frontHeight).In(Anchor.FillBottom),
            _count.On(Anchor.Bottom, y: frontHeight * .5f),
            _cover.In(Anchor.Fill)
        ];
        IsChosen = false;
        ShowAmount(1);
    }

    public Action? Clicked { get => _button.Clicked; set => _button.Clicked = value; }

    /// <summary>Whether there is a green frame around the crate.</summary>
    public bool IsChosen { get => _ring.Object.Active; set => _ring.Object.Active = value; }

    /// <summary>Opens the crate and shows the good with this number. With 0, the crate is empty.</summary>
    public void ShowAmount(int amount)
    {
        Open(hasGoods: amount > 0, hasCount: amount > 0);
        _count.Show($"{amount}");
    }

    /// <summary>Opens the crate and shows how many goods the player has and how many the crate needs.</summary>
    public void ShowNeed(int have, int need)
    {
        Open(hasGoods: true, hasCount: true);
        _count.Show(have, need);
    }

    /// <summary>Opens the crate and shows the good without a number, because the number isn't known yet.</summary>
    public void ShowGood() => Open(hasGoods: true, hasCount: false);

    /// <summary>Shows up to three different goods instead of one, for a crate that accepts any of them.</summary>
    /// <remarks>The label of the closed crate and <see cref="Fill"/> still use the picture from the constructor, such as a symbol for any good.</remarks>
    public void ShowMix(IEnumerable<string> icons)
    {
        // The positions of the pictures' centres, relative to the width of the crate. One good lies on two others.
        Vector2[] heap = [new(0, .2f), new(-.27f, 0), new(.27f, .04f)];
        float width = Rect.Size.X;
        _goods.Refill(icons.Zip(heap, (icon, position) => Icons.Image(icon, width * .54f).On(Anchor.Center, position.X * width, position.Y * width)));
    }

    /// <summary>Closes the crate without an animation. It then shows a label and a check mark.</summary>
    public void Close()
    {
        _inside.Object.Active = _count.Object.Active = false;
        _cover.Object.Active = true;
    }

    /// <summary>Drops the lid onto the crate in an animation. The crate closes when the animation starts.</summary>
    public Tween Shut() => _lid.Animate(70, 0, .16f, y => _lid.Rect.Shift = new(0, y), Ease.InQuad).InRealTime().OnStart(Close);

    /// <summary>Drops goods into the open crate one after another, and then the lid.</summary>
    /// <param name="pieces">The number of goods that fall.</param>
    /// <returns>The animation of the lid, which ends last.</returns>
    public Tween Fill(int pieces)
    {
        // Each piece falls from above the crate to a point behind its front, in UI units from the usual position of the good.
        const float from = 320, to = -40, seconds = .35f, interval = .12f;
        _goods.Object.Active = false;
        for (int i = 0; i < pieces; i++)
        {
            var piece = Icons.Image(_icon, Rect.Size.X * .72f).On(Anchor.Bottom, y: _goods.Rect.Position.Y);
            piece.Rect.Shift = new(0, from);
            _inside.Add(piece);
            piece.Animate(from, to, seconds, y => piece.Rect.Shift = new(0, y), Ease.InQuad)
                .InRealTime()
                .After(i * interval)
                .OnEnd(_ => piece.DestroyObject());
        }
        return Shut().After(seconds + pieces * interval);
    }

    void BuildInside(float frontHeight)
    {
        var size = Rect.Size;
        _goods.Add(Icons.Image(_icon, size.X * .88f));
        _inside.Add(
            new CrateBackShape().Drawn().Sized(height: size.Y * .2f).In(Anchor.FillBottom, new(0, 0, 0, frontHeight - 2)),
            _goods.On(Anchor.Bottom, y: size.Y * .78f));
    }

    void BuildCover(float frontHeight)
    {
        // The lid is slightly wider than the crate, and overlaps the upper edge of the front.
        const float lidHeight = 30, lidOverlap = 8, lidOverhang = 5, labelSize = 64;
        var label = new PlateShape(Palette.White, labelSize / 2) { Line = (Palette.Biscuit, 3) }.Drawn();
        label.Add(Icons.Image(_icon, 54));
        _cover.Add(
            _lid.Sized(height: lidHeight).In(Anchor.FillBottom, new(-lidOverhang, 0, -lidOverhang, frontHeight - lidOverlap)),
            label.Sized(labelSize, labelSize).On(Anchor.Bottom, y: frontHeight * .54f),
            Badge.Check(20).On(Anchor.TopRight, 6, Rect.Size.Y * .3f));
    }

    void Open(bool hasGoods, bool hasCount)
    {
        _cover.Object.Active = false;
        _inside.Object.Active = true;
        _goods.Object.Active = hasGoods;
        _count.Object.Active = hasCount;
    }
}
