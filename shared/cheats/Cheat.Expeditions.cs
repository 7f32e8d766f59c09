namespace Corvane.Modules;

public sealed partial class Cheat
{
    /// <summary>Adds to the player's score in an event that is played on an expedition, with all awards that it reaches.</summary>
    public sealed class AddExpeditionScore : Request<Promotions.CompleteMinigameResponse>
    {
        public ExpeditionEventData? data;
        public int amount;

        protected override void Process(Cheat cheat, Promotions.CompleteMinigameResponse response)
        {
            EventAwardsUtils.AddScoreWithStage(GetTimedEventProgress<ExpeditionEventPromoProgress>(Promotions.Instance, data), amount, response, multiStage: true);
            MarkCheater();
        }
    }
}
