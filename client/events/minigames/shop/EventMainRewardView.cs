using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>One of the main rewards of an event, shown under a glass dome. The player buys it with items that are found in the event.</summary>
public sealed class EventMainRewardView : UIComponent, IDataView<EventMainRewardView.Data>
{
    /// <summary>The distance from the top to the board with the reward's name. The reward and its dome stand on this board.</summary>
    const float BoardY = 282;

    readonly ThingView _rewardView = new(276);
    readonly Label _name = Lettering.Outlined("", 34, Palette.Sign.Ink).Shrinking(22);
    readonly NeedItemStackLite _rewardCostView = new(62) { defaultMode = ItemStackView.ViewMode.InventoryRequired };

    /// <summary>The dome over a reward that the player can still buy, and the mark of one that the player has bought.</summary>
    readonly UIComponent _inStockState = new DomeShape().Drawn(), _outOfStockState = Badge.Check(34);

    readonly NestedLock _buying = new();
    Data _data = null!;

    public EventMainRewardView()
    {
        BuyButton.Clicked = () => OnBuyClick().Forget();
        BuyButton.Put(_rewardCostView.In(Anchor.Center));
        var board = new BlockShape(Palette.Sign, 16, 8).Drawn();
        board.Add(_name.In(Anchor.Fill, new(15, 4, 15, 12)));
        var buttonOrMark = new Panel { Children = [BuyButton.Sized(300, 78), _outOfStockState] };
        Rect.Size = new(324, 442);
        Children =
        [
            board.Sized(height: 66).In(Anchor.FillTop, new(0, BoardY, 0, 0)),
            _rewardView.On(Anchor.Top, y: BoardY - 118),
            _inStockState.Sized(280, 254).On(Anchor.Top, y: BoardY - 125),
            buttonOrMark.On(Anchor.Bottom, y: 40)
        ];
    }

    public BlockButton BuyButton { get; } = new(Tone.Milk);

    public void SetData(Data data)
    {
        _data = data;
        var prizes = data.behavior.MainRewardProgress!;
        var reward = prizes.MainRewards.ElementAt(data.index).reward;
        _rewardView.SetData(reward);
        _name.Localized(reward.GetName());
        bool isBought = !prizes.IsAvailableReward(data.index);
        _inStockState.Object.Active = BuyButton.Object.Active = !isBought;
        _outOfStockState.Object.Active = isBought;
        // This also resets the colour of the cost's text, which then fits the pale button. The green one needs another colour.
        _rewardCostView.SetData(prizes.MainRewardCost);
        BuyButton.Tone = prizes.CanGetMainReward ? Tone.Leaf : Tone.Milk;
        if (prizes.CanGetMainReward)
            _rewardCostView.count.label.On(BuyButton.Tone);
    }

    async Task OnBuyClick()
    {
        if (_buying.Locked || _data.behavior.MainRewardProgress is not { } prizes)
            return;
        if (!prizes.CanGetMainReward)
        {
            SoundConfig.C.notPossible.PlayOnceInUI();
            BuyButton.Refuse();
            return;
        }
        using var busy = _buying.Lock();
        var (index, behavior, screen) = _data;
        var response = await behavior.Send(new Promotions.EventGetMainReward { eventData = behavior.EventData, rewardIndex = index });
        // The time is up, so nothing was bought.
        if (response == null)
            return;
        await behavior.HandOver([.. response.rewards ?? []]).WaitForClose();
        screen.Close();
    }

    /// <param name="index">The index of the reward among <see cref="IEventWithMainRewardProgress.MainRewards"/>.</param>
    public sealed record Data(int index, IEventWithMainRewardBehavior behavior, UIScreen screen);
}
