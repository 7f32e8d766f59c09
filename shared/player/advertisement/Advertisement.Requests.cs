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
                Fail("Min level not reached. Placement: " + data.placement);
            GetAvailable(module, data).Activate();
        }
    }

    /// <summary>Gives the player the reward for a video. If no video can be shown, some placements give the reward without one.</summary>
    public sealed class ShowAndTakeReward : Request<Inventory.RewardsResponse>
    {
        public AdvertisementDataBase? data;

        /// <summary>Additional data that some placements need to give their reward, such as the id of an event.</summary>
        public AnyObjectWrapper rewardParams;

        public bool adsViewed;
        public MemoryInfo beforeMemoryInfo;
        public MemoryInfo afterMemoryInfo;

        protected override void Process(Advertisement module, Inventory.RewardsResponse response)
        {
            if (data is null)
                Fail("No placement");
            if (!SharedUtils.Satisfied(data.GetRequirement()))
                Fail("Requirement not reached. Placement: " + data.placement);
            var progress = GetAvailable(module, data);

            var details = new AnalyticsEvent.DetailsContainer();
            details.AddData("adViewed", adsViewed.ToString());
            details.AddData("beforeMemoryInfo", beforeMemoryInfo.ToString());
            details.AddData("afterMemoryInfo", afterMemoryInfo.ToString());
            details.AddData("placement", progress.Data.placement);
            details.AddData("view_count", module.TodayShowedCount.ToString());

            progress.Show();
            progress.ReceiveAward(rewardParams, details);
        }
    }

    static AdvertisementProgressBase GetAvailable(Advertisement module, AdvertisementDataBase data)
    {
        var progress = module.GetOrAddProgress(data);
        if (!progress.IsAvailable)
            RequestBase.Fail("Unavailable. Placement: " + data.placement);
        return progress;
    }
}
