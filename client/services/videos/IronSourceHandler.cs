using Corvane.Gui;
using Corvane.Gui.Services;
using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Shows rewarded videos, one at a time. If the game ends before the server has given the reward, the player gets it after the next login.</summary>
/// <remarks>
/// For example, <c>if (data.CanShow() &amp;&amp; await IronSourceHandler.Instance.Watch(data) is { } rewards) …</c>
/// The other part of the class, in <c>IronSourceHandler.Rewards.cs</c>, requests the rewards, and saves the last video until its reward is given.
/// </remarks>
public sealed partial class IronSourceHandler : IVideoListener
{
    static readonly Lkey NoRewardTitle = "No video just now", NoRewardMessage = "Try again a little later: there may be one then.";

    static readonly PerRun<IronSourceHandler> Run = new(() => new());

    IVideoService? _service;

    /// <summary>Whether a requested video hasn't ended yet, so that further requests are refused.</summary>
    bool _isTaken;

    /// <summary>The video whose revenue hasn't been reported to analytics yet, or null.</summary>
    AdvertisementDataBase? _currentAdData;

    /// <summary>The result of the current video, which is true if the player has earned the reward. Null while no video is playing.</summary>
    TaskCompletionSource<bool>? _reward;

    /// <summary>Completes when the current video closes. Null while no video is open.</summary>
    TaskCompletionSource? _close;

    public static IronSourceHandler Instance => Run.Value;

    /// <summary>Whether videos are enabled on this platform, and the device has enough memory and a recent enough system for them.</summary>
    public static bool IsEnabled => PlatformConfig is not { } config
        || (config.IsEnable
            && App.Platform.Device.Memory / MemoryController.MiB >= config.minRamMegabytes
            && (!OperatingSystem.IsAndroid() || OperatingSystem.IsAndroidVersionAtLeast(config.minDeviceVersion)));

    public static bool HasAvailableMemory
    {
        get
        {
            if (PlatformConfig is not { } config)
                return true;
            var memory = MemoryController.GetMemoryInfo();
            return memory.unusedReservedMemory >= config.minFreeMemory || memory.unusedReservedMemory + memory.unusedSystemMemory > config.minFreeMemory;
        }
    }

    public bool IsRewardedAvailable => _service is { IsRewardedAvailable: true };

    /// <summary>The settings of this platform, or null on desktops.</summary>
    static GlobalAdvertisementConfig.PlatformAdvertisementConfig? PlatformConfig => AppVersion.Platform switch
    {
        AppPlatform.Android => GlobalConfigs.Instance.Data.advertisement.android,
        AppPlatform.iOS => GlobalConfigs.Instance.Data.advertisement.ios,
        _ => null,
    };

    /// <summary>Starts the video service. Called at each start of the game, after the login.</summary>
    public void Initialize(IVideoService service)
    {
        if (!IsEnabled)
            return;
        _service = service;
        var keys = AdvertisementConfig.instance;
        service.Initialize((AppVersion.Platform == AppPlatform.iOS ? keys?.iOSAppId : keys?.androidAppId) ?? "", this);
        service.SetUserId(Profile.current!.id!);
        GameRun.Current.Own(VornSchedule.Instance.OnPause.Follow(service.OnApplicationPause));
    }

    /// <inheritdoc cref="IVideoService.ValidateIntegration"/>
    public void ValidateIntegration() => _service?.ValidateIntegration();

    /// <summary>Shows a video and requests its reward from the server.</summary>
    /// <returns>The reward, or null if the player hasn't watched the video to the end.</returns>
    /// <inheritdoc cref="ShowRewarded"/>
    public async Task<ItemStack[]?> Watch(AdvertisementDataBase data, AnyObjectWrapper rewardParams = default)
    {
        if (!await ShowRewarded(data, rewardParams))
            return null;
        await WaitVideoClose();
        return await TakeReward(data, rewardParams: rewardParams);
    }

    /// <summary>Shows a video. If the player has earned the reward, the caller must request it with <see cref="TakeReward"/>.</summary>
    /// <param name="rewardParams">Additional data that the server needs for the reward of some offers.</param>
    /// <returns>Whether the player has earned the reward.</returns>
    public async Task<bool> ShowRewarded(AdvertisementDataBase data, AnyObjectWrapper rewardParams = default)
    {
        if (_isTaken)
        {
            Log.Warning("Can`t show rewarded ads. Previous rewardCallback != null");
            return false;
        }
        _isTaken = true;
        try
        {
            await (Connection.Current?.WaitForAllRequests() ?? Task.CompletedTask);
            EndClose();
            // The new video will overwrite the saved data of the last one, so wait until the server has given the reward for that one.
            await TakePendingReward().Settled();
            while (_isRewardExpected && !_run.IsOver)
                await Wait.NextFrame;
            if (_run.IsOver || !data.CanGetReward())
                return false;
            if (GetObstacle() is { } obstacle)
            {
                SendAdsViewWindowEvent(data, obstacle);
                MessageBoxPopup.ShowOk(NoRewardMessage, GlobalKeys.Ok, NoRewardTitle).Forget();
                return false;
            }
            _currentAdData = data;
            if (data.needConfirmation
                && !await ScreenController.Screen<AdvertisementConfirmScreen>().Show(data).WaitForResult<AdvertisementConfirmScreen, bool>())
            {
                SendAdsViewWindowEvent(data, AdvResultType.Skip);
                return false;
            }
            SendAdsViewWindowEvent(data, AdvResultType.Start);
            return await Show(data, rewardParams);
        }
        finally
        {
            _isTaken = false;
        }
    }

    /// <summary>Waits until the last video has closed.</summary>
    public Task WaitVideoClose() => _close?.Task ?? Task.CompletedTask;

    /// <summary>Reports to analytics whether a requested video was shown, or why not.</summary>
    public static void SendAdsViewWindowEvent(AdvertisementDataBase data, AdvResultType result) =>
        AnalyticsEvent.AdsViewWindow(data, result, MemoryController.GetMemoryInfo()).ClientTrack();

    /// <summary>Returns the reason why no video can be played now, or null.</summary>
    AdvResultType? GetObstacle()
    {
        if (!IsRewardedAvailable)
            return AdvResultType.NotAvailable;
        return HasAvailableMemory ? null : AdvResultType.NoMemory;
    }

    async Task<bool> Show(AdvertisementDataBase data, AnyObjectWrapper rewardParams)
    {
        // Save the data of the video before it starts. If the game ends during the video, the player can still get the reward after the next login.
        Pending.Set(data, rewardParams);
        _isRewardExpected = true;
        _reward = new();
        _close = new();
        var reward = _reward.Task;
        try
        {
            _service!.ShowRewarded(data.placement);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            OnShowFailed(0, failure.Message);
        }
        return await reward;
    }

    /// <summary>Ends the wait for the result of a video. Only the first call has an effect.</summary>
    void Answer(bool isRewarded)
    {
        if (_reward is not { } reward)
            return;
        _reward = null;
        if (!isRewarded)
            ForgetVideo();
        reward.SetResult(isRewarded);
    }

    void EndClose()
    {
        var close = _close;
        _close = null;
        close?.SetResult();
    }

    void IVideoListener.OnOpened() => Log.Info("Rewarded video opened");

    void IVideoListener.OnStarted() => Log.Info("Rewarded video started");

    void IVideoListener.OnEnded() => Log.Info("Rewarded video ended");

    void IVideoListener.OnRewarded(string placement)
    {
        Log.Info($"Rewarded video success. Placement {placement}");
        Answer(isRewarded: true);
    }

    void IVideoListener.OnClosed()
    {
        Log.Info("Rewarded video closed");
        EndClose();
        // Has no effect if the player has earned the reward: OnRewarded was then called before.
        Answer(isRewarded: false);
    }

    void IVideoListener.OnShowFailed(int code, string description) => OnShowFailed(code, description);

    void OnShowFailed(int code, string description)
    {
        EndClose();
        Log.Info($"Rewarded video failed to show. Code {code} description: {description}");
        Answer(isRewarded: false);
    }

    void IVideoListener.OnClicked(string placement) => Log.Info($"Rewarded video clicked. Placement {placement}");

    void IVideoListener.OnAvailableChanged(bool isAvailable) => Log.Info($"Rewarded video available changed {isAvailable}");

    void IVideoListener.OnImpression(string? details, double? revenue)
    {
        if (details == null)
            return;
        Log.Info($"impression received {details}");
        if (_currentAdData is { } data)
            AnalyticsEvent.AdsGetRevenue(data, details, revenue).ClientTrack();
        _currentAdData = null;
    }
}
