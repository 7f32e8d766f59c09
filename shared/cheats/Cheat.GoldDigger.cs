namespace Corvane.Modules;

public sealed partial class Cheat
{
    /// <summary>The player's dig begins anew.</summary>
    public sealed class GoldDiggerResetProgress : Request
    {
        public GoldDiggerEventData? eventData;

        protected override void Process(Cheat cheat)
        {
            Promotions.Instance.GetTimedEventProgress<GoldDiggerEventProgress>(eventData).ResetProgress();
            MarkCheater();
        }
    }
}
