namespace Corvane.Gui.Events;

/// <summary>A button that opens a tooltip with more information about the offer. Place it above the other blocks, because the tooltip overlaps them.</summary>
public sealed class PromoTipButtonRenderer : PromoBlockRenderer
{
    readonly Func<PromoData, bool> _hasMore;

    /// <param name="hasMore">Returns whether a promotion needs the tooltip. The button is hidden for other promotions.</param>
    /// <param name="content">The content of the tooltip. It can contain blocks, which receive the promotion's data like all blocks of the page.</param>
    public PromoTipButtonRenderer(Func<PromoData, bool> hasMore, UIComponent content)
    {
        _hasMore = hasMore;
        var tip = new SimpleTooltip(content) { position = TooltipPosition.Left, useClamp = false };
        Button = new RoundButton(Tone.Sky, "info", 36) { Clicked = () => tip.Show(Rect) };
        Rect.Size = Button.Rect.Size;
        Children = [Button, tip];
    }

    public RoundButton Button { get; }

    protected override void Show(PromoView.Data data) => Object.Active = _hasMore(data.promo!.Data);
}
