using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

// Requests the rewards for videos. Each video is saved until the server has given its reward, so that an interrupted request can be repeated.
public sealed partial class IronSourceHandler
{
    /// <summary>Whether this run of the game has already looked for a video that the last run left behind. All later videos are from this run.</summary>
    bool _hasTakenPending;

    /// <summary>The saved video. Its <see cref="StorageData.adsData"/> is null if there is none.</summary>
    static StorageData Pending => Storage.Player();

    /// <summary>Requests the reward for a video from the server.</summary>
    /// <param name="adsSkipped">Whether the player gets the reward without a video, because none was available.</param>
    /// <param name="rewardParams">The same value as for <see cref="ShowRewarded"/>.</param>
    public static async Task<ItemStack[]> TakeReward(AdvertisementDataBase data, bool adsSkipped = false, AnyObjectWrapper rewardParams = default)
    {
        // Keep this instance. If the game restarts during the wait, it knows that its run is over, and won't repeat a lost request.
        var handler = Instance;
        await Connection.WaitStableConnection();
        return await handler.Request(data, adsSkipped, rewardParams);
    }

    /// <summary>Requests the reward for a video that the end of the last run has interrupted. Only the first call in each run has an effect.</summary>
    public Task TakePendingReward() => _hasTakenPending ? Task.CompletedTask : RequestAgain();

    /// <summary>Waits until the server has given the reward for the last video, because the next one will overwrite its saved data.</summary>
    async Task FinishLastVideo()
    {
        // Deleting the saved video changes this instance, so the loop below notices it.
        var last = Pending;
        await (Connection.Current?.WaitForAllRequests() ?? Task.CompletedTask);
        _playback?.SetClosed();
        await TakePendingReward().Settled();
        while (last.adsData != null && !_run.IsOver)
            await Wait.NextFrame;
    }

    /// <summary>Requests the reward for the saved video after an interruption. Does nothing if no video is saved.</summary>
    async Task RequestAgain()
    {
        _hasTakenPending = true;
        if (Pending.adsData == null)
            return;
        // If the connection was lost, the profile shows only after the next login whether the server has already given the reward.
        await Connection.WaitStableConnection();
        // After a restart, the new instance requests the reward.
        if (_run.IsOver)
            return;
        if (Pending is { IsOpen: true } pending)
            await Request(pending.adsData!, adsSkipped: false, pending.rewardParams);
        else
            ForgetVideo();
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
            // Without a video, this is usually empty.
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
            // If this reward needs no video, a saved one is another video, which still needs its data.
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
            await RequestAgain();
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
    static void SaveVideo(AdvertisementDataBase data, AnyObjectWrapper rewardParams) =>
        Save(data, rewardParams, Timestamp.Now, MemoryController.GetMemoryInfo());

    /// <summary>Deletes the saved video, because its reward was given or can't be requested.</summary>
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
        /// <summary>The time after the start of a video in which its reward can still be requested.</summary>
        static readonly Duration Validity = Duration.Minutes(5);

        public AdvertisementDataBase? adsData;
        public AnyObjectWrapper rewardParams;

        /// <summary>When the video started.</summary>
        public Timestamp adsTimestamp;

        /// <summary>The memory use when the video started, for analytics.</summary>
        public MemoryInfo onShowMemory;

        /// <summary>Whether the reward can still be requested. False if the server has already given it, or if too much time has passed.</summary>
        public bool IsOpen => adsData is { CanGiveLater: true } && Timestamp.Now < adsTimestamp + Validity && !IsGiven(adsData)
            && Advertisement.InstanceReadonly.IsAvailable(adsData);

        bool IsGiven(AdvertisementDataBase data) => Advertisement.InstanceReadonly.GetProgress(data)?.lastShowTime > adsTimestamp;
    }
}
