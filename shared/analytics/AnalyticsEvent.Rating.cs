namespace Corvane;

// Analytics events about the prompt that asks the player to rate the game in the store.
// All kinds of events share the same few names for their values. So "amount" is the number of the prompt in one event, but the player's answer in the other.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event to send when the prompt is shown.</summary>
    /// <param name="number">1 for a new prompt, 2 if the player has already postponed it once, and so on.</param>
    public static AnalyticsEvent ShowRateUs(int number) => Create(DetailType.ShowRateUs).AddData("amount", number);

    /// <summary>Creates the analytics event to send when the prompt is closed.</summary>
    /// <param name="closeType">How the player closed the prompt, for example with the button that opens the store. Sent as a number.</param>
    /// <param name="number">The same number as for <see cref="ShowRateUs"/>.</param>
    public static AnalyticsEvent CloseRateUs(RateUsCloseType closeType, int number) => Create(DetailType.CloseRateUs)
        .AddData("amount", (int)closeType)
        .AddData("source_extra", number);
}
