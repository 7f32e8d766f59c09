using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>How the player can get an item in an <see cref="ItemShopScreen"/>.</summary>
public enum ItemUIStateType
{
    /// <summary>A purchase that the player pays with diamonds or other items.</summary>
    Offer = 0,

    /// <summary>A purchase for real money.</summary>
    IAP = 1,

    /// <summary>A rewarded video.</summary>
    Ads = 2,

    /// <summary>A free item that the player can collect at regular intervals.</summary>
    Free = 3,
}

/// <summary>One way to get an item, as an <see cref="ItemShopScreen"/> offers it.</summary>
public abstract record LifeUIStateData(ItemShopScreen Screen, ItemUIStateType StateType)
{
    public virtual bool CanShowState => true;

    /// <summary>The event that must still be running when the player buys the item, or null.</summary>
    public IEventPromoBehavior? Promo { get; init; }

    public abstract BaseItemUIState CreateView();
}
