using Corvane.Modules;

namespace Corvane.Gui.Farm;

/// <summary>A decoration that the player has in store, or that the season has to give, though the shop doesn't sell it.</summary>
/// <param name="decor">What it is.</param>
/// <param name="awardType">Who has it to give.</param>
public sealed class AwardedDecorItem(DecorData decor, AwardedDecorItem.AwardType awardType = AwardedDecorItem.AwardType.None) : IShopItem, IShopEntityItem, ITransactionItem
{
    public enum AwardType
    {
        /// <summary>The player has it already.</summary>
        None = 0,

        SeasonPass = 1,
    }

    public AwardType awardType { get; } = awardType;

    public DecorData DecorData => decor;

    public PlayerEntityData EntityData => decor;

    /// <summary>Those in store.</summary>
    public int Limit => Inventory.InstanceReadonly.Count(ItemStack.FarmDecor(decor, 1));

    public int CurrentLimit => Limit;

    /// <summary>Those on the farm.</summary>
    public int Current => PlayerMap.InstanceReadonly.objects.CountOf(decor.itemId);

    public IEnumerable<ItemStack> Cost => [ItemStack.FarmDecor(decor, 1)];

    public bool HasSpawnAllAvailable => false;

    public bool UseCustomEntityPanel => true;

    public float Scale => 1;

    ItemId ITransactionItem.ItemId => ShopData.Instance.decorPage.itemId;

    FileId ITransactionItem.FileId => default;

    public Requirement? GetRequirement() => Limit < 1 ? Requirement.Limit : null;

    public float GetSize() => Math.Clamp(Math.Max(decor.sizeX, decor.sizeY) * 60 + 260, 320, 400);
}
