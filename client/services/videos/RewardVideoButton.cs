using Corvane.Gui.Shell;
using Corvane.Network;
using Corvane.Services;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Services;

/// <summary>Offers a rewarded video on the main screen for a limited time. After a waiting time, the button starts the next offer itself.</summary>
/// <remarks>An offer ends when the player has watched the video or its time is up. The next waiting time counts from the start of the offer.</remarks>
public sealed class RewardVideoButton : HudButton<Advertisement>
{
    readonly Amount _reward = new("money", "", 26);
    readonly TimeLabel _timer = new("", Palette.Cocoa, 26);

    /// <summary>Locked while an offer starts. Otherwise, the next update of the button could start another one.</summary>
    readonly NestedLock _starting = new();

    /// <summary>Updates the button when the offer ends, or when the next one can start.</summary>
    Timer? _delay;

    public RewardVideoButton() : base(new(130, 184))
    {
        Body.Add(
            Icons.Image("video", 112).On(Anchor.Top, y: 58),
            new Badge("!", Tone.Honey, 20).On(Anchor.TopRight, 16, 16),
            new Pill(40, _reward).On(Anchor.Top, y: 112),
            new Pill(40, _timer) { Color = Tone.Honey.Light }.On(Anchor.Top, y: 158));
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => Invalidate()));
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<AchievedLevel>(_ => Invalidate()));
    }

    /// <summary>The video and its reward. Null if the game has no video for the main screen.</summary>
    static AdvertisementData? Data => GlobalConfigs.Instance.hudAdvertisement;

    protected override void OnDisable() => _delay?.Stop();

    protected override void UpdateData()
    {
        if (Data is { } data && !_starting.Locked)
            Refresh(data).Forget();
    }

    /// <summary>Plays the video. In the meantime, the main screen shows only its counters.</summary>
    protected override void Open()
    {
        var screen = MainScreen.Instance!;
        if (!screen.Locked)
            screen.During(MainScreen.StateType.None, Watch(screen)).Forget();
    }

    /// <summary>Shows or hides the button. If a new offer is due, starts it first.</summary>
    async Task Refresh(AdvertisementData data)
    {
        bool canOffer = !TutorialSystem.active && data.CanShow() && Inventory.InstanceReadonly.level >= data.minLevel;
        if (!canOffer)
        {
            IsShown = false;
            // Nothing else updates the button at the end of the waiting time.
            if (Module.GetProgress(data) is { IsAvailable: false } last)
                RefreshAt(last.NextAvailableTime);
            return;
        }
        if (IsDue(data))
        {
            // The profile stores the beginning of the offer, so that it doesn't start again with each start of the game.
            using (_starting.Lock())
                await new Advertisement.Activate { data = data };
            if (IsDestroyed)
                return;
        }
        ShowOffer(data, Module.GetProgress(data)!);
    }

    /// <summary>Returns whether a new offer must start. The last one stays active until its video is watched or the waiting time is over.</summary>
    static bool IsDue(AdvertisementData data) => Module.GetProgress(data) is not { isActive: true } last || last.NextAvailableTime.Passed;

    /// <summary>Shows the reward and the remaining time of the last offer. If it has expired, hides the button until the next one.</summary>
    void ShowOffer(AdvertisementData data, AdvertisementProgressBase offer)
    {
        var end = offer.lastShowTime + data.showDuration;
        if (end.Passed)
        {
            IsShown = false;
            RefreshAt(offer.NextAvailableTime);
            return;
        }
        bool isNew = !IsShown;
        IsShown = true;
        var reward = data.GetRewardData()?.Rewards.FirstOrDefault() ?? ItemStack.None;
        _reward.Icon.Sprite = reward.GetIconSprite();
        _reward.Text = $"+{reward.amount}";
        _timer.Localized(new LTimeLeft(end, isShort: true));
        RefreshAt(end);
        if (isNew)
        {
            Log.Info("AdsPlacementShown: HUD");
            AnalyticsEvent.AdsPlacementShown(data).ClientTrack();
        }
    }

    void RefreshAt(Timestamp time) => Timer.SetTimeout(ref _delay, () => RefreshForPlayer().Forget(), time);

    async Task RefreshForPlayer()
    {
        // An offer is short, so it must not start while the game is minimised.
        await Connection.WaitForPlayer();
        Invalidate();
    }

    /// <summary>Shows the video, and then its reward, which flies to the counters.</summary>
    /// <returns>Whether the player has watched the video to the end. Unused, but <c>During</c> needs a task with a result.</returns>
    static async Task<bool> Watch(MainScreen screen)
    {
        using var busy = screen.Lock();
        var rewards = await IronSourceHandler.Instance.Watch(Data!);
        if (rewards != null)
            DropSystem.Drop(rewards, WorldController.Instance!.CameraController.WorldFocus);
        return rewards != null;
    }
}
