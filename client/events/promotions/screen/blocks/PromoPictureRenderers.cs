/*
 * Two blocks that fill their area with a promotion's art, refreshed on each Show. The icon block
 * passes the icon on to its view, while the image block deactivates itself without a texture.
 */
using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The promotion's icon, if it has one.</summary>
public sealed class PromoIconRenderer : PromoBlockRenderer
{
    readonly SimpleIconView _promoIcon = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    public PromoIconRenderer() => Children = [_promoIcon];

    /// <summary>
    /// Needs a promotion in the data, whereas the image block also accepts null.
    /// </summary>
    protected override void Show(PromoView.Data data) => _promoIcon.SetData(data.promo!.Data.icon);
}

/// <summary>The promotion's large picture, if it has one.</summary>
public sealed class PromoImageRenderer : PromoBlockRenderer
{
    readonly Picture _promoImageRaw = new() { TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    public PromoImageRenderer() => Children = [_promoImageRaw];

    protected override void Show(PromoView.Data data)
    {
        _promoImageRaw.Texture = data.promo is IPromoImageProvider { PromoImage: var image } && !image.IsNull() ? data.assets?.Get<Bitmap>(image) : null;
        // Checked on each call, so a later picture makes the block visible again.
        Object.Active = _promoImageRaw.Texture != null;
    }
}
