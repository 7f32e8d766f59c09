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
        // If a YardBackdrop is shown, the blurred town is already visible and mustn't fade in again.
        bool isThere = YardBackdrop.IsShown;
        if (isThere)
            fade!.ColorTo(Color.White, 0).InRealTime();
        _veil.ColorTo(YardBackdrop.Veil, isThere ? 0 : .2f).InRealTime();
        return base.PlayOpenAnim();
    }

    protected override Task PlayCloseAnim()
    {
        _veil.ColorTo(Palette.Dim.Fade(0), .14f).InRealTime();
        return base.PlayCloseAnim();
    }

    protected override void Arrange() => Fit(Width);

    /// <summary>Gives the <see cref="Sheet"/> another width, in UI units before scaling, and scales it so that it fits into the window.</summary>
    protected void Fit(float width)
    {
        // FitWidth leaves 24 units of the window free. The sheet may cover them, because it has margins of its own.
        float scale = FitWidth(width - 24);
        Sheet.Rect.Size = new(width, Height);
        Sheet.Object.Scale = new(scale);
        // The pier reaches down to the bottom of the window. The middle of the sheet is that of the window.
        _pier.Rect.Size = new(0, KitCanvas.Height / 2 - scale * Pier);
    }
}
