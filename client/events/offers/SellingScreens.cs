using Corvane.Gui;
using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Events;

/// <summary>For screens with offers that cost real money.</summary>
static class SellingScreens
{
    /// <summary>A callback for when offers begin or end, while the screen is on top: what has ended can't be bought any more. More modules can be named, as for others.</summary>
    /// <remarks>While something is being bought all stays as it is: in the end that closes the screen by itself.</remarks>
    public static IModulesSubscriber SubscribeToOffers(this UIScreen<PurchaseResult?> screen, Action callback)
    {
        screen.Own(EventManager.Instance.AddHandler<IAPManager.PurchaseChanged>(_ => Update()));
        screen.Own(EventManager.Instance.AddHandler<PromoBehaviour.Changed>(_ => Update()));
        return screen.SubscribeWhenActive(Update).To<Promotions>();

        void Update()
        {
            if (screen is { active: true, IsLeaving: false } && !IAPManager.Instance.IsPurchaseInProgress)
                callback();
        }
    }
}
