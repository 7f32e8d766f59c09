using Corvane.Network;
using Corvane.Shell;

namespace Corvane.Services;

// Requests the rewards for videos. A video is saved when it starts, and deleted when the server has given its reward. If the connection is lost or the game
// ends before that, the reward is requested again after the next login.
public sealed partial class IronSourceHandler
{
    /// <summary>Whether this run has already looked for a video that the last run left behind.</summary>
    bool _hasTakenPending;

    /// <summary>Requests the reward for a video. Returns it as soon as the client has computed it, without waiting for the server.</summary>
    /// <param name="adsSkipped">Whether the player gets the reward without a video, because none was available.</param>
    /// <param name="rewardParams">The same value as for <see cref="ShowRewarded"/>.</param>
    public static async Task<ItemStack[]> TakeReward(AdvertisementDataBase data, bool adsSkipped = false, AnyObjectWrapper rewardParams = default)
    {
        // Keep this instance. If the game restarts during the wait, it knows that its run is over, and won't repeat a lost request.
        var handler = Instance;
        await Connection.WaitStableConnection();
        return await handler.Take(CreateRequest(data, adsSkipped, rewardParams));
    }

    /// <summary>Requests the reward for a video that the end of the last run has interrupted. Only the first call in each run has an effect.</summary>
    public async Task TakePendingReward()
    {
        var request = _hasTakenPending ? null : await CreatePendingRequest();
        if (request != null)
            await Take(request);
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

    /// <summary>Sends a request and returns the reward. The saved video is deleted later, when the server has responded.</summary>
    async Task<ItemStack[]> Take(Advertisement.ShowAndTakeReward request)
    {
        var videoStart = Pending.adsTimestamp;
        // If this reward needs no video, a saved one is another video, which still needs its data.
        using Finally? end = request.adsViewed ? new(() => ForgetWhenGiven(request, videoStart).Forget()) : null;
        return [.. (await request).rewards ?? []];
    }

    /// <summary>Deletes the saved video when the server has responded. Each time the connection is lost before that, requests the reward again.</summary>
    /// <param name="videoStart">When the video started. This identifies it, because two videos can't start at the same time.</param>
    async Task ForgetWhenGiven(Advertisement.ShowAndTakeReward? request, Timestamp videoStart)
    {
        while (request != null)
        {
            // If the reward is refused, the caller of Take or the connection handles the exception.
            await request.WaitForServerApprove().Settled();
            bool isLost = request.error is SharedLogicException { errorType: ErrorType.Disconnected or ErrorType.NoConnection };
            // Don't delete the data of a new video, which may have started after a restart.
            if (!isLost && Pending.adsTimestamp == videoStart)
                ForgetVideo();
            request = isLost ? await CreatePendingRequest() : null;
        }
    }

    /// <summary>Waits for a connection and creates a request for the saved video's reward. Deletes the video if that isn't possible.</summary>
    /// <returns>Null if there is nothing to request.</returns>
    async Task<Advertisement.ShowAndTakeReward?> CreatePendingRequest()
    {
        _hasTakenPending = true;
        if (Pending.adsData == null)
            return null;
        // If the connection was lost, the profile shows only after the next login whether the server has already given the reward.
        await Connection.WaitStableConnection();
        // After a restart, the new instance requests the reward.
        if (_run.IsOver)
            return null;
        if (Pending is { IsOpen: true } video)
            return CreateRequest(video.adsData!, adsSkipped: false, video.rewardParams);
        ForgetVideo();
        return null;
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
