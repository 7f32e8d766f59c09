using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>Covers the page with a colour while the player looks at another page. The colour fades out as the page moves into the middle.</summary>
/// <param name="color">The colour of the cover.</param>
public sealed class PromoFadeRenderer(Color color) : UIComponent, IPromoRenderer
{
    readonly ShapeImage _fade = new() { Shape = new PlateShape(color, 30), Color = Color.White.Fade(0), TakesPointers = false };

    public Task Setup(PromoView.Data data) => Task.CompletedTask;

    public void SetFade(float p) => _fade.Color = Color.White.Fade(Math.Clamp(1 - p, 0, 1));

    protected override void OnCreate() => Object.Add(_fade);
}

/// <summary>Enlarges its content as the page moves into the middle. At the end, the content grows beyond its full size for a moment.</summary>
/// <param name="size">The scale of the content on neighbouring pages.</param>
public sealed class PromoResizeRenderer(float size) : UIComponent, IPromoRenderer
{
    public Task Setup(PromoView.Data data) => Task.CompletedTask;

    public void SetFade(float p)
    {
        float left = 2 * (Math.Clamp(p, .5f, 1) - 1), grown = 1 + 2.70158f * left * left * left + 1.70158f * left * left;
        Object.Scale = new(float.Lerp(size, 1, MathF.Max(0, grown)));
    }
}
