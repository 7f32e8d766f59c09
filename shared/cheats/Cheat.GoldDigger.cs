/*
 * Finds the event's progress through the shared Promotions instance and resets it.
 */
namespace Corvane.Modules;

public sealed partial class Cheat
{
    /// <summary>Resets the player's progress in the digging event.</summary>
    public sealed class GoldDiggerResetProgress : Request
    {
        public GoldDiggerEventData? eventData;

        protected override void Process(Cheat cheat)
        {
            Promotions.Instance.GetTimedEventProgress<GoldDiggerEventProgress>(eventData).ResetProgress();
            // Reached only if the lookup and the reset throw no exception.
            MarkCheater();
        }
    }
}
