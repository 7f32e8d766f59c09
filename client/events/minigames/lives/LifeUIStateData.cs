using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>A way to get something.</summary>
public enum ItemUIStateType
{
    /// <summary>For diamonds and the like.</summary>
    Offer = 0,

    /// <summary>For real money.</summary>
    IAP = 1,

    /// <summary>For a video.</summary>
    Ads = 2,

    /// <summary>It comes by itself, and has to be fetched.</summary>
    Free = 3,
}

/// <summary>One way to get something, as an <see cref="ItemShopScreen"/> offers it.</summary>
/// <param name="Screen">Where it is offered.</param>
public abstract record LifeUIStateData(ItemShopScreen Screen)
{
    public abstract ItemUIStateType StateType { get; }

    public virtual bool CanShowState => true;

    /// <summary>The event that needs it: when that is over, nobody shall pay for it any more. None for what is always of use.</summary>
    public IEventPromoBehavior? Promo { get; init; }

    /// <summary>Shows ways of this kind.</summary>
    public abstract BaseItemUIState CreateView();
}
