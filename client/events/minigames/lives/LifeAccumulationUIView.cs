/*
 * Offers a free item that becomes collectable again after a wait, with the button and the
 * countdown sharing one place on the card. UpdateData picks which of them shows from the event's
 * state; it runs when data is set, from the timer's callback and after a collection. A click sends
 * the request to the event, shows the rewards and then stores the shop's result without closing
 * it.
 */
using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The content of a card in an <see cref="ItemShopScreen"/>: an item that the player can collect for free at regular intervals.</summary>
public sealed class LifeAccumulationUIView : BaseItemUIState
{
    readonly DisplayTimer _timer;
    Data _data = null!;

    public LifeAccumulationUIView(ItemPicture picture) : base(Tone.Leaf, picture)
    {
        BuyButton.Localized(GlobalKeys.Free);
        var bar = new Bar(Tone.Honey, 44);
        _timer = new() { progressBar = new(bar, ProgressBarFormat.Timer), onTimer = UpdateData, Children = [bar.In(Anchor.Fill)] };
        CountdownLayer.Add(_timer.Sized(236, 44).On(Anchor.Bottom, y: ButtonY));
    }

    public override void SetData(LifeUIStateData data)
    {
        _data = (Data)data;
        IconArea.Show(_data.Item.GetIconSprite());
        UpdateData();
    }

    /// <summary>Shows the button if the item can be collected now. Otherwise shows the remaining time.</summary>
    void UpdateData()
    {
        var promo = _data.promo;
        bool canCollect = promo.CanCollectFreeCurrency;
        Count = promo.AccumulationCount;
        CanBuy = BuyButton.Object.Active = canCollect;
        _timer.Object.Active = !canCollect;
        if (canCollect)
            return;
        var end = promo.AccumulationTime;
        // The range begins one full duration before the end: for a 4-hour wait that ends at 12:00,
        // it runs from 8:00 to 12:00.
        _timer.range = new(end - promo.AccumulationDuration, end);
    }

    protected override async Task OnBuyLifeClick()
    {
        // The state can have changed since the card was last updated.
        if (!_data.promo.CanCollectFreeCurrency)
            return;
        var response = await _data.promo.Send(new Promotions.EventCollectAccumulatedCurrency { eventData = _data.promo.EventData });
        // Without a response, neither the card nor the shop's result changes.
        if (response == null)
            return;
        ItemStack[] rewards = [.. response.rewards ?? []];
        await ShowRewards(rewards);
        _data.Screen.SetResult(new(null, rewards));
        // The card can be destroyed during the awaits above, for example if the shop closes.
        if (!IsDestroyed)
            UpdateData();
    }

    public sealed record Data(ItemShopScreen Screen, IEventWithAccumulatableItemBehaviour promo, ItemStack Item) : LifeUIStateData(Screen, ItemUIStateType.Free)
    {
        public override BaseItemUIState CreateView() => new LifeAccumulationUIView(Screen.CreatePicture());
    }
}
