using Corvane.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>The shop of an event, designed as a small museum with the event's main reward. Each event with a shop derives its own screen.</summary>
public abstract class EventShopScreen<T> : StallScreen, IScreenSetup<T> where T : PromoBehaviour, IEventWithShopBehavior
{
    const float Width = 1584, Left = 424;

    readonly EventShopRenderer _shopRenderer;
    readonly MainRewardShowcaseRenderer _mainReward = new(most: 1);
    readonly MinigameResourceCount _life = new() { Rect = { Anchor = Anchor.TopRight, Size = new(190, 70) } };

    /// <param name="keeper">The name of the shopkeeper's picture.</param>
    protected EventShopScreen(string keeper) : base((LString)"", StallWindow.Events)
    {
        _shopRenderer = new(Title, Width, Left);
        _shopRenderer.Add(Icons.Image(keeper, 236).Around(112, 156), _mainReward.At(44, 306));
        Content.Add(_shopRenderer.At(24, -2));
        _life.Rect.Position = new(-PurseWidth - 24, -10);
        var currencies = _shopRenderer.PlayerShopCurrencies.container;
        currencies.Rect.Anchor = Anchor.TopRight;
        currencies.Rect.Position = new(-PurseWidth - 240, -14);
        Body.Add(new Panel { With = [new FadingPart()], Children = [_life, currencies] }.In(Anchor.Fill));
    }

    public EventShopRenderer Shop => _shopRenderer;

    public async Task Setup(T promo)
    {
        promo.Ended.Follow(this);
        var life = (promo as IEventWithCostBehaviour)?.Life.eventCostItem;
        _life.Object.Active = life != null;
        if (life != null)
            _life.SetResource(life);
        var page = new PromoView.Data { promo = promo };
        await Task.WhenAll(_shopRenderer.Setup(page), _mainReward.Setup(page));
    }
}
