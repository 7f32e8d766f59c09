namespace Corvane;

/// <summary>An item that is converted to expedition energy as soon as the player receives it.</summary>
[ItemStackType(StackType.ExpeditionPowerItem, ResourceType.ExpeditionPowerItem)]
public class ExpeditionPowerItem : UsedItemData
{
    public int energyAmount;

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        if (energyAmount < 1)
            result.Invalid(nameof(energyAmount));
        base.Validate(context, result);
    }
}
