namespace Corvane;

/// <summary>An entry of a shop page.</summary>
public abstract class ShopItemData : GameItemComponent, IShopItem, IHasPrerequisites
{
    public virtual int Current => 0;
    public virtual int Limit => int.MaxValue;
    public virtual int CurrentLimit => Limit;
    public abstract IEnumerable<ItemStack>? Cost { get; }

    /// <summary>No player can get that far.</summary>
    public virtual bool IsHidden => false;

    public virtual Requirement? GetRequirement() => Current < Limit ? null : Requirement.Limit;

    public virtual float GetSize() => 200;
}
