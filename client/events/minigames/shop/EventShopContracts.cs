using Corvane.Gui.Shell;

namespace Corvane.Events;

/// <summary>An event with a shop of its own.</summary>
public interface IEventWithShopBehavior : IEventPromoBehavior
{
    EventShopData ShopData { get; }

    /// <summary>None before the event has begun.</summary>
    IEventWithShopProgress? ShopProgress { get; }

    /// <summary>What the player has of the currencies that only this shop takes.</summary>
    ItemStack[] ShopCurrencies { get; }

    /// <summary>Shows what the player has just bought.</summary>
    Task<AwardsScreen> HandOverGoods(IList<ItemStack> goods);
}

/// <summary>An event that gives away some of its lives.</summary>
public interface IEventWithLifeShopBehaviour
{
    EventCurrencyShopData CurrencyShopData { get; }

    /// <summary>None before the event has begun.</summary>
    IEventAccumulatableCurrencyProgress? LifeShopProgress { get; }
}

/// <summary>An event with great prizes, which are paid with what is found in it.</summary>
public interface IEventWithMainRewardBehavior : IEventPromoBehavior
{
    /// <summary>None before the event has begun.</summary>
    IEventWithMainRewardProgress? MainRewardProgress { get; }

    /// <summary>Shows a prize that the player has just got.</summary>
    Task<AwardsScreen> HandOver(IList<ItemStack> prize);
}
