using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The kinds of ways to get an item.</summary>
public enum ItemUIStateType
{
    /// <summary>A purchase for diamonds or other items.</summary>
    Offer = 0,

    /// <summary>A purchase for real money.</summary>
    IAP = 1,

    /// <summary>A rewarded video.</summary>
    Ads = 2,

    /// <summary>A free item that the player can collect at regular intervals.</summary>
    Free = 3,
}

/// <summary>One way to get an item, as an <see cref="ItemShopScreen"/> offers it.</summary>
/// <param name="Screen">The shop that offers the item.</param>
public abstract record LifeUIStateData(ItemShopScreen Screen)
{
    public abstract ItemUIStateType StateType { get; }

    public virtual bool CanShowState => true;

    /// <summary>The event for which the item is useful, so that it can't be bought after the event's end. Null if it is always useful.</summary>
    public IEventPromoBehavior? Promo { get; init; }

    /// <summary>Creates the view that shows this way to get the item.</summary>
    public abstract BaseItemUIState CreateView();
}
