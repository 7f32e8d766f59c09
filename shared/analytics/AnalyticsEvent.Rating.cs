namespace Corvane;

// Analytics events about the rating prompt.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event to send when the rating prompt is shown.</summary>
    /// <param name="number">1 for a new prompt, 2 if the player has already postponed it once, and so on.</param>
    public static AnalyticsEvent ShowRateUs(int number) => Create(DetailType.ShowRateUs).AddData("amount", number);

    /// <summary>Creates the analytics event to send when the player has closed the rating prompt.</summary>
    /// <inheritdoc cref="ShowRateUs"/>
    /// <param name="closeType">How the player closed the prompt.</param>
    public static AnalyticsEvent CloseRateUs(RateUsCloseType closeType, int number) =>
        Create(DetailType.CloseRateUs).AddData("amount", (int)closeType).AddData("source_extra", number);
}
