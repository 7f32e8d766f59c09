namespace Corvane.Gui.Events;

/// <summary>Covers the page with a colour while the player looks at another page. The colour fades out as the page moves into the middle.</summary>
public sealed class PromoFadeRenderer(Color color) : PromoBlockRenderer
{
    readonly ShapeImage _fade = new() { Shape = new PlateShape(color, 30), Color = Color.White.Fade(0), TakesPointers = false };

    public override void SetFade(float p) => _fade.Color = Color.White.Fade(Math.Clamp(1 - p, 0, 1));

    protected override void OnCreate() => Object.Add(_fade);
}

/// <summary>Enlarges its content as the page moves into the middle. At the end, the content grows beyond its full size for a moment.</summary>
/// <param name="size">The scale of the content on neighbouring pages.</param>
public sealed class PromoResizeRenderer(float size) : PromoBlockRenderer
{
    // The content grows during the second half of the way.
    public override void SetFade(float p) => Object.Scale = new(float.Lerp(size, 1, Ease.OutBack.At(2 * p - 1)));
}
