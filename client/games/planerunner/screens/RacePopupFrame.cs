using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>The common parts of the popups that interrupt a race: a picture of the plane, the progress, and what it costs to leave.</summary>
sealed class RacePopupFrame : UIComponent
{
    const float PhotoMargin = 30;

    /// <summary>How far the ends of the progress bar are from the edges of the picture. On the right, the finish flag needs room.</summary>
    const float ProgressLeft = 40, ProgressRight = 90;

    readonly Picture _photo = new();
    readonly LevelProgressView _progressView;
    readonly Row _cost;

    public RacePopupFrame(Lkey title, Lkey cost, float width, float height)
    {
        float photoWidth = width - 2 * WoodPanelShape.Frame - 2 * PhotoMargin;
        _progressView = new(photoWidth - ProgressLeft - ProgressRight);
        _cost = new() { Gap = 14, Align = new(.5f), Children = [Icons.Inline("fuelCan", 80), Lettering.Sentence("", 32).Localized(cost)] };
        var roundedPlate = new PlateShape(Palette.White, 26).Drawn();
        var photo = new Panel { With = [roundedPlate, new Mask()], Children = [_photo.In(Anchor.Fill)] }.Sized(height: RacePhoto.Height);
        var progress = new Panel { Children = [_progressView.In(Anchor.TopLeft, new(ProgressLeft, 26, 0, 0))] }.Sized(height: 138);
        var column = new Column { Stretches = true, Children = [photo, progress, _cost.Sized(height: 80)] };
        Window = new Popup("", width, height).Titled(title);
        Window.Content.Add(column.In(Anchor.FillTop, new(PhotoMargin, 66, PhotoMargin, 0)));
        Rect.Size = new(width, height);
        With = [new WindowFit(width)];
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

    /// <param name="progress">The share of the track that the plane has passed, from 0 to 1.</param>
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
}
