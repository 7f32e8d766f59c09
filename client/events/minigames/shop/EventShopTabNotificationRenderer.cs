using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>An exclamation mark on the button that opens an event's shop. It appears while the player can afford an offer in the shop.</summary>
public sealed class EventShopTabNotificationRenderer : WalletBlockRenderer
{
    readonly NotifyMark _notificationRoot = new();

    public EventShopTabNotificationRenderer()
    {
        Rect.Size = default;
        Children = [_notificationRoot];
    }

    public override void UpdateView() =>
        _notificationRoot.SetActive(NotifyMark.Type.Exclamation, (Promo as IEventWithShopBehavior)?.ShopProgress?.EventShop.GetAvailableShopItemsCount() > 0);
}
