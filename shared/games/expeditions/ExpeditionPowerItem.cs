namespace Corvane;

/// <summary>Turns into expedition energy.</summary>
[ItemStackType(StackType.ExpeditionPowerItem, ResourceType.ExpeditionPowerItem)]
public class ExpeditionPowerItem : GameItem
{
    public int energyAmount;
}
