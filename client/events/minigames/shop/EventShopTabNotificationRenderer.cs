using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>An exclamation mark on the button that opens an event's shop. It appears while the player can afford an offer in the shop.</summary>
public sealed class EventShopTabNotificationRenderer : WalletBlockRenderer
{
    readonly NotifyMark _notificationRoot = new();
    IEventWithShopBehavior? _eventBehavior;

    public EventShopTabNotificationRenderer()
    {
        Rect.Size = default;
        Children = [_notificationRoot];
    }

    public override Task Setup(PromoView.Data data)
    {
        _eventBehavior = data.promo as IEventWithShopBehavior;
        UpdateView();
        return base.Setup(data);
    }

    public override void UpdateView() =>
        _notificationRoot.SetActive(NotifyMark.Type.Exclamation, _eventBehavior?.ShopProgress?.EventShop.GetAvailableShopItemsCount() > 0);
}
