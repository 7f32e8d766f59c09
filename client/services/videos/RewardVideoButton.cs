using Corvane.Gui.Shell;
using Corvane.Network;
using Corvane.Services;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Services;

/// <summary>Offers a rewarded video on the main screen for a limited time.</summary>
public sealed class RewardVideoButton : HudButton<Advertisement>
{
    readonly Amount _reward = new("money", "", 26);

    /// <summary>The picture in <see cref="_reward"/>. It changes with the reward.</summary>
    readonly Image _rewardIcon;

    readonly TimeLabel _timer = new("", Palette.Cocoa, 26);

    /// <summary>Locked while the server starts an offer.</summary>
    readonly NestedLock _refreshing = new();

    /// <summary>Calls <see cref="UpdateData"/> when an offer starts or ends.</summary>
    Timer? _delay;

    public RewardVideoButton() : base(new(130, 184))
    {
        _rewardIcon = _reward.Object.GetBelow<Image>()!;
        Body.Add(
            Icons.Image("video", 112).Around(65, 58), new Badge("!", Tone.Honey, 20).Around(114, 16),
            new Pill(40, _reward).Around(65, 112), new Pill(40, _timer) { Color = Tone.Honey.Light }.Around(65, 158));
    }

    /// <summary>The object that receives the clicks.</summary>
    public SceneObject Target => Body.Object;

    static AdvertisementData? Data => GlobalConfigs.Instance.hudAdvertisement;

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => Invalidate()));
        OwnWhileEnabled(EventManager.Instance.AddHandler<AchievedLevel>(_ => Invalidate()));
        OwnWhileEnabled(() => _delay?.Stop());
    }

    protected override void UpdateData()
    {
        if (!_refreshing.Locked)
            Refresh().Forget();
    }

    protected override void Open()
    {
        var screen = MainScreen.Instance!;
        if (!screen.Locked)
            screen.During(MainScreen.StateType.None, Watch(screen)).Forget();
    }

    /// <summary>Shows the button while there is an offer, and schedules the next change.</summary>
    async Task Refresh()
    {
        if (Data is not { } data)
        {
            IsShown = false;
            return;
        }
        if (TutorialSystem.active || !data.CanShow() || Inventory.InstanceReadonly.level < data.minLevel)
        {
            IsShown = false;
            if (Module.GetProgress(data) is { IsAvailable: false } waiting)
                RefreshAt(waiting.NextAvailableTime);
            return;
        }
        if (IsDue(data))
        {
            // Starts a new offer. The profile stores its beginning, so that it doesn't start again with each start of the game.
            using (_refreshing.Lock())
                await new Advertisement.Activate { data = data };
            if (IsDestroyed)
                return;
        }
        ShowOffer(data, Module.GetProgress(data)!);
    }

    /// <summary>Returns whether a new offer starts now: if there was none yet, or if the waiting time after the last one is over.</summary>
    static bool IsDue(AdvertisementData data) => Module.GetProgress(data) is not { isActive: true } last || last.NextAvailableTime.Passed;

    /// <summary>Shows the reward and the remaining time of the offer, or hides the button if the offer has expired.</summary>
    void ShowOffer(AdvertisementData data, AdvertisementProgressBase progress)
    {
        var end = progress.lastShowTime + data.showDuration;
        bool wasShown = IsShown;
        IsShown = progress.isActive && !end.Passed;
        if (IsShown)
        {
            var reward = data.GetRewardData()?.Rewards.FirstOrDefault() ?? ItemStack.None;
            _rewardIcon.Sprite = reward.GetIconSprite();
            _reward.Text = $"+{reward.amount}";
            _timer.Localized(new LTimeLeft(end, isShort: true));
        }
        if (IsShown && !wasShown)
        {
            Log.Info("AdsPlacementShown: HUD");
            AnalyticsEvent.AdsPlacementShown(data).ClientTrack();
        }
        RefreshAt(end.Passed ? progress.NextAvailableTime : end);
    }

    void RefreshAt(Timestamp time) => Timer.SetTimeout(ref _delay, () => RefreshForPlayer().Forget(), time);

    async Task RefreshForPlayer()
    {
        // An offer is short, so it must not start while the game is minimised.
        await Connection.WaitForPlayer();
        Invalidate();
    }

    /// <summary>Shows the video, and then its reward, which flies to the counters.</summary>
    /// <returns>Whether the player has watched the video to the end.</returns>
    static async Task<bool> Watch(MainScreen screen)
    {
        using var busy = screen.Lock();
        if (await IronSourceHandler.Instance.Watch(Data!) is not { } rewards)
            return false;
        DropSystem.Drop(rewards, WorldController.Instance!.CameraController.WorldFocus);
        return true;
    }
}
