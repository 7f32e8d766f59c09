namespace Corvane.Gui.Trade;

/// <summary>The shutter of a market stall. A new one is closed, and covers everything in the stall.</summary>
sealed class StallShutter : UIComponent
{
    /// <summary>The time in which the shutter opens or closes, in seconds.</summary>
    public const float MoveTime = .28f;

    /// <summary>The height of the closed shutter, in UI units.</summary>
    const float Height = 380;

    /// <param name="stall">The stall, to which the shutter is added.</param>
    /// <param name="text">The text of the sign on the shutter, or null for no sign.</param>
    public StallShutter(Panel stall, Lkey? text)
    {
        var wood = new Panel { With = [new BlockShape(Palette.Wood, 26, 8) { HasShadow = false }.Drawn()] };
        var slat = new BlockShape(Palette.Wood with { Face = Color.Hex(0xD9A05E) }, 8, 5, 3) { HasShadow = false };
        for (int i = 0; i < 7; i++)
            wood.Add(slat.Drawn().At(16, 28 + i * 46, MarketSlotView.StallWidth - 32, 44));
        if (text != null)
            wood.Add(new TitleBoard("", 38, 190).Localized(text).On(Anchor.Center));
        // To open the shutter, the mask gets smaller. Its lower edge moves the wood up.
        With = [new Mask()];
        Children = [wood.Sized(height: Height).In(Anchor.FillBottom)];
        stall.Add(this.At(0, MarketSlotView.StallTop, MarketSlotView.StallWidth, Height));
    }

    public Task Close() => Move(0, 1, Ease.InQuad);
    public Task Open() => Move(1, 0, Ease.InOutQuad);

    Task Move(float from, float to, Ease ease) =>
        this.Animate(from, to, MoveTime, share => Rect.Size = new(Rect.Size.X, Height * share), ease).InRealTime().Ended;
}
