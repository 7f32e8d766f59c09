using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>An exclamation mark that appears while the player can get lives for free, as a regular gift or for a rewarded video.</summary>
public sealed class EventLifeAvailableNotifierView : UIComponent
{
    readonly NotifyMark _mark = new();
    IEventWithLifeShopBehaviour? _lifeShopBehaviour;
    Timer? _timer;

    public EventLifeAvailableNotifierView()
    {
        this.Sized(0, 0).On(Anchor.TopRight, 6, 4);
        Children = [_mark];
        // Follow also calls UpdateView at once.
        FollowWhileEnabled(() => Advertisement.Follow(UpdateView));
    }

    public void Setup(IEventWithLifeShopBehaviour? behaviour)
    {
        _lifeShopBehaviour = behaviour;
        UpdateView();
    }

    protected override void OnDisable() => _timer?.Stop();

    /// <summary>Shows the exclamation mark if a free life is available. Otherwise hides it until the next one is.</summary>
    public void UpdateView()
    {
        _timer?.Stop();
        // Null if the event gives no free lives, or is over. Then there is no next life to wait for.
        var gifts = _lifeShopBehaviour?.LifeShopProgress;
        var video = _lifeShopBehaviour?.CurrencyShopData.advertisementData;
        bool isAvailable = gifts is { CanCollectCurrency: true } || video.CanGetReward();
        _mark.SetActive(NotifyMark.Type.Exclamation, isAvailable);
        if (isAvailable || gifts == null || !IsRunning)
            return;
        // Without a video, NextRewardTime returns Timestamp.Maximum.
        _timer = Timer.SetTimeout(UpdateView, Timestamp.Min(gifts.AccumulationTime, video.NextRewardTime()));
    }
}
