namespace Corvane.Gui.Games;

/// <summary>The common parts of the popups that interrupt a race: a picture of the plane, the progress, and what it costs to leave.</summary>
sealed class RacePopupFrame : UIComponent
{
    /// <summary>The picture's distance from the top of the paper, and its height, in UI units. The progress and the cost follow below it.</summary>
    const float PhotoTop = 66, PhotoHeight = 420, ProgressTop = PhotoTop + PhotoHeight + 26, CostTop = ProgressTop + 112;

    /// <summary>The distance of the progress bar from the left edge of the paper, and from the right one, where the finish flag needs room.</summary>
    const float ProgressLeft = 70, ProgressRight = 120;

    readonly Picture _photo = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly LevelProgressView _progressView;
    readonly Panel _cost;
    readonly float _width;

    public RacePopupFrame(Lkey title, Lkey cost, float width, float height)
    {
        _width = width;
        Window = new("", width, height);
        Window.Board.Localized(title);
        _progressView = new(width - 2 * WoodPanelShape.Frame - ProgressLeft - ProgressRight);
        var frame = new Panel { With = [new ShapeImage { Shape = new PlateShape(Palette.White, 26), TakesPointers = false }, new Mask()], Children = [_photo] };
        _cost = new() { With = [new Row { Gap = 14, Align = new(.5f) }], Children = [Icons.Inline("fuelCan", 80), Lettering.Sentence("", 32).Localized(cost)] };
        Window.Content.Add(
            frame.Sized(height: PhotoHeight).In(Anchor.FillTop, new(30, PhotoTop, 30, 0)),
            _progressView.In(Anchor.TopLeft, new(ProgressLeft, ProgressTop, 0, 0)),
            _cost.Sized(height: 80).In(Anchor.FillTop, new(40, CostTop, 40, 0)));
        Rect.Size = new(width, height);
        Children = [Window];
        Own(_photo.DisposeTexture);
    }

    public Popup Window { get; }

    /// <summary>Adds the two buttons at the lower edge. The second one fills the width that the first one leaves.</summary>
    public void AddButtons(UIComponent first, UIComponent second)
    {
        second.Rect.Grow = 1;
        Window.Content.Add(new Row { Gap = 24, Stretches = true, Children = [first, second] }.Sized(height: 112).In(Anchor.FillBottom, new(40, 0, 40, 22)));
    }

    /// <param name="photo">The picture of the plane. It is disposed when it is replaced or the popup is destroyed.</param>
    /// <param name="closing">Called when the player closes the popup. If null, the close button and the cost of leaving the race are hidden.</param>
    public void Setup(float progress, RenderTarget photo, Action? closing)
    {
        Window.Closing = closing;
        _cost.Object.Active = closing != null;
        _photo.DisposeTexture();
        _photo.Texture = photo;
        _progressView.Setup(progress);
    }

    protected override void OnEnable()
    {
        OwnWhileEnabled(App.Window.Resized.Follow(Fit));
        Fit();
    }

    void Fit() => Object.Scale = new(MathF.Min(1, (KitCanvas.Width - 24) / _width));
}
