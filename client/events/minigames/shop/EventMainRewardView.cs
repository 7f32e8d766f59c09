using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>One of the main rewards of an event, shown under a glass dome. The player buys it with items that are found in the event.</summary>
public sealed class EventMainRewardView : UIComponent, IDataView<EventMainRewardView.Data>
{
    /// <summary>The distance from the lower edge to the centre of the button, or of the mark that replaces it, in UI units.</summary>
    const float ButtonY = 40;

    readonly ThingView _rewardView = new(276);
    readonly Label _name = Lettering.Outlined("", 34, Palette.Sign.Ink).Shrinking(22);
    readonly NeedItemStackLite _rewardCostView = new(62) { defaultMode = ItemStackView.ViewMode.InventoryRequired };
    readonly ShapeImage _inStockState = new DomeShape().Drawn();
    readonly UIComponent _outOfStockState = Badge.Check(34);
    readonly NestedLock _buying = new();
    Data? _data;

    public EventMainRewardView()
    {
        BuyButton.Clicked = () => OnBuyClick().Forget();
        BuyButton.Put(_rewardCostView.In(Anchor.Center));
        var board = new BlockShape(Palette.Sign, 16, 8).Drawn();
        board.Add(_name.In(Anchor.Fill, new(15, 4, 15, 12)));
        Rect.Size = new(324, 442);
        Children =
        [
            board.Sized(height: 66).In(Anchor.FillTop, new(0, 282, 0, 0)),
            _rewardView.On(Anchor.Top, y: 164),
            _inStockState.Sized(280, 254).In(Anchor.Top, new(0, 30, 0, 0)),
            BuyButton.Sized(300, 78).On(Anchor.Bottom, y: ButtonY),
            _outOfStockState.On(Anchor.Bottom, y: ButtonY)
        ];
    }

    public BlockButton BuyButton { get; } = new(Tone.Milk);

    public void SetData(Data data)
    {
        _data = data;
        // The showcase creates views only for existing rewards.
        if (data.behavior.MainRewardProgress is not { } prizes || !prizes.TryGetRewardByIndex(data.index, out var prize))
            return;
        // False if the player has bought the reward. CanGetMainReward says whether the player can pay for one.
        bool isAvailable = prizes.IsAvailableReward(data.index);
        _inStockState.Object.Active = BuyButton.Object.Active = isAvailable;
        _outOfStockState.Object.Active = !isAvailable;
        BuyButton.Tone = prizes.CanGetMainReward ? Tone.Leaf : Tone.Milk;
        _rewardView.SetData(prize!.reward);
        _name.Localized(prize.reward.GetName());
        _rewardCostView.SetData(prizes.MainRewardCost);
        // SetData has coloured the amount for a pale background. The button is green if the player can pay.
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
        var response = await data.behavior.Send(new Promotions.EventGetMainReward { eventData = data.behavior.EventData, rewardIndex = data.index });
        if (response == null)
            return;
        await data.behavior.HandOver([.. response.rewards ?? []]).WaitForClose();
        data.screen.Close();
    }

    public sealed record Data(int index, IEventWithMainRewardBehavior behavior, UIScreen screen);
}
