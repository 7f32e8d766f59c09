using Corvane.Gui;
using Corvane.Gui.Services;
using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>
/// Shows rewarded videos, one at a time: <c>if (data.CanShow() &amp;&amp; await IronSourceHandler.Instance.Watch(data) is { } rewards) …</c>
/// Who was rewarded and lost the game before the server knew of it gets the reward after the next login.
/// </summary>
public sealed partial class IronSourceHandler : IVideoListener
{
    static readonly Lkey NoRewardTitle = "No video just now", NoRewardMessage = "Try again a little later, there may be one then.";

    static readonly PerRun<IronSourceHandler> Run = new(() => new());

    IVideoService? _service;

    /// <summary>Somebody has asked for a video and has no answer yet.</summary>
    bool _isTaken;

    /// <summary>Where the last video was shown, until it is known what it has earned.</summary>
    AdvertisementDataBase? _currentAdData;

    /// <summary>Whether the video was watched to its reward. Null while none is shown.</summary>
    TaskCompletionSource<bool>? _reward;

    /// <summary>The last video is gone.</summary>
    TaskCompletionSource? _close;

    public static IronSourceHandler Instance => Run.Value;

    /// <summary>This device may show videos at all.</summary>
    public static bool IsEnabled => PlatformConfig is not { } config
        || config.IsEnable && App.Platform.Device.Memory / MemoryController.MiB >= config.minRamMegabytes
        && (!OperatingSystem.IsAndroid() || OperatingSystem.IsAndroidVersionAtLeast(config.minDeviceVersion));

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

    /// <summary>None for desktops.</summary>
    static GlobalAdvertisementConfig.PlatformAdvertisementConfig? PlatformConfig => AppVersion.Platform switch
    {
        AppPlatform.Android => GlobalConfigs.Instance.Data.advertisement.android,
        AppPlatform.iOS => GlobalConfigs.Instance.Data.advertisement.ios,
        _ => null,
    };

    /// <summary>After each login.</summary>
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

    /// <summary>For developers.</summary>
    public void ValidateIntegration() => _service?.ValidateIntegration();

    /// <summary>Shows a video and has the server give what it earns.</summary>
    /// <returns>What the player has got. Null when they haven't watched to the end.</returns>
    /// <inheritdoc cref="ShowRewarded"/>
    public async Task<ItemStack[]?> Watch(AdvertisementDataBase data, AnyObjectWrapper rewardParams = default)
    {
        if (!await ShowRewarded(data, rewardParams))
            return null;
        await WaitVideoClose();
        return await TakeReward(data, rewardParams: rewardParams);
    }

    /// <param name="data">Where the player asks for it.</param>
    /// <param name="rewardParams">What the server needs to know to give the reward.</param>
    /// <returns>Whether the player has watched it to its reward, which is then to be taken.</returns>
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
            // The record of this video takes the place of that one. Both may be for the same offer.
            await TakePendingReward().Settled();
            EndClose();
            if (!data.CanGetReward())
                return false;
            if ((!IsRewardedAvailable ? AdvResultType.NotAvailable : !HasAvailableMemory ? AdvResultType.NoMemory : default(AdvResultType?)) is { } obstacle)
            {
                SendAdsViewWindowEvent(data, obstacle);
                MessageBoxPopup.ShowOk(NoRewardMessage, GlobalKeys.Ok, NoRewardTitle).Forget();
                return false;
            }
            _currentAdData = data;
            if (data.needConfirmation && !await ScreenController.Screen<AdvertisementConfirmScreen>().Show(data).WaitForResult<AdvertisementConfirmScreen, bool>())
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

    /// <summary>Ends when no video is seen any more.</summary>
    public Task WaitVideoClose() => _close?.Task ?? Task.CompletedTask;

    /// <summary>Tells statistics what has become of the player's wish.</summary>
    public static void SendAdsViewWindowEvent(AdvertisementDataBase data, AdvResultType result) =>
        AnalyticsEvent.AdsViewWindow(data, result, MemoryController.GetMemoryInfo()).ClientTrack();

    async Task<bool> Show(AdvertisementDataBase data, AnyObjectWrapper rewardParams)
    {
        // Kept before the video begins: nobody knows when the game will end.
        Pending.Set(data, rewardParams);
        (_reward, _close) = (new(), new());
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

    /// <summary>What comes first decides.</summary>
    void Answer(bool isRewarded)
    {
        if (_reward is not { } reward)
            return;
        _reward = null;
        if (!isRewarded)
            Pending.Clear();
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
