namespace Corvane;

public sealed partial class AnalyticsEvent
{
    /// <summary>The player goes on to another field.</summary>
    /// <param name="number">Of the new one.</param>
    /// <param name="openedCells">Places dug in the old one.</param>
    /// <param name="mainRewardMove">After how many of them its great find was taken.</param>
    /// <param name="details">Name the run.</param>
    public static AnalyticsEvent GoldDiggerResetField(int number, int openedCells, int mainRewardMove, string details) =>
        Create(DetailType.GoldDiggerFieldReload)
            .AddData("source_extra", number).AddData("end_moves", openedCells).AddData("amount", mainRewardMove).AddData("details", details);
}
