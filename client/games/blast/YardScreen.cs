namespace Corvane.Gui.Games;

/// <summary>A large screen of the sorting yard. Its contents stand on a pier, in front of the blurred town.</summary>
public abstract class YardScreen<T> : UIScreen<T>
{
    /// <summary>The size of the <see cref="Sheet"/> that contains everything, in UI units before scaling.</summary>
    protected const float Width = 1920, Height = 1080;

    /// <summary>The distance from the middle of the <see cref="Sheet"/> down to the planks of the pier, in UI units before scaling.</summary>
    const float Pier = 390;

    readonly Image _veil = new() { Color = Palette.Dim.Fade(0), TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly ShapeImage _pier = YardBackdrop.CreatePier();

    protected YardScreen()
    {
        fade = BlurredWorld();
        Children = [fade, _veil, _pier, Sheet];
    }

    // Not PopupFade, because the veil already darkens the town.
    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    protected Panel Sheet { get; } = new() { Rect = { Anchor = Anchor.Center, Size = new(Width, Height) } };

    protected override Task PlayOpenAnim()
    {
        // When one screen of the yard replaces another, a YardBackdrop already shows the dark, blurred town. It mustn't fade in again.
        bool isTownBlurred = YardBackdrop.IsShown;
        if (isTownBlurred)
            fade!.ColorTo(Color.White, 0).InRealTime();
        _veil.ColorTo(YardBackdrop.Veil, isTownBlurred ? 0 : PopupHider.FadeTime).InRealTime();
        return base.PlayOpenAnim();
    }

    protected override Task PlayCloseAnim()
    {
        _veil.ColorTo(Palette.Dim.Fade(0), PopupHider.FadeOutTime).InRealTime();
        return base.PlayCloseAnim();
    }

    protected override void Arrange() => Fit(Width);

    /// <summary>Sets the width of the <see cref="Sheet"/>, in UI units before scaling, and fits it into the window. Called by <c>Arrange</c>.</summary>
    protected void Fit(float width)
    {
        // The sheet may cover the margins that FitWidth keeps free, because its contents don't reach its edges.
        float scale = FitWidth(width - WindowFit.Margins);
        Sheet.Rect.Size = new(width, Height);
        Sheet.Object.Scale = new(scale);
        // The pier reaches from the bottom of the window up to the planks. The middle of the sheet is also that of the window.
        _pier.Rect.Size = new(0, KitCanvas.Height / 2 - scale * Pier);
    }
}
