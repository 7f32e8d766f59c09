/*
 * Shows a picture from the page's assets and hides the block when there is none.
 */
using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The promotion's large picture, if it has one.</summary>
public sealed class PromoImageRenderer : PromoBlockRenderer
{
    readonly Picture _promoImageRaw = new() { TakesPointers = false };

    public PromoImageRenderer() => Children = [_promoImageRaw.In(Anchor.Fill)];

    protected override void Show(PromoView.Data data)
    {
        var picture = (data.promo as IPromoImageProvider)?.PromoImage;
        // Without a reference or loaded assets the texture is null, which deactivates the block
        // below.
        _promoImageRaw.Texture = picture.IsNull() ? null : data.assets?.Get<Bitmap>(picture!);
        Object.Active = _promoImageRaw.Texture != null;
    }
}
