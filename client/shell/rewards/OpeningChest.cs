namespace Corvane.Gui.Shell;

/// <summary>The chest of the <see cref="ChestScreen"/>. It appears at the centre. To open, it jumps down, so that there is space for its contents.</summary>
sealed class OpeningChest : UIComponent
{
    /// <summary>The sizes of the closed and the open chest, and the distance of the open one from the lower edge of the screen, in UI units.</summary>
    const float ClosedSize = 620, OpenSize = 560, Foot = 60;

    readonly Image _closed = Icons.Image("harvestChest", ClosedSize), _open = Icons.Image("harvestChest", OpenSize);

    /// <summary>The front of the open chest, from behind which the contents rise. Not every kind of chest has one.</summary>
    readonly Image _front = Icons.Image("harvestChest", OpenSize);
    Tween? _tweener;

    /// <param name="contents">The component for the contents. It is drawn behind the front of the open chest.</param>
    public OpeningChest(UIComponent contents) =>
        Children = [_open.In(Anchor.Bottom), contents, _front.In(Anchor.Bottom, new(0, 0, 0, Foot)), _closed];

    bool HasLid => _open.Sprite != _closed.Sprite;

    /// <summary>Shows a closed chest.</summary>
    public void SetData(DropTable chest)
    {
        string icon = ItemStack.Chest(chest, 1).GetIcon();
        _closed.Sprite = App.Assets.Get<Sprite>(icon);
        _open.Sprite = Find(icon + "Open") ?? _closed.Sprite;
        _front.Sprite = Find(icon + "Front");
        // Hampers and crates have no lid, so they look the same when they are open.
        _open.Rect.Size = new(HasLid ? OpenSize : 430);
        _open.Rect.Position = new(0, HasLid ? Foot : 90);
        Show(isOpen: false);
    }

    public void Appear()
    {
        _tweener?.Kill();
        _tweener = _closed.Animate(.01f, 1, .5f, size => _closed.Object.Scale = new(size), Ease.OutBack).InRealTime();
    }

    public async Task Open()
    {
        _tweener?.Kill();
        _tweener = _closed.Animate(0, 1, .5f, ShowJump, Ease.InOutSine).InRealTime();
        await _tweener.Ended;
        Show(isOpen: true);
        // The open chest is low and wide at first, and springs up.
        foreach (var part in (Image[])[_open, _front])
            part.Animate(.72f, 1, .4f, height => part.Object.Scale = new(1.5f - height / 2, height, 1), Ease.OutBack).InRealTime();
    }

    /// <summary>Shows a moment of the jump from the centre of the screen to the place of the open chest.</summary>
    /// <param name="time">The time since the jump began, as a fraction of its duration.</param>
    void ShowJump(float time)
    {
        // When the chest has landed, its lower edge stays where it is while the chest is squeezed.
        const float Landing = .7f, Height = 150, MostSqueezed = .2f;
        float flight = MathF.Min(time / Landing, 1);
        float squeezed = MostSqueezed * MathF.Max(0, time - Landing) / (1 - Landing);

        // The picture of the open chest includes the lid above it, so the closed chest must end smaller and lower than that picture.
        float openSize = _open.Rect.Size.X;
        var (lastScale, lower) = HasLid ? (.84f, 47) : (openSize / ClosedSize, 0);
        float end = _open.Rect.Position.Y + (openSize - Rect.Height) / 2 - lower;

        float scale = float.Lerp(1, lastScale, flight);
        float sinking = ClosedSize * scale * squeezed / 2;
        _closed.Rect.Shift = new(0, end * flight + Height * MathF.Sin(flight * MathF.PI) - sinking);
        _closed.Object.Scale = new(scale * (1 + squeezed), scale * (1 - squeezed), 1);
    }

    void Show(bool isOpen)
    {
        _closed.Rect.Shift = default;
        _closed.Object.Active = !isOpen;
        _open.Object.Active = isOpen;
        _front.Object.Active = isOpen && _front.Sprite != null;
    }

    static Sprite? Find(string icon) => App.Assets.Has(icon) ? App.Assets.Get<Sprite>(icon) : null;
}
