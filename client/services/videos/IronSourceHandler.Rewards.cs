using Corvane.Modules;
using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

// Requests the rewards for videos from the server. If the game ends too early, this happens after the next login.
public sealed partial class IronSourceHandler
{
    /// <summary>The request for the reward that is left over from the last run. Null until the first call of <see cref="TakePendingReward"/>.</summary>
    Task? _pendingReward;

    /// <summary>Requests the reward for a video from the server.</summary>
    /// <param name="data">The video offer.</param>
    /// <param name="adsSkipped">Whether the player gets the reward without a video, because none was available.</param>
    /// <param name="rewardParams">The same value as for <see cref="ShowRewarded"/>.</param>
    public static async Task<ItemStack[]> TakeReward(AdvertisementDataBase data, bool adsSkipped = false, AnyObjectWrapper rewardParams = default)
    {
        await Connection.WaitStableConnection();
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
            ForgetWhenGiven(request, shown).Forget();
        }
    }

    /// <summary>Gives the reward for a video that the player had watched just before the game ended. Called after a login and before each video.</summary>
    public Task TakePendingReward() =>
        _pendingReward ??= Pending.Now is { IsOpen: true } pending ? TakeReward(pending.adsData!, rewardParams: pending.rewardParams) : Task.CompletedTask;

    /// <summary>Deletes the video's saved data when the server has responded. Without a response, the next login requests the reward again.</summary>
    static async Task ForgetWhenGiven(Advertisement.ShowAndTakeReward request, Timestamp shown)
    {
        try
        {
            await request.WaitForServerApprove();
        }
        catch (SharedLogicException failure) when (failure.errorType is ErrorType.Disconnected or ErrorType.NoConnection)
        {
            return;
        }
        catch (Exception)
        {
            // The caller of TakeReward handles this exception.
        }
        // Don't delete the next video, which may have started in the meantime.
        if (Pending.Now.adsTimestamp == shown)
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
            (pending.adsData, pending.rewardParams, pending.adsTimestamp, pending.onShowMemory) = (null, default, Timestamp.Null, default);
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
