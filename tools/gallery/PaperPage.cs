namespace Corvane.Gallery;

/// <summary>A page with a plain background, beside the list of pages. It is always 1920 UI units wide, even if a test opens it without the list.</summary>
public abstract class PaperPage : UIComponent
{
    const float Width = 1920;

    readonly Canvas _canvas = new();

    protected PaperPage()
    {
        With = [_canvas];
        Children = [new Image { Color = Palette.Paper, Rect = { Anchor = Anchor.Fill, Margins = 0 } }, Area];
    }

    /// <summary>The part of the page to the right of the list of pages.</summary>
    protected Panel Area { get; } = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    protected override void OnEnable()
    {
        OwnWhileEnabled(App.Window.Resized.Follow(Fit));
        Fit();
    }

    void Fit()
    {
        float covered = GalleryFrame.Covered, scale = MathF.Max(100, App.Window.Size.X - covered) / Width;
        _canvas.ReferenceSize = App.Window.Size / scale;
        Area.Rect.Margins = new(covered / scale, 0, 0, 0);
    }
}
