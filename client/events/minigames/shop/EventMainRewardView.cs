using Corvane.Events;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>One of the main rewards of an event, shown under a glass dome. The player buys it with items that are found in the event.</summary>
public sealed class EventMainRewardView : UIComponent, IDataView<EventMainRewardView.Data>
{
    const float Width = 324;

    readonly ThingView _rewardView = new(276);
    readonly Label _name = Lettering.Outlined("", 34, Palette.Sign.Ink);
    readonly NeedItemStackLite _rewardCostView = new(62) { defaultMode = ItemStackView.ViewMode.InventoryRequired };
    readonly UIComponent _inStockState = new ShapeImage { Shape = new DomeShape(), TakesPointers = false }, _outOfStockState = Badge.Check(34);
    readonly NestedLock _buying = new();
    Data? _data;

    public EventMainRewardView()
    {
        BuyButton.Clicked = () => OnBuyClick().Forget();
        (_rewardCostView.Rect.Anchor, _rewardCostView.Rect.Position) = (Anchor.Center, default);
        BuyButton.Put(_rewardCostView);
        _name.MinFontSize = 22;
        Rect.Size = new(Width, 442);
        this.Add(
            new ShapeImage { Shape = new BlockShape(Palette.Sign, 16, 8), TakesPointers = false }.At(0, 282, Width, 66),
            _name.Around(Width / 2, 311, Width - 30, 50),
            _rewardView.Around(Width / 2, 164),
            _inStockState.At(22, 30, 280, 254),
            BuyButton.Around(Width / 2, 402, 300, 78),
            _outOfStockState.Around(Width / 2, 402));
    }

    public BlockButton BuyButton { get; } = new(Tone.Milk);

    public void SetData(Data data)
    {
        _data = data;
        if (data.behavior.MainRewardProgress is not { } prizes || !prizes.TryGetRewardByIndex(data.index, out var prize))
            return;
        bool isAvailable = prizes.IsAvailableReward(data.index);
        _inStockState.Object.Active = BuyButton.Object.Active = isAvailable;
        _outOfStockState.Object.Active = !isAvailable;
        BuyButton.Tone = prizes.CanGetMainReward ? Tone.Leaf : Tone.Milk;
        _rewardView.SetData(prize!.reward);
        _name.Localized(prize.reward.GetName());
        _rewardCostView.SetData(prizes.MainRewardCost);
        if (prizes.CanGetMainReward)
            _rewardCostView.count!.label.On(BuyButton.Tone);
    }

    async Task OnBuyClick()
    {
        if (_buying.Locked || _data is not { behavior.MainRewardProgress: { } prizes } data)
            return;
        if (!prizes.CanGetMainReward)
        {
            SoundConfig.C.notPossible.PlayOnceInUI();
            BuyButton.Refuse();
            return;
        }
        using var busy = _buying.Lock();
        if (await data.behavior.Send(new Promotions.EventGetMainReward { eventData = data.behavior.EventData, rewardIndex = data.index }) is not { } response)
            return;
        await data.behavior.HandOver([.. response.rewards ?? []]).WaitForClose();
        data.screen.Close();
    }

    /// <param name="index">The index of the reward in its event.</param>
    /// <param name="behavior">The event.</param>
    /// <param name="screen">The screen that closes after the player has got the reward.</param>
    public sealed record Data(int index, IEventWithMainRewardBehavior behavior, UIScreen screen);
}
