namespace Corvane.Modules;

// Requests that start, show, refresh and end a promotion.
public sealed partial class Promotions
{
    /// <summary>Starts a promotion. Only the server runs this request, so the client waits for the response.</summary>
    public sealed class StartPromo : AsyncRequest
    {
        public PromoData? data;

        /// <summary>The player's actions that have started the promotion, for analytics.</summary>
        public PromoTriggers triggerId;

        protected override Task Process(Promotions promotions)
        {
            if (data is null || promotions.GetState(data, checkRestartable: true) == PromoState.Active)
                Fail($"Promo {data} in wrong state {PromoState.Active}");
            var missing = data.GetRequirement(data.NearestSchedule.id);
            if (!data.Enabled)
                Fail($"Promo {data} is unavailable. Enabled:{data.Enabled} Requirements: {List(missing)}");
            if (missing)
                Fail($"Promo {data} dont pass requirement {List(missing)}");
            if (data is MoneyDeficitPackagesPromoData offer && !DeficitCalculator.CheckDeficit(offer))
                Fail($"Promo {data} too low money deficit");

            var started = PromoProgress.Create(data);
            promotions.progress[data] = started;
            started.OnAddedInModule();
            AnalyticsEvent.StartPromo(data, triggerId).ServerTrack();
            return Task.CompletedTask;
        }

        static string List(Requirement? missing) =>
            string.Join(", ", (missing ?? Enumerable.Empty<Requirement>()).Select(requirement => $"{requirement} => {requirement.Check()}"));
    }

    /// <summary>Records that the player has seen a promotion. Does nothing if the promotion doesn't need to be shown.</summary>
    public sealed class ShowPromo : Request
    {
        public PromoData? data;

        protected override void Process(Promotions promotions)
        {
            var running = promotions.GetRunning(data);
            if (!running.NeedToShow)
                return;
            running.shown = Timestamp.Now;
            running.OnShow();
        }
    }

    /// <summary>Refreshes the content of a promotion. The client sends this if <see cref="PromoProgress.NeedRefresh"/> is true.</summary>
    public sealed class RefreshPromo : Request
    {
        public PromoData? data;

        protected override void Process(Promotions promotions)
        {
            var running = promotions.GetRunning(data);
            running.shown = Timestamp.Now;
            running.Refresh();
        }
    }

    /// <summary>Ends a promotion that is over. Refused if the promotion can't end yet.</summary>
    public sealed class CompletePromo : Request
    {
        public PromoData? data;

        protected override void Process(Promotions promotions)
        {
            var running = promotions.GetRunning(data);
            if (!running.CanComplete)
                Fail($"Can't complete promo {data}");
            promotions.CompleteProgress(running);
            promotions.AutoClearTutorial(data);
        }
    }

    PromoProgress GetRunning(PromoData? data)
    {
        var state = GetState(data, checkRestartable: true);
        if (state != PromoState.Active)
            RequestBase.Fail($"Promo {data} in wrong state {state}");
        return progress[data]!;
    }
}
