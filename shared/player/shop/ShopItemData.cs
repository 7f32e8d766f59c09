namespace Corvane;

/// <summary>An offer on a page of the shop.</summary>
public abstract class ShopItemData : GameItemComponent, IShopItem, IHasPrerequisites
{
    public virtual int Current => 0;
    public virtual int Limit => int.MaxValue;
    public virtual int CurrentLimit => Limit;
    public abstract IEnumerable<ItemStack>? Cost { get; }

    /// <summary>Whether the shop never shows the offer, because the offer requires a level above the highest one.</summary>
    public virtual bool IsHidden => false;

    public virtual Requirement? GetRequirement() => Current < Limit ? null : Requirement.Limit;

    public virtual float GetSize() => 200;
}
