using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

// Requests the rewards for videos. Each video is saved until the server has given its reward, so that an interrupted request can be repeated.
public sealed partial class IronSourceHandler
{
    /// <summary>Whether the saved video is still playing, or its reward is being requested. Nothing else may request the reward then.</summary>
    bool _isRewardExpected;

    /// <summary>The last video. Its data is null after the server has given the reward.</summary>
    static StorageData Pending => Storage.Player();

    /// <summary>Requests the reward for a video from the server.</summary>
    /// <param name="adsSkipped">Whether the player gets the reward without a video, because none was available.</param>
    /// <param name="rewardParams">The same value as for <see cref="ShowRewarded"/>.</param>
    public static async Task<ItemStack[]> TakeReward(AdvertisementDataBase data, bool adsSkipped = false, AnyObjectWrapper rewardParams = default)
    {
        // If the game restarts during the wait, there is a new instance, which must not mistake this video for one of its own.
        var handler = Instance;
        await Connection.WaitStableConnection();
        return await handler.Request(data, adsSkipped, rewardParams);
    }

    /// <summary>Requests the reward for the saved video, if there is one and nothing else is doing so.</summary>
    /// <remarks>Called after each start, before each video, and when the server's response is lost.</remarks>
    public async Task TakePendingReward()
    {
        if (_isRewardExpected || Pending.adsData == null)
            return;
        _isRewardExpected = true;
        // If the connection was lost, the profile shows only after the next login whether the server has already given the reward.
        await Connection.WaitStableConnection();
        // After a restart, the new instance gives the reward.
        if (_run.IsOver)
            return;
        if (Pending is { IsOpen: true } pending)
            await Request(pending.adsData!, adsSkipped: false, pending.rewardParams);
        else
            ForgetVideo();
    }

    /// <summary>Waits until the server has given the reward for the last video, because the next one will overwrite its saved data.</summary>
    async Task FinishLastVideo()
    {
        await (Connection.Current?.WaitForAllRequests() ?? Task.CompletedTask);
        _playback?.EndClose();
        await TakePendingReward().Settled();
        while (_isRewardExpected && !_run.IsOver)
            await Wait.NextFrame;
    }

    /// <summary>Returns the reward as soon as the client has computed it. The saved video is deleted later, when the server has responded.</summary>
    async Task<ItemStack[]> Request(AdvertisementDataBase data, bool adsSkipped, AnyObjectWrapper rewardParams)
    {
        var pending = Pending;
        var request = new Advertisement.ShowAndTakeReward
        {
            data = data,
            rewardParams = rewardParams,
            adsViewed = !adsSkipped,
            beforeMemoryInfo = pending.onShowMemory,
            afterMemoryInfo = MemoryController.GetMemoryInfo(),
        };
        var shown = pending.adsTimestamp;
        try
        {
            return [.. (await request).rewards ?? []];
        }
        finally
        {
            // A reward without a video has no saved data. If there is any, it belongs to an earlier video.
            if (!adsSkipped)
                ForgetWhenGiven(request, shown).Forget();
        }
    }

    /// <summary>Deletes the saved video when the server has responded. If the response is lost, repeats the request if necessary.</summary>
    /// <param name="shown">When the video started.</param>
    async Task ForgetWhenGiven(Advertisement.ShowAndTakeReward request, Timestamp shown)
    {
        try
        {
            await request.WaitForServerApprove();
        }
        catch (SharedLogicException failure) when (failure.errorType is ErrorType.Disconnected or ErrorType.NoConnection)
        {
            _isRewardExpected = false;
            await TakePendingReward();
            return;
        }
        catch (Exception)
        {
            // A refused reward isn't requested again. Request passes this exception to its caller.
        }
        // Don't delete the data of a new video, which may have started after a restart.
        if (Pending.adsTimestamp == shown)
            ForgetVideo();
    }

    /// <summary>Saves a video before it starts, because the game may end while it plays.</summary>
    void SaveVideo(AdvertisementDataBase data, AnyObjectWrapper rewardParams)
    {
        Save(data, rewardParams, Timestamp.Now, MemoryController.GetMemoryInfo());
        _isRewardExpected = true;
    }

    /// <summary>Deletes the saved video, because its reward was given or can't be requested.</summary>
    void ForgetVideo()
    {
        _isRewardExpected = false;
        Save(null, default, Timestamp.Null, default);
    }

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
        static readonly Duration Validity = Duration.Minutes(5);

        public AdvertisementDataBase? adsData;
        public AnyObjectWrapper rewardParams;

        /// <summary>When the video started.</summary>
        public Timestamp adsTimestamp;

        /// <summary>The memory use when the video started, for analytics.</summary>
        public MemoryInfo onShowMemory;

        /// <summary>Whether the reward can still be requested. False some minutes after the video, or if the server has already given the reward.</summary>
        public bool IsOpen => adsData is { CanGiveLater: true } && Timestamp.Now < adsTimestamp + Validity && !IsGiven(adsData)
            && Advertisement.InstanceReadonly.IsAvailable(adsData);

        bool IsGiven(AdvertisementDataBase data) => Advertisement.InstanceReadonly.GetProgress(data)?.lastShowTime > adsTimestamp;
    }
}
