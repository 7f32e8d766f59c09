using Corvane.Gui;
using Corvane.Services;

namespace Corvane.Events;

/// <summary>Notifies the screens that sell offers for real money when offers may have changed.</summary>
static class SellingScreens
{
    /// <summary>Calls a method when the screen becomes the top one, and whenever offers may have changed while it is on top.</summary>
    /// <remarks>Chain <c>To</c> to subscribe to further modules. The method isn't called during a purchase, because the screen closes after it.</remarks>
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
