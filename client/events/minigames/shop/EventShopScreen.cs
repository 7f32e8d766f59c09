using Corvane.Events;
using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>The shop of an event, designed as a small museum with the event's main reward. Each event with a shop derives its own screen.</summary>
public abstract class EventShopScreen<T> : StallScreen, IScreenSetup<T> where T : PromoBehaviour, IEventWithShopBehavior
{
    /// <summary>The width of the shop, and of the area to the left of its shelves, which contains the shopkeeper and the main reward.</summary>
    const float Width = 1584, Left = 424;

    /// <summary>The next main reward that the player can still get. If the player has all, the first one.</summary>
    readonly MainRewardShowcaseRenderer _mainReward = new(most: 1);

    /// <summary>Counts the item that a game of the event costs, such as a life or a shovel. Hidden if the event has none.</summary>
    readonly MinigameResourceCount _costItem = new MinigameResourceCount().Sized(190, 70);

    protected EventShopScreen(string keeper) : base((LString)"", StallWindow.Events)
    {
        Shop = new(Title, keeper, Width, Left);
        Shop.Add(_mainReward.At(44, 306));
        Content.Add(Shop.At(24, -2));
        // Both counters are to the left of the purse. The currencies keep their place if the event has no cost item.
        float costItemRight = PurseWidth + 24, currenciesRight = costItemRight + _costItem.Rect.Size.X + 26;
        var currencies = Shop.PlayerShopCurrencies.container;
        Body.Add(new Panel
        {
            With = [new FadingPart()],
            Children = [_costItem.In(Anchor.TopRight, new(0, 10, costItemRight, 0)), currencies.In(Anchor.TopRight, new(0, 14, currenciesRight, 0))]
        }.In(Anchor.Fill));
    }

    public EventShopRenderer Shop { get; }

    public async Task Setup(T promo)
    {
        // Closes the screen when the event ends.
        promo.Ended.Follow(this);
        var costItem = (promo as IEventWithCostBehaviour)?.Life.eventCostItem;
        _costItem.Object.Active = costItem != null;
        if (costItem != null)
            _costItem.SetResource(costItem);
        var page = new PromoView.Data { promo = promo };
        await Task.WhenAll(Shop.Setup(page), _mainReward.Setup(page));
    }
}
