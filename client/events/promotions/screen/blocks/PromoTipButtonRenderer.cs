using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>A button that tells more about the offer. Put it over the other blocks: what it tells lies beside it.</summary>
public sealed class PromoTipButtonRenderer : PromoBlockRenderer
{
    readonly Func<PromoData, bool> _hasMore;

    /// <param name="hasMore">Whether there is more to tell.</param>
    /// <param name="content">What it shows. Blocks in it are filled like those of the page.</param>
    public PromoTipButtonRenderer(Func<PromoData, bool> hasMore, UIComponent content)
    {
        _hasMore = hasMore;
        var tip = new SimpleTooltip(content) { position = TooltipPosition.Left, useClamp = false };
        Button = new RoundButton(Tone.Sky, "info", 36) { Clicked = () => tip.Show(Rect) };
        Rect.Size = Button.Rect.Size;
        Children = [Button, tip];
    }

    public RoundButton Button { get; }

    public override Task Setup(PromoView.Data data)
    {
        Object.Active = _hasMore(data.promo!.Data);
        return base.Setup(data);
    }
}
