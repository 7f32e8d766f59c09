namespace Corvane.Gui.Trade;

/// <summary>The shutter of a market stall. It closes while the offer behind it changes. If the offer was sold, it stays closed, with a sign.</summary>
sealed class StallShutter : UIComponent
{
    /// <summary>The height of the closed shutter, in UI units.</summary>
    public const float Height = 380;

    /// <summary>The time in which the shutter opens or closes, in seconds.</summary>
    const float MoveTime = .28f;

    readonly TitleBoard _sign = new("", 38, 190);
    Tween? _move;

    /// <param name="sold">The text of the sign.</param>
    public StallShutter(Lkey sold)
    {
        var frame = new BlockShape(Palette.Wood, 26, 8) { HasShadow = false };
        var slat = new BlockShape(Palette.Wood with { Face = Color.Hex(0xD9A05E) }, 8, 5, 3) { HasShadow = false };
        var slats = Enumerable.Range(0, 7).Select(_ => slat.Drawn().Sized(height: 44));
        var wood = new Column { Gap = 2, Padding = new(16, 28), Stretches = true, With = [frame.Drawn()], Children = [.. slats] };
        // To open the shutter, the mask gets smaller. Its lower edge moves the wood and the sign up.
        With = [new Mask()];
        Children = [wood.Sized(height: Height).In(Anchor.FillBottom), _sign.Localized(sold).On(Anchor.Bottom, y: Height / 2)];
    }

    /// <summary>Closes the shutter of a sold offer, with the sign, or opens it. Both without an animation.</summary>
    public void SetClosed(bool isSold)
    {
        _move?.Kill();
        _sign.Object.Active = isSold;
        Cover(isSold ? 1 : 0);
    }

    /// <summary>Closes the shutter, changes the offer, and opens the shutter again unless the offer was sold. A later call replaces this one.</summary>
    /// <remarks>If the shutter is already closed, this takes the same time, so that the shutters of all stalls open together.</remarks>
    public async Task ReplaceOffer(Action showOffer, bool isSold)
    {
        // If the previous offer was sold, its sign stays on the shutter until the shutter has opened.
        bool isOpen = !Object.Active;
        if (isSold || isOpen)
            _sign.Object.Active = isSold;
        bool hasClosed = await Move(1, Ease.InQuad);
        if (!hasClosed)
            return;
        showOffer();
        if (!isSold)
            await Move(0, Ease.InOutQuad);
    }

    /// <summary>Moves the shutter until it covers a share of the stall, from 0 to 1. Returns false if another call has interrupted this one.</summary>
    Task<bool> Move(float share, Ease ease)
    {
        _move?.Kill();
        _move = this.Animate(Rect.Size.Y / Height, share, MoveTime, Cover, ease).InRealTime();
        return _move.Ended;
    }

    void Cover(float share)
    {
        Rect.Size = new(MarketStall.Width, Height * share);
        Object.Active = share > 0;
    }
}
