using Corvane.Gui.World;
using Corvane.Modules;

namespace Corvane.Gui.Trade;

/// <summary>Over the desk, while there is a new series of orders, or one that can be filled.</summary>
public sealed class BureauDeskTooltip() : PinTooltip("letter")
{
    /// <summary>The player may have got what is asked for.</summary>
    public void UpdateState() => Pin.IsReady = ArchitectureBureau.InstanceReadonly.CanComplete;
}
