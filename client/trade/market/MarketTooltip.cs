using Corvane.Gui.World;

namespace Corvane.Gui.Trade;

/// <summary>The sign of the market while there are new offers. A star shows that one of them is a special offer.</summary>
public sealed class MarketTooltip() : PinTooltip("market")
{
    public void UpdateState()
    {
        bool isSpecial = Array.Exists(Market.InstanceReadonly.slots ?? [], offer => offer is { type: MarketGeneratorType.Special });
        Pin.Show(Pin.State.Ready, isSpecial ? ("star", Tone.Plum) : ("check", Tone.Leaf));
    }
}
