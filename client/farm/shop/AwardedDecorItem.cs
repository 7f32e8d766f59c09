namespace Corvane.Gui.Farm;

/// <summary>Lists a decoration in the shop although it isn't for sale: the player has it in storage, or can still get it as an award of the season.</summary>
/// <param name="awardType">Where the player can still get the decoration, if anywhere.</param>
public sealed class AwardedDecorItem(DecorData decor, AwardedDecorItem.AwardType awardType = AwardedDecorItem.AwardType.None)
    : IShopItem, IShopEntityItem, ITransactionItem
{
    public enum AwardType
    {
        /// <summary>The shop doesn't show where to get the decoration. Usually, the player already has it in storage.</summary>
        None = 0,

        SeasonPass = 1,
    }

    public AwardType awardType { get; } = awardType;
    public DecorData DecorData => decor;
    public PlayerEntityData EntityData => decor;

    /// <summary>The number of these decorations in storage, without those on the farm. The player can't place more, because they aren't for sale.</summary>
    public int Limit => Inventory.InstanceReadonly.Count(ItemStack.FarmDecor(decor, 1));

    public int CurrentLimit => Limit;
    public int Current => PlayerMap.InstanceReadonly.objects.CountOf(decor.itemId);

    /// <summary>The decoration itself, because the player takes it out of storage.</summary>
    public IEnumerable<ItemStack> Cost => [ItemStack.FarmDecor(decor, 1)];

    public bool HasSpawnAllAvailable => false;
    public float Scale => 1;

    /// <summary>True, because the card of an award has a <see cref="Events.SeasonPassPanel"/> instead of a requirement.</summary>
    public bool UseCustomEntityPanel => true;

    // Without an offer that transactions could refer to, they refer to the page.
    ItemId ITransactionItem.ItemId => ShopData.Instance.decorPage.itemId;
    FileId ITransactionItem.FileId => default;

    public Requirement? GetRequirement() => Limit < 1 ? Requirement.Limit : null;

    public float GetSize() => ShopEntityItemData.GetCardWidth(decor);
}
