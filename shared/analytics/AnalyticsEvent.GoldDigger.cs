namespace Corvane;

public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event to send when the player goes on to a new field in the digging event.</summary>
    /// <param name="number">The number of fields that the player has finished, including the old one.</param>
    /// <param name="openedCells">The number of cells that the player opened in the old field.</param>
    /// <param name="mainRewardMove">The number of cells that the player had opened in the old field when receiving its main reward.</param>
    /// <param name="details">Details about the event, as JSON.</param>
    public static AnalyticsEvent GoldDiggerResetField(int number, int openedCells, int mainRewardMove, string details) =>
        Create(DetailType.GoldDiggerFieldReload)
            .AddData("source_extra", number).AddData("end_moves", openedCells).AddData("amount", mainRewardMove).AddData("details", details);
}
