using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

// Requests the rewards for videos. A video is saved when it starts, and deleted when the server has given its reward. If the connection is lost or the game
// ends before that, RequestAgain repeats the request after the next login.
public sealed partial class IronSourceHandler
{
    /// <summary>Whether this run has already looked for a video that the last run left behind. From then on, a saved video is from this run.</summary>
    bool _hasTakenPending;

    /// <summary>Requests the reward for a video. Returns it as soon as the client has computed it, without waiting for the server.</summary>
    /// <param name="adsSkipped">Whether the player gets the reward without a video, because none was available.</param>
    /// <param name="rewardParams">The same value as for <see cref="ShowRewarded"/>.</param>
    public static async Task<ItemStack[]> TakeReward(AdvertisementDataBase data, bool adsSkipped = false, AnyObjectWrapper rewardParams = default)
    {
        // Keep this instance. If the game restarts during the wait, it knows that its run is over, and won't repeat a lost request.
        var handler = Instance;
        await Connection.WaitStableConnection();
        var videoStart = Pending.adsTimestamp;
        var request = CreateRequest(data, adsSkipped, rewardParams);
        try
        {
            return [.. (await request).rewards ?? []];
        }
        finally
        {
            // If this reward needs no video, a saved one is another video, which still needs its data.
            if (!adsSkipped)
                handler.ForgetWhenGiven(request, videoStart).Forget();
        }
    }

    /// <summary>Requests the reward for a video that the end of the last run has interrupted. Only the first call in each run has an effect.</summary>
    public Task TakePendingReward() => _hasTakenPending ? Task.CompletedTask : RequestAgain();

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

    /// <summary>Deletes the saved video when the server has responded. If the connection is lost before that, requests the reward again.</summary>
    /// <param name="videoStart">When the video started. This identifies it, because two videos can't start at the same time.</param>
    async Task ForgetWhenGiven(Advertisement.ShowAndTakeReward request, Timestamp videoStart)
    {
        if (await IsLost(request))
            await RequestAgain();
        // Don't delete the data of a new video, which may have started after a restart.
        else if (Pending.adsTimestamp == videoStart)
            ForgetVideo();
    }

    /// <summary>Requests the reward for the saved video until the server responds, and then deletes the video. Does nothing if no video is saved.</summary>
    async Task RequestAgain()
    {
        _hasTakenPending = true;
        while (Pending.adsData != null)
        {
            // If the connection was lost, the profile shows only after the next login whether the server has already given the reward.
            await Connection.WaitStableConnection();
            // After a restart, the new instance requests the reward.
            if (_run.IsOver)
                return;
            // A video that isn't open was already rewarded, or it is too old.
            bool isLost = Pending.IsOpen && await IsLost(CreateRequest(Pending.adsData!, adsSkipped: false, Pending.rewardParams));
            if (!isLost)
                ForgetVideo();
        }
    }

    /// <summary>Waits for the server's response to a request. Returns whether the connection was lost before that.</summary>
    static async Task<bool> IsLost(Advertisement.ShowAndTakeReward request)
    {
        // If the reward is refused, the caller of TakeReward or the connection handles the exception.
        await request.WaitForServerApprove().Settled();
        return request.error is SharedLogicException { errorType: ErrorType.Disconnected or ErrorType.NoConnection };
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
}
