using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

// Requests the rewards for videos. A saved video has this life cycle:
// 1. ShowRewarded saves the video when it starts.
// 2. TakeReward requests the reward. FollowRequest repeats that if the connection is lost, and TakePendingReward if the game has ended or restarted.
// 3. ForgetVideo deletes the video when the server has responded, when it has ended without a reward, or when the reward can't be requested any more.
public sealed partial class IronSourceHandler
{
    /// <summary>How long after the start of a video an interrupted reward can be requested. That is enough for the video and a restart of the game.</summary>
    static readonly Duration RewardPeriod = Duration.Minutes(5);

    /// <summary>Whether this run has already looked for a video that the last run left behind. Later, a saved video can be one of this run.</summary>
    bool _hasTakenPending;

    /// <summary>The saved video. Its <see cref="StorageData.adsData"/> is null if there is none. The next video overwrites the same object.</summary>
    static StorageData Pending => Storage.Player();

    /// <summary>Requests the reward for a video. Returns it as soon as the client has computed it, without waiting for the server.</summary>
    /// <param name="adsSkipped">Whether the player gets the reward without a video, because none was available.</param>
    /// <param name="rewardParams">The same value as for <see cref="ShowRewarded"/>.</param>
    public static async Task<ItemStack[]> TakeReward(AdvertisementDataBase data, bool adsSkipped = false, AnyObjectWrapper rewardParams = default)
    {
        // Keep this instance. If the game restarts during the wait, it knows that its run is over, and won't repeat a lost request.
        var handler = Instance;
        await Connection.WaitStableConnection();
        return await handler.Take(data, adsSkipped, rewardParams);
    }

    /// <summary>Requests the reward for a video that the end of the last run has interrupted. Only the first call in each run has an effect.</summary>
    public async Task TakePendingReward()
    {
        if (_hasTakenPending)
            return;
        _hasTakenPending = true;
        var video = await FindOpenVideo();
        if (video != null)
            await Take(video.adsData!, adsSkipped: false, video.rewardParams);
    }

    /// <summary>Waits until the server has given the reward for the last video, because the next one will overwrite its saved data.</summary>
    async Task FinishLastVideo()
    {
        await (Connection.Current?.WaitForAllRequests() ?? Task.CompletedTask);
        // The reward is requested when the video has closed, but some services never report that.
        _playback?.SetClosed();
        await TakePendingReward().Settled();
        // Whichever method has requested the reward, the saved video is deleted when the server has responded.
        while (!_run.IsOver && Pending.adsData != null)
            await Wait.NextFrame;
    }

    /// <summary>Returns the saved video if its reward can still be requested. Otherwise deletes the video and returns null.</summary>
    async Task<StorageData?> FindOpenVideo()
    {
        if (Pending.adsData == null)
            return null;
        // If the connection was lost, the profile shows only after the next login whether the server has already given the reward.
        await Connection.WaitStableConnection();
        // After a restart, the new instance requests the reward.
        if (_run.IsOver)
            return null;
        if (Pending.IsOpen)
            return Pending;
        ForgetVideo();
        return null;
    }

    /// <summary>Sends a request and returns the reward. The saved video is deleted later, when the server has responded.</summary>
    async Task<ItemStack[]> Take(AdvertisementDataBase data, bool adsSkipped, AnyObjectWrapper rewardParams)
    {
        var request = CreateRequest(data, adsSkipped, rewardParams);
        var videoStart = Pending.adsTimestamp;
        try
        {
            return [.. (await request).rewards ?? []];
        }
        finally
        {
            // If this reward needs no video, a saved one is another video, which still needs its data.
            if (!adsSkipped)
                FollowRequest(request, videoStart).Forget();
        }
    }

    static Advertisement.ShowAndTakeReward CreateRequest(AdvertisementDataBase data, bool adsSkipped, AnyObjectWrapper rewardParams) => new()
    {
        data = data,
        rewardParams = rewardParams,
        adsViewed = !adsSkipped,
        // Without a video, this is usually empty.
        beforeMemoryInfo = Pending.onShowMemory,
        afterMemoryInfo = MemoryController.GetMemoryInfo(),
    };

    /// <summary>Waits until the server has responded, and then deletes the saved video. If the connection is lost, sends a new request.</summary>
    /// <param name="videoStart">When the video started, which identifies it. A new video, which may have started after a restart, isn't deleted.</param>
    async Task FollowRequest(Advertisement.ShowAndTakeReward request, Timestamp videoStart)
    {
        // The caller of Take or the connection handles exceptions of the requests, so this method ignores them. All others are logged.
        await request.WaitForServerApprove().Settled();
        while (request.error is SharedLogicException { errorType: ErrorType.Disconnected or ErrorType.NoConnection })
        {
            var video = await FindOpenVideo();
            if (video == null)
                return;
            request = CreateRequest(video.adsData!, adsSkipped: false, video.rewardParams);
            videoStart = video.adsTimestamp;
            await request.WaitForServerApprove().Settled();
        }
        if (Pending.adsTimestamp == videoStart)
            ForgetVideo();
    }

    static void ForgetVideo() => Save(null, default, Timestamp.Null, default);

    static void Save(AdvertisementDataBase? data, AnyObjectWrapper rewardParams, Timestamp start, MemoryInfo memory)
    {
        var pending = Pending;
        pending.adsData = data;
        pending.rewardParams = rewardParams;
        pending.adsTimestamp = start;
        pending.onShowMemory = memory;
        // Otherwise, the change would be lost if the game ended unexpectedly.
        LocalStorage.Save();
    }

    sealed class Storage : LocalStorage.LocalStorageData<IronSourceHandler, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public AdvertisementDataBase? adsData;
        public AnyObjectWrapper rewardParams;

        /// <summary>When the video started.</summary>
        public Timestamp adsTimestamp;

        /// <summary>The memory use when the video started, for analytics.</summary>
        public MemoryInfo onShowMemory;

        /// <summary>Whether the reward can still be requested. False if the server has already given it, or if the video started too long ago.</summary>
        public bool IsOpen => adsData is { CanGiveLater: true } && IsRecent && !IsGiven && Advertisement.InstanceReadonly.IsAvailable(adsData);

        bool IsRecent => Timestamp.Now < adsTimestamp + RewardPeriod;
        bool IsGiven => Advertisement.InstanceReadonly.GetProgress(adsData!)?.lastShowTime > adsTimestamp;
    }
}
