namespace Corvane.Modules;

public sealed partial class Advertisement
{
    /// <summary>Saves that the main screen has started to offer a rewarded video.</summary>
    public sealed class Activate : Request
    {
        public AdvertisementData? data;

        protected override void Process(Advertisement module)
        {
            if (data is null)
                Fail("No placement");
            if (Inventory.InstanceReadonly.level < data.minLevel)
                Refuse("Min level not reached", data);
            GetOrAddAvailable(module, data).Activate();
        }
    }

    /// <summary>Gives the player the reward for a video. If no video can be shown, some placements give the reward without one.</summary>
    public sealed class ShowAndTakeReward : Request<Inventory.RewardsResponse>
    {
        public AdvertisementDataBase? data;

        /// <summary>Additional data that some placements need to give their reward, such as the id of an event.</summary>
        public AnyObjectWrapper rewardParams;

        // The following fields are only for analytics. The server can't check them, and the reward doesn't depend on them.

        /// <summary>Whether the player has watched a video.</summary>
        public bool adsViewed;

        /// <summary>The client's memory use when the video started.</summary>
        public MemoryInfo beforeMemoryInfo;

        /// <summary>The client's memory use after the video.</summary>
        public MemoryInfo afterMemoryInfo;

        protected override void Process(Advertisement module, Inventory.RewardsResponse response)
        {
            if (data is null)
                Fail("No placement");
            if (!SharedUtils.Satisfied(data.GetRequirement()))
                Refuse("Requirement not reached", data);
            var progress = GetOrAddAvailable(module, data);

            // The order matters: the details contain the number of videos before this one, the award's transaction the new number.
            var details = GetDetails(module, progress);
            progress.Show();
            progress.ReceiveAward(rewardParams, details);
        }

        /// <summary>Returns the details of the award's transaction, for analytics.</summary>
        AnalyticsEvent.DetailsContainer GetDetails(Advertisement module, AdvertisementProgressBase progress)
        {
            var details = new AnalyticsEvent.DetailsContainer();
            details.AddData("adViewed", adsViewed.ToString());
            details.AddData("beforeMemoryInfo", beforeMemoryInfo.ToString());
            details.AddData("afterMemoryInfo", afterMemoryInfo.ToString());
            details.AddData("placement", progress.Data.placement);
            details.AddData("view_count", module.TodayShowedCount.ToString());
            return details;
        }
    }

    /// <summary>Returns the player's progress with a placement, and adds it at the first use. Fails the request if no video is available there now.</summary>
    static AdvertisementProgressBase GetOrAddAvailable(Advertisement module, AdvertisementDataBase data)
    {
        var progress = module.GetOrAddProgress(data);
        if (!progress.IsAvailable)
            Refuse("Unavailable", data);
        return progress;
    }

    static void Refuse(string reason, AdvertisementDataBase data) => RequestBase.Fail($"{reason}. Placement: {data.placement}");
}
