using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The dots below the offers, one for each page. Dots get a mark if their offer needs attention, such as one that ends soon.</summary>
public sealed class PromoDotScrollbar(Func<int, PromoBehaviour?> getPromo) : DotScrollbar
{
    public override void SetParameters(int count, int active)
    {
        base.SetParameters(count, active);
        int page = 0;
        foreach (var dot in Dots.Cast<PromoDotView>())
        {
            dot.SetTipActive(page != active && getPromo(page) is { NeedShowPromoTipInPromoScreen: true });
            page++;
        }
    }

    protected override DotView MakeDot() => new PromoDotView();

    sealed class PromoDotView : DotView
    {
        readonly Badge _info = new("!", Tone.Berry, 12) { Rect = { Position = new(10, 12) } };

        public PromoDotView() => Object.AddChild(_info);

        public void SetTipActive(bool isVisible) => _info.Object.Active = isVisible;
    }
}
