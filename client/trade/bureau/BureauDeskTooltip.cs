using Corvane.Gui.World;

namespace Corvane.Gui.Trade;

/// <summary>The sign of the bureau's desk. Shows that there is a new series of orders, or that the player can complete the current order.</summary>
public sealed class BureauDeskTooltip() : PinTooltip("letter")
{
    public void UpdateState() => Pin.SetReady(ArchitectureBureau.InstanceReadonly.CanComplete);
}
