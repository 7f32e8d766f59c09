using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>A large screen of the sorting yard: its parts stand on the pier, before the blurred town.</summary>
public abstract class YardScreen<T> : UIScreen<T>
{
    /// <summary>Of the drawing that all is placed in.</summary>
    protected const float Width = 1920, Height = 1080;

    /// <summary>Where the planks of the pier begin in it.</summary>
    const float Pier = 930;

    readonly Image _veil = new() { Color = Palette.Dim.Fade(0), TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly ShapeImage _pier = YardBackdrop.CreatePier();

    protected YardScreen()
    {
        fade = BlurredWorld();
        Children = [fade, _veil, _pier, Sheet];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    protected Panel Sheet { get; } = new() { Rect = { Anchor = Anchor.Center, Size = new(Width, Height) } };

    protected override Task PlayOpenAnim()
    {
        // Whoever comes from another screen of the yard sees no change.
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

    /// <summary>Narrow windows show it all smaller, and more of the pier.</summary>
    protected override void Arrange() => Fit(Width);

    /// <param name="width">Of the drawing.</param>
    protected void Fit(float width)
    {
        float scale = FitWidth(width - 24);
        Sheet.Rect.Size = new(width, Height);
        Sheet.Object.Scale = new(scale);
        _pier.Rect.Size = new(0, YardBackdrop.GetPierHeight(scale * (Pier - Height / 2)));
    }
}
