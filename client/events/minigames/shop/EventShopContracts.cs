using Corvane.Gui.Shell;

namespace Corvane.Events;

/// <summary>An event with its own shop.</summary>
public interface IEventWithShopBehavior : IEventPromoBehavior
{
    /// <summary>The state of the shop. Can be null before and after the event.</summary>
    IEventWithShopProgress? ShopProgress { get; }
    EventShopData ShopData { get; }

    /// <summary>The player's amounts of the currencies that only this shop accepts.</summary>
    ItemStack[] ShopCurrencies { get; }

    /// <summary>Opens a screen that shows what the player has just bought.</summary>
    Task<AwardsScreen> ShowPurchasedItems(IList<ItemStack> goods);
}

/// <summary>An event with a shop that sells lives. The shop also gives the player free lives at regular intervals.</summary>
public interface IEventWithLifeShopBehaviour
{
    /// <summary>The state of the free lives. Can be null before and after the event.</summary>
    IEventAccumulatableCurrencyProgress? LifeShopProgress { get; }
    EventCurrencyShopData CurrencyShopData { get; }
}

/// <summary>An event with main rewards, which the player buys with items that are found in the event.</summary>
public interface IEventWithMainRewardBehavior : IEventPromoBehavior
{
    /// <summary>The state of the main rewards. Can be null before and after the event.</summary>
    IEventWithMainRewardProgress? MainRewardProgress { get; }

    /// <summary>Opens a screen that shows a main reward, which the player has just received.</summary>
    Task<AwardsScreen> HandOver(IList<ItemStack> prize);
}
