namespace Corvane.Modules;

public sealed partial class Cheat
{
    /// <summary>Adds to the player's score in a timed event on an expedition, and gives the rewards that the new score reaches.</summary>
    public sealed class AddExpeditionScore : Request<Promotions.CompleteMinigameResponse>
    {
        public ExpeditionEventData? data;
        public int amount;

        protected override void Process(Cheat cheat, Promotions.CompleteMinigameResponse response)
        {
            EventAwardsUtils.AddScoreWithStage(
                GetTimedEventProgress<ExpeditionEventPromoProgress>(Promotions.Instance, data), amount, response, multiStage: true);
            MarkCheater();
        }
    }
}
