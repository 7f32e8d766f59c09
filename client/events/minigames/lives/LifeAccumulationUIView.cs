using Corvane.Events;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>An item that the player can collect for free at regular intervals.</summary>
public sealed class LifeAccumulationUIView : BaseItemUIState
{
    readonly Bar _bar = new(Tone.Honey, 44);
    readonly DisplayTimer _timer;
    Data _data = null!;

    public LifeAccumulationUIView() : base(Tone.Leaf)
    {
        BuyButton.Localized(GlobalKeys.Free);
        _timer = new() { progressBar = new(_bar, ProgressBarFormat.Timer), onTimer = UpdateData };
        _timer.Add(_bar.In(Anchor.Fill));
        this.Add(_timer.Sized(236, 44).On(Anchor.Bottom, y: ButtonY));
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
        if (!canCollect)
            _timer.range = new(promo.AccumulationTime - promo.AccumulationDuration, promo.AccumulationTime);
    }

    protected override async Task OnBuyLifeClick()
    {
        if (!_data.promo.CanCollectFreeCurrency)
            return;
        var response = await _data.promo.Send(new Promotions.EventCollectAccumulatedCurrency { eventData = _data.promo.EventData });
        if (response == null)
            return;
        ItemStack[] rewards = [.. response.rewards ?? []];
        await ShowRewards(rewards);
        _data.Screen.SetResult(new(null, rewards));
        if (!IsDestroyed)
            UpdateData();
    }

    /// <param name="Screen">The shop that offers the item.</param>
    /// <param name="promo">The event that gives the item.</param>
    /// <param name="Item">The item.</param>
    public sealed record Data(ItemShopScreen Screen, IEventWithAccumulatableItemBehaviour promo, ItemStack Item) : LifeUIStateData(Screen)
    {
        public override ItemUIStateType StateType => ItemUIStateType.Free;

        public override BaseItemUIState CreateView() => new LifeAccumulationUIView();
    }
}
