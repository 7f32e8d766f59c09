namespace Corvane.Modules;

// Cheats for the season pass, the town week and other timed events.
public sealed partial class Cheat
{
    public sealed class AddPerk : ModuleChangeRequest<Perks>
    {
        public PerkData perk = null!;

        /// <summary>The id of the season that gives the perk. The perk ends when that season ends.</summary>
        public ItemId source;

        protected override void ChangeProcess(Perks perks) => perks.AddPerk(perk, source);
    }

    public sealed class RemovePerk : ModuleChangeRequest<Perks>
    {
        public PerkData perk = null!;

        protected override void ChangeProcess(Perks perks) => perks.RemovePerk(perk);
    }

    /// <summary>Adds points to the player's score for the current day of the timed event "town week".</summary>
    public sealed class AddCoreEventPoints : Request
    {
        public PromoData? data;
        public int points;

        protected override void Process(Cheat cheat) => GetCoreEvent(data).AddPoints(points);
    }

    /// <summary>Adds points to the player's score for the whole timed event "town week".</summary>
    public sealed class AddCoreEventGoldPoints : Request
    {
        public PromoData? data;
        public int points;

        protected override void Process(Cheat cheat) => GetCoreEvent(data).AddGoldPoints(points);
    }

    /// <summary>Adds to the player's score in a timed event, also on the leaderboard.</summary>
    public sealed class AddTLEEventScore : AsyncRequest<Promotions.CompleteMinigameResponse>
    {
        public EventData? data;
        public int amount;

        protected override async Task Process(Cheat cheat, Promotions.CompleteMinigameResponse response)
        {
            await GetTimedEventProgress<TLEEventPromoProgress>(Promotions.Instance, data).AddScore(amount, response);
            MarkCheater();
        }
    }

    /// <summary>Makes all offers in the shop of a timed event available again.</summary>
    public sealed class ResetShopHistory : ModuleChangeRequest<Promotions>
    {
        public EventData? eventData;

        protected override void ChangeProcess(Promotions promotions) =>
            promotions.GetTimedEventProgress<IEventWithShopProgress>(eventData).EventShop.ResetShopHistory();
    }

    static CoreEventPromoProgress GetCoreEvent(PromoData? data)
    {
        var promotions = Promotions.Instance;
        return promotions.GetState(data, checkRestartable: true) == PromoState.Active && promotions.progress[data!] is CoreEventPromoProgress running
            ? running
            : throw new AssertionException($"Promo {data} in wrong state");
    }
}
