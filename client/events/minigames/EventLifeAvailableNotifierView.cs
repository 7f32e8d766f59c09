using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>An exclamation mark that appears while the player can get lives for free, either as a gift or by watching a rewarded video.</summary>
public sealed class EventLifeAvailableNotifierView : UIComponent
{
    readonly NotifyMark _mark = new();
    IEventWithLifeShopBehaviour? _lifeShopBehaviour;
    Timer? _timer;

    public EventLifeAvailableNotifierView()
    {
        this.Sized(0, 0).On(Anchor.TopRight, 6, 4);
        Children = [_mark];
    }

    public void Setup(IEventWithLifeShopBehaviour? behaviour)
    {
        _lifeShopBehaviour = behaviour;
        UpdateView();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(Advertisement.Follow(UpdateView));
        OwnWhileEnabled(() => _timer?.Stop());
    }

    /// <summary>Shows the exclamation mark if a free life is available. Otherwise hides it, and sets a timer for the next free life.</summary>
    public void UpdateView()
    {
        _timer?.Stop();
        var (gifts, video) = (_lifeShopBehaviour?.LifeShopProgress, _lifeShopBehaviour?.CurrencyShopData.advertisementData);
        bool hasGift = gifts is { CanCollectCurrency: true } || video.CanGetReward();
        _mark.SetActive(NotifyMark.Type.Exclamation, hasGift);
        if (hasGift || gifts == null || !IsRunning)
            return;
        _timer = Timer.SetTimeout(UpdateView, Timestamp.Min(gifts.AccumulationTime, video.NextRewardTime()));
    }
}
