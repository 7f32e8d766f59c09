using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Trade;

/// <summary>Over the market, while there are goods that the player hasn't seen. A star says that some are cheaper than usual.</summary>
public sealed class MarketTooltip() : PinTooltip("market")
{
    /// <summary>New goods may have come.</summary>
    public void UpdateState()
    {
        bool isSpecial = Array.Exists(Market.InstanceReadonly.slots ?? [], offer => offer is { type: MarketGeneratorType.Special });
        Pin.Show(Pin.State.Ready, isSpecial ? ("star", Tone.Plum) : ("check", Tone.Leaf));
    }
}
