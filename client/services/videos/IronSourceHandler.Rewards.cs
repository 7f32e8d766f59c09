using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

// Requests the rewards for videos from the server. If the connection is lost or the game ends too early, this happens after the next login.
public sealed partial class IronSourceHandler
{
    readonly GameRun _run = GameRun.Current;

    /// <summary>Whether the reward for the last video is being requested, or will be when the video has closed. Nothing else may request it then.</summary>
    bool _isRewardExpected;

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

    /// <summary>Gives the reward for the last video if the server hasn't given it yet, because the connection was lost or the game has ended.</summary>
    /// <remarks>Called after each start, before each video, and when the server's response is lost.</remarks>
    public async Task TakePendingReward()
    {
        if (_isRewardExpected || Pending.Now.adsData == null)
            return;
        _isRewardExpected = true;
        // If the connection was lost, the profile shows only after the next login whether the server has already given the reward.
        await Connection.WaitStableConnection();
        // After a restart, the new instance gives the reward.
        if (_run.IsOver)
            return;
        if (Pending.Now is { IsOpen: true } pending)
            await Request(pending.adsData!, adsSkipped: false, pending.rewardParams);
        else
            ForgetVideo();
    }

    async Task<ItemStack[]> Request(AdvertisementDataBase data, bool adsSkipped, AnyObjectWrapper rewardParams)
    {
        var pending = Pending.Now;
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

    /// <summary>Deletes the video's saved data when the server has responded. If the response is lost, repeats the request if necessary.</summary>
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
            // The caller of TakeReward handles this exception.
        }
        // Don't delete the data of a new video, which may have started after a restart.
        if (Pending.Now.adsTimestamp == shown)
            ForgetVideo();
    }

    /// <summary>Deletes the saved data of the last video, because its reward was given or can't be requested.</summary>
    void ForgetVideo()
    {
        _isRewardExpected = false;
        Pending.Clear();
    }

    /// <summary>The last video, until the server has given its reward. Changes are saved to the disk immediately.</summary>
    static class Pending
    {
        public static StorageData Now => Storage.Player();

        public static void Set(AdvertisementDataBase data, AnyObjectWrapper rewardParams)
        {
            var pending = Now;
            (pending.adsData, pending.rewardParams, pending.adsTimestamp, pending.onShowMemory) =
                (data, rewardParams, Timestamp.Now, MemoryController.GetMemoryInfo());
            LocalStorage.Save();
        }

        public static void Clear()
        {
            var pending = Now;
            pending.adsData = null;
            pending.rewardParams = default;
            pending.adsTimestamp = Timestamp.Null;
            pending.onShowMemory = default;
            LocalStorage.Save();
        }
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

        public MemoryInfo onShowMemory;

        /// <summary>Whether the reward can still be requested. False some minutes after the video, or if the server has already given the reward.</summary>
        public bool IsOpen => adsData is { CanGiveLater: true } && Timestamp.Now < adsTimestamp + Validity
            && Advertisement.InstanceReadonly.IsAvailable(adsData) && !(Advertisement.InstanceReadonly.GetProgress(adsData)?.lastShowTime > adsTimestamp);
    }
}
