namespace Corvane.Gui.Events;

/// <summary>The promotion's icon, if it has one.</summary>
public sealed class PromoIconRenderer : PromoBlockRenderer
{
    readonly SimpleIconView _promoIcon = new();

    public PromoIconRenderer() => Children = [_promoIcon.In(Anchor.Fill)];

    // Each page belongs to a promotion, so data.promo is never null here.
    protected override void Show(PromoView.Data data) => _promoIcon.SetData(data.promo!.Data.icon);
}
