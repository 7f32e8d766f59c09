/*
 * Reports an unaffordable cost with the same error type as a full barn, so only the class or
 * message tells them apart.
 */
using Corvane.Modules;

namespace Corvane;

/// <summary>Thrown if the player doesn't own what a request costs.</summary>
public sealed class NotEnoughResourcesException : SharedLogicException
{
    public NotEnoughResourcesException() : base(ErrorType.NotEnoughResources)
    {
    }

    /// <summary>
    /// The last number is what the player owns when the exception is created, not the shortfall.
    /// </summary>
    public NotEnoughResourcesException(ItemStack stack) : base(ErrorType.NotEnoughResources,
        $"Not enough {stack.stackType} need {stack} amount {Inventory.InstanceReadonly.Count(stack)}")
    {
    }

    public NotEnoughResourcesException(ItemId id) : base(ErrorType.NotEnoughResources, $"Not enough {id.ToKeyString()} things")
    {
    }

    public NotEnoughResourcesException(string name) : base(ErrorType.NotEnoughResources, "Not enough" + name)
    {
    }
}
