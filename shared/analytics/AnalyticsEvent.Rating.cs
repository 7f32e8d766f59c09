namespace Corvane;

// The question for a rating.
public sealed partial class AnalyticsEvent
{
    /// <param name="number">So often the player has been asked.</param>
    public static AnalyticsEvent ShowRateUs(int number) => Create(DetailType.ShowRateUs).AddData("amount", number);

    /// <inheritdoc cref="ShowRateUs"/>
    /// <param name="closeType">Their answer.</param>
    public static AnalyticsEvent CloseRateUs(RateUsCloseType closeType, int number) =>
        Create(DetailType.CloseRateUs).AddData("amount", (int)closeType).AddData("source_extra", number);
}
