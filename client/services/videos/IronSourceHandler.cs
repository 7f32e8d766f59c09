using Corvane.Gui;
using Corvane.Gui.Services;
using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Shows rewarded videos, one at a time. If the game ends before a reward is given, the player usually gets it at a login within 5 minutes.</summary>
/// <remarks>
/// For example, <c>var rewards = data.CanShow() ? await IronSourceHandler.Instance.Watch(data) : null;</c>
/// IronSourceHandler.Rewards.cs requests the rewards, and saves each video until its reward is given.
/// </remarks>
public sealed partial class IronSourceHandler
{
    static readonly Lkey NoRewardTitle = "No video just now", NoRewardMessage = "Try again a little later: there may be one then.";

    static readonly PerRun<IronSourceHandler> Run = new(() => new());

    /// <summary>The run of the game to which this instance belongs. After a restart, there is a new instance.</summary>
    readonly GameRun _run = GameRun.Current;

    /// <summary>Locked until the requested video has ended. In the meantime, further requests are refused.</summary>
    readonly NestedLock _busy = new();

    /// <summary>Plays the videos of the service. Null until <see cref="Initialize"/> is called, or if videos are disabled.</summary>
    VideoPlayback? _playback;

    public static IronSourceHandler Instance => Run.Value;

    /// <summary>Whether videos are enabled on this platform, and the device has enough memory and a recent enough system for them.</summary>
    public static bool IsEnabled => PlatformConfig is not { } config
        || (config.IsEnable
            && App.Platform.Device.Memory / MemoryController.MiB >= config.minRamMegabytes
            && (!OperatingSystem.IsAndroid() || OperatingSystem.IsAndroidVersionAtLeast(config.minDeviceVersion)));

    /// <summary>Whether the game has enough free memory for a video, or can get it from the operating system. Always true on desktops.</summary>
    public static bool HasAvailableMemory => PlatformConfig is not { } config || HasFree(config.minFreeMemory, MemoryController.GetMemoryInfo());

    public bool IsRewardedAvailable => _playback is { Service.IsRewardedAvailable: true };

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
        _playback = new(service, onUnrewarded: ForgetVideo);
        var keys = AdvertisementConfig.instance;
        string? appKey = AppVersion.Platform == AppPlatform.iOS ? keys?.iOSAppId : keys?.androidAppId;
        service.Initialize(appKey ?? "", _playback);
        service.SetUserId(Profile.current!.id!);
        _run.Own(VornSchedule.Instance.OnPause.Follow(service.OnApplicationPause));
    }

    /// <inheritdoc cref="IVideoService.ValidateIntegration"/>
    public void ValidateIntegration() => _playback?.Service.ValidateIntegration();

    /// <summary>Shows a video and requests its reward from the server.</summary>
    /// <returns>The reward, or null if the player hasn't watched the video to the end.</returns>
    /// <inheritdoc cref="ShowRewarded"/>
    public async Task<ItemStack[]?> Watch(AdvertisementDataBase data, AnyObjectWrapper rewardParams = default)
    {
        bool hasEarned = await ShowRewarded(data, rewardParams);
        if (!hasEarned)
            return null;
        await WaitVideoClose();
        return await TakeReward(data, rewardParams: rewardParams);
    }

    /// <summary>Shows a video. If the player has earned the reward, the caller must request it with <see cref="TakeReward"/>.</summary>
    /// <param name="rewardParams">Additional data that the server needs for the reward of some offers.</param>
    /// <returns>Whether the player has earned the reward.</returns>
    public async Task<bool> ShowRewarded(AdvertisementDataBase data, AnyObjectWrapper rewardParams = default)
    {
        if (_busy.Locked)
        {
            // In this fixed text, "rewardCallback" means the caller that still waits for the other video.
            Log.Warning("Can`t show rewarded ads. Previous rewardCallback != null");
            return false;
        }
        using var busy = _busy.Lock();
        await FinishLastVideo();
        if (_run.IsOver || !data.CanGetReward())
            return false;
        var result = await Prepare(data);
        SendAdsViewWindowEvent(data, result);
        if (result is AdvResultType.NotAvailable or AdvResultType.NoMemory)
            MessageBoxPopup.ShowOk(NoRewardMessage, GlobalKeys.Ok, NoRewardTitle).Forget();
        if (result != AdvResultType.Start)
            return false;
        Save(data, rewardParams, Timestamp.Now, MemoryController.GetMemoryInfo());
        return await _playback!.Play(data.placement);
    }

    public Task WaitVideoClose() => _playback?.Closed ?? Task.CompletedTask;

    /// <summary>Reports to analytics whether a requested video was shown, or why not.</summary>
    public static void SendAdsViewWindowEvent(AdvertisementDataBase data, AdvResultType result) =>
        AnalyticsEvent.AdsViewWindow(data, result, MemoryController.GetMemoryInfo()).ClientTrack();

    static bool HasFree(int needed, MemoryInfo memory) =>
        memory.unusedReservedMemory >= needed || memory.unusedReservedMemory + memory.unusedSystemMemory > needed;

    /// <summary>Checks whether a video can be played now. If the offer requires it, also asks whether the player wants to watch it.</summary>
    /// <returns><see cref="AdvResultType.Start"/> if the video should start, otherwise the reason why not.</returns>
    async Task<AdvResultType> Prepare(AdvertisementDataBase data)
    {
        if (!IsRewardedAvailable)
            return AdvResultType.NotAvailable;
        if (!HasAvailableMemory)
            return AdvResultType.NoMemory;
        // The next revenue that the service reports belongs to this offer.
        _playback!.currentAdData = data;
        if (!data.needConfirmation)
            return AdvResultType.Start;
        bool isWanted = await ScreenController.Screen<AdvertisementConfirmScreen>().Show(data).WaitForResult<AdvertisementConfirmScreen, bool>();
        return isWanted ? AdvResultType.Start : AdvResultType.Skip;
    }
}
