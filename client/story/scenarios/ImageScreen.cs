/*
 * Sizes a white panel to fit a given picture and lets it grow into view; the setups for an asset
 * reference or a scenario step end in the one for a sprite.
 */
namespace Corvane.Gui.Story;

/// <summary>Shows a picture during a scenario.</summary>
public sealed class ImageScreen : UIScreen, IScreenSetup<Sprite>, IScreenSetup<AssetReferenceSprite>, IScreenSetup<ShowImageScreenStepData>
{
    /// <summary>The maximum size of a picture, in UI units. Larger pictures are scaled down.</summary>
    static readonly Vector2 Largest = new(1300, 860);

    const float Frame = 18;

    readonly Image _image = new() { KeepsAspect = true, TakesPointers = false };
    readonly Panel _imageContainer;

    public ImageScreen()
    {
        _imageContainer = new() { With = [new ShapeImage { Shape = new PlateShape(Palette.White, 24) { HasShadow = true } }], Children = [_image] };
        Children = [_imageContainer];
    }

    public Task Setup(Sprite data)
    {
        var size = new Vector2(data.Pixels.Width, data.Pixels.Height);
        _image.Sprite = data;
        // The smaller ratio keeps both sides within the limit, and the 1 prevents enlarging: 2600
        // x 860 pixels give min(1, .5, 1) = .5, so 1300 x 430.
        _image.Rect.Size = size * MathF.Min(1, MathF.Min(Largest.X / size.X, Largest.Y / size.Y));
        _imageContainer.Rect.Size = _image.Rect.Size + new Vector2(2 * Frame);
        return Task.CompletedTask;
    }

    /// <summary>
    /// The layout needs the sprite's pixel size, so nothing changes until loading has finished.
    /// </summary>
    public async Task Setup(AssetReferenceSprite data) => await Setup(await App.Assets.LoadAsync<Sprite>(data.guid));

    public Task Setup(ShowImageScreenStepData data) => Setup(data.image);

    protected override Task PlayOpenAnim()
    {
        _imageContainer.Object.Scale = new(.01f);
        return _imageContainer.Object.ScaleTo(1, .5f, Ease.OutCubic).InRealTime().Ended;
    }
}
