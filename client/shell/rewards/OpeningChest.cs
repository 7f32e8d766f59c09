namespace Corvane.Gui.Shell;

/// <summary>The chest of the <see cref="ChestScreen"/>. It appears at the centre. To open, it jumps down, so that there is space for its contents.</summary>
sealed class OpeningChest : UIComponent
{
    /// <summary>The size of the closed chest's picture, in UI units.</summary>
    const float ClosedSize = 620;

    static readonly Landing WithLid = new(Size: 560, Bottom: 60, ClosedScale: .84f, ClosedOffset: -47);

    /// <summary>Hampers and crates have no lid. They look the same when they are open, so one picture shows both.</summary>
    static readonly Landing WithoutLid = new(Size: 430, Bottom: 90, ClosedScale: 430 / ClosedSize, ClosedOffset: 0);

    // SetData replaces these pictures with those of the right chest.
    readonly Image _closed = Icons.Image("harvestChest", ClosedSize), _open = Icons.Image("harvestChest", WithLid.Size);

    /// <summary>The front of the open chest, from behind which the contents rise. Only some chests with a lid have one.</summary>
    readonly Image _front = Icons.Image("harvestChest", WithLid.Size);
    Landing _landing = WithLid;
    Tween? _tweener;

    /// <param name="contents">The component for the contents. It is drawn behind the front of the open chest.</param>
    public OpeningChest(UIComponent contents) =>
        Children = [_open.In(Anchor.Bottom), contents, _front.In(Anchor.Bottom, new(0, 0, 0, WithLid.Bottom)), _closed];

    /// <summary>Where a chest lands and opens, in UI units. There, the picture of the open chest replaces that of the closed one.</summary>
    /// <param name="Size">The size of the open chest's picture.</param>
    /// <param name="Bottom">The distance of that picture from the lower edge of the screen.</param>
    /// <param name="ClosedScale">The scale at which the closed chest is as large as the open one, whose picture also contains the raised lid.</param>
    /// <param name="ClosedOffset">How much higher the centre of the closed chest's picture must be, so that both chests stand in the same place.</param>
    sealed record Landing(float Size, float Bottom, float ClosedScale, float ClosedOffset);

    /// <summary>Shows a closed chest.</summary>
    public void SetData(DropTable chest)
    {
        string icon = ItemStack.Chest(chest, 1).GetIcon();
        var open = App.Assets.Find<Sprite>(icon + "Open");
        _closed.Sprite = App.Assets.Get<Sprite>(icon);
        _open.Sprite = open ?? _closed.Sprite;
        _front.Sprite = App.Assets.Find<Sprite>(icon + "Front");
        _landing = open != null ? WithLid : WithoutLid;
        _open.Rect.Size = new(_landing.Size);
        _open.Rect.Position = new(0, _landing.Bottom);
        Show(isOpen: false);
    }

    public void Appear()
    {
        _tweener?.Kill();
        _tweener = _closed.Animate(.01f, 1, .5f, size => _closed.Object.Scale = new(size), Ease.OutBack).InRealTime();
    }

    /// <summary>Lets the chest jump and open. Completes when it starts to open, so that the contents can rise meanwhile.</summary>
    public async Task Open()
    {
        // The player may click before the chest has reached its full size.
        _tweener?.Kill();
        _tweener = _closed.Animate(0, 1, .5f, ShowJump, Ease.InOutSine).InRealTime();
        await _tweener.Ended;
        Show(isOpen: true);
        // The open chest is low and wide at first, and springs up.
        foreach (var part in (Image[])[_open, _front])
            part.Animate(.72f, 1, .4f, height => part.Object.Scale = new(1.5f - height / 2, height, 1), Ease.OutBack).InRealTime();
    }

    /// <summary>Shows a moment of the jump: the closed chest flies in an arc to its landing place, and is squeezed when it arrives.</summary>
    /// <param name="time">The time since the jump began, as a fraction of its duration.</param>
    void ShowJump(float time)
    {
        const float FlightTime = .7f, ArcHeight = 150, MostSqueezed = .2f;
        float flight = MathF.Min(time / FlightTime, 1);
        float squeezed = MostSqueezed * MathF.Max(0, time - FlightTime) / (1 - FlightTime);
        float scale = float.Lerp(1, _landing.ClosedScale, flight);

        // Heights are relative to the centre of the screen, where the jump begins.
        float end = _landing.Bottom + (_landing.Size - Rect.Height) / 2 + _landing.ClosedOffset;
        float height = end * flight + ArcHeight * MathF.Sin(flight * MathF.PI);
        // The lower edge of the chest stays where it is while the chest is squeezed.
        float sinking = ClosedSize * scale * squeezed / 2;
        _closed.Rect.Shift = new(0, height - sinking);
        _closed.Object.Scale = new(scale * (1 + squeezed), scale * (1 - squeezed), 1);
    }

    void Show(bool isOpen)
    {
        _closed.Rect.Shift = default;
        _closed.Object.Active = !isOpen;
        _open.Object.Active = isOpen;
        _front.Object.Active = isOpen && _front.Sprite != null;
    }
}
