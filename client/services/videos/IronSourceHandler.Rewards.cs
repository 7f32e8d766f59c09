using Corvane.Modules;
using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

// What a video has earned, from its beginning until the server has given it.
public sealed partial class IronSourceHandler
{
    /// <summary>What the game before this one left. Asked for once: a video of this game is paid to whoever shows it.</summary>
    Task? _pendingReward;

    /// <summary>Has the server give what a video earns.</summary>
    /// <param name="data">Where it was shown.</param>
    /// <param name="adsSkipped">There was none to show, and the player gets it all the same.</param>
    /// <param name="rewardParams">As for <see cref="ShowRewarded"/>.</param>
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

    /// <summary>For the time after a login: gives what the player had earned when the game ended.</summary>
    public Task TakePendingReward() => _pendingReward ??= Pending.Now is { IsOpen: true } pending ? TakeReward(pending.adsData!, rewardParams: pending.rewardParams) : Task.CompletedTask;

    /// <summary>If the connection is lost, nobody knows whether the server has given it: the next login sees to that.</summary>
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
            // Whoever takes the reward hears of it, too.
        }
        // Another video may run already.
        if (Pending.Now.adsTimestamp == shown)
            Pending.Clear();
    }

    /// <summary>The video that is being shown, or whose reward the server hasn't given yet. Each change is on the disk at once.</summary>
    static class Pending
    {
        public static StorageData Now => Storage.Player();

        public static void Set(AdvertisementDataBase data, AnyObjectWrapper rewardParams)
        {
            var pending = Now;
            (pending.adsData, pending.rewardParams, pending.adsTimestamp, pending.onShowMemory) = (data, rewardParams, Timestamp.Now, MemoryController.GetMemoryInfo());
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

        /// <summary>When the video began.</summary>
        public Timestamp adsTimestamp;

        public MemoryInfo onShowMemory;

        /// <summary>Its reward can still be had. One that the server gave just before the game ended can't: the show was counted then.</summary>
        public bool IsOpen => adsData is { CanGiveLater: true } && Timestamp.Now < adsTimestamp + Validity
            && Advertisement.InstanceReadonly.IsAvailable(adsData) && !(Advertisement.InstanceReadonly.GetProgress(adsData)?.lastShowTime > adsTimestamp);
    }
}
